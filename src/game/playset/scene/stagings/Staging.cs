namespace DezoPlayset.Stagings;

/// <summary>Pieces that are arranged together, and the view from which they are best seen.</summary>
public sealed partial class Staging : Component
{
    /// <summary>The x of that view.</summary>
    [SceneData] public float ProjectorX { get; set; }
    [SceneData, FindBelow] public partial PieceAttacher? Attacher { get; set; }

    public Vector2 ProjectorPosition => new(ProjectorX, 0);

    public void AttachPieces() => Attacher?.AttachMappedPieces();
}
