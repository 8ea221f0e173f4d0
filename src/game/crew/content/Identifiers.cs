namespace DezoCrew.Identifiers;

public interface IIdentifiable
{
    string? Identifier { get; }
}

/// <summary>A name that content gives once and that everything else refers to, so that it is never written twice.</summary>
public partial class IdentifierInfo : DataAsset, IIdentifiable
{
    [SceneData] public string? Identifier { get; internal set; }
}

public abstract class PropertyIdentifierInfo : IdentifierInfo;

/// <summary>Names something that holds for a whole character.</summary>
public sealed class CharacterPropertyIdentifierInfo : PropertyIdentifierInfo;

/// <summary>Names something that holds for one part.</summary>
public sealed class PartPropertyIdentifierInfo : PropertyIdentifierInfo;

public sealed class SlotIdentifierInfo : IdentifierInfo;

/// <summary>Slots that belong together.</summary>
public sealed partial class SlotListInfo : DataAsset
{
    [SceneData] public SlotIdentifierInfo[] Slots { get; internal set; } = [];
}
