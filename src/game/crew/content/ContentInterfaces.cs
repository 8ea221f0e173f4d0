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
    /// <summary>The GUID of the part's template.</summary>
    string? PrefabGuid { get; }
}

public interface IVoice
{
    /// <summary>The expressions that this voice makes heard in its own way.</summary>
    HashSet<FaceExpression> FaceExpressions { get; }

    /// <summary>What an expression sounds like with this voice; null for one that sounds as it always does.</summary>
    AudioClipWithVolume[]? GetVoiceovers(FaceExpression? faceExpression);
}

public interface IColorSwatch
{
    Color[] Colors { get; }
}

public interface IColorPalette
{
    string? Identifier { get; }

    /// <summary>The first colour of each swatch, to choose by.</summary>
    Color[] PrimaryColors { get; }

    List<ColorSwatchInfo?>? Swatches { get; }
}
