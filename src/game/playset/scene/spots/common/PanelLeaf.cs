using DezoPlayset.Core;

namespace DezoPlayset.Spots.Common;

/// <summary>
/// What is seen of a panel that turns on its hinge, such as a door: the farther the panel has slid, the later the picture. The
/// panel itself can't be seen.
/// </summary>
public sealed partial class PanelLeaf : Component
{
    int m_Frame = -1;

    [SceneData] public partial SlidingPanel? Panel { get; set; }

    /// <summary>The pictures, from the lower stop of the panel to the upper one.</summary>
    [SceneData] public Mesh?[] Frames { get; set; } = [];

    [Find] partial MeshFilter? Picture { get; }

    Moveable? Body => Panel?.Moveable;

    protected override void Enabled() => Show();

    [ListensTo(nameof(Body))]
    void OnDidMove(Moveable moved, Vector2 delta) => Show();

    void Show()
    {
        int frame = (int)MathF.Round((Panel?.Progress ?? 0) * (Frames.Length - 1));
        if (frame == m_Frame || frame < 0)
            return;
        m_Frame = frame;
        Picture?.SharedMesh = Frames[frame];
    }
}
