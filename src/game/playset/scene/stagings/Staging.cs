namespace DezoPlayset.Stagings;

/// <summary>Pieces that are arranged together, and the view from which they are best seen.</summary>
public sealed partial class Staging : Component
{
    StagedPieceFaceReactor[]? m_Reactors;

    /// <summary>The x of the view from which the pieces are best seen.</summary>
    [SceneData] public float ProjectorX { get; set; }
    [SceneData, FindBelow] public partial PieceAttacher? Attacher { get; set; }

    /// <summary>The reactors on its object and below it, as they were at the first look.</summary>
    public IReadOnlyList<StagedPieceFaceReactor> Reactors => m_Reactors ??= FindAllBelow<StagedPieceFaceReactor>();

    public Vector2 ProjectorPosition => new(ProjectorX, 0);

    public void AttachPieces() => Attacher?.AttachMappedPieces();

    public void StartReactors()
    {
        foreach (StagedPieceFaceReactor reactor in Reactors)
            reactor.OrNull()?.StartReactor();
    }
}
