namespace DezoPlayset.Pieces;

/// <summary>Classes derived from it stand for kinds of pieces.</summary>
public abstract class PieceSKU;

/// <summary>An entry in a list of kinds.</summary>
public sealed partial class SerializedPieceSKU : Component
{
    [SceneData] public string SKU { get; set; } = "";
}
