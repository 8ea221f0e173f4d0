using DezoCrew.Identifiers;
using DezoPlayset.Rigs;

namespace DezoCrew.Content;

/// <summary>Anything that a character's definition can name.</summary>
public interface ICrewResource : IIdentifiable;

/// <summary>Stands for another asset, which is what is loaded in its place.</summary>
public interface ICrewResourceAlias : ICrewResource
{
    string? ResourceGuid { get; }
}

public interface IPart : IIdentifiable
{
    /// <summary>That of the part's template.</summary>
    string? PrefabGuid { get; }
}

public interface IVoice
{
    /// <summary>Those that this voice makes heard in its own way.</summary>
    HashSet<FaceExpression> FaceExpressions { get; }

    /// <summary>Null for an expression that sounds as it always does.</summary>
    AudioClipWithVolume[]? GetVoiceovers(FaceExpression? faceExpression);
}

public interface IColorSwatch
{
    Color[] Colors { get; }
}

public interface IColorPalette
{
    string? Identifier { get; }

    /// <summary>One for each swatch, to choose by.</summary>
    Color[] PrimaryColors { get; }

    List<ColorSwatchInfo?>? Swatches { get; }
}
