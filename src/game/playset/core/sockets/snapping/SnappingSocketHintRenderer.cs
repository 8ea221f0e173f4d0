using DezoPlayset.Utils;

namespace DezoPlayset.Sockets;

/// <summary>Marks the free places that a piece could snap onto now, for whoever arranges a playset. It belongs on the object of a camera.</summary>
public sealed partial class SnappingSocketHintRenderer : Component
{
    static readonly PerSession<bool> s_IsEnabled = new();
    readonly List<MeshRenderer> m_Hints = [];

    /// <summary>Whether the free places are marked, for all cameras.</summary>
    public static new bool IsEnabled { get => s_IsEnabled.Value; set => s_IsEnabled.Value = value; }

    [SceneData] public partial SnappingPieceAcceptor? SnappingPieceAcceptor { get; set; }
    [SceneData] public Material? Material { get; set; }
    [SceneData] public Mesh? Mesh { get; set; }
    [SceneData] public float MeshScale { get; set; } = 1;

    [Find] public partial Camera? Camera { get; }

    /// <summary>Marks the free places as they are now.</summary>
    public void RenderHints()
    {
        int count = 0;
        if (IsEnabled && Camera?.BoundsAtZ(0) is { } seen && SnappingPieceAcceptor is { } acceptor)
        {
            foreach (SocketProximityPoint point in acceptor.GetPointsBetween(seen.Min.AsVector2(), seen.Max.AsVector2()))
            {
                if (point.Socket is { IsEmpty: true } socket && acceptor.BlockerMap?.IsBlocked(socket) != true)
                    Show(count++, socket.Position);
            }
        }
        for (int i = 0; i < m_Hints.Count; i++)
            m_Hints[i].SceneObject.IsActive = i < count;
    }

    protected override void LateUpdate()
    {
        if (IsEnabled || m_Hints.Count > 0)
            RenderHints();
    }

    void Show(int index, Vector2 place)
    {
        if (index == m_Hints.Count)
        {
            SceneObject made = new("hint", SceneObject) { IsLeftOutOfCopies = true };
            made.Add<MeshFilter>().SharedMesh = Mesh;
            m_Hints.Add(made.Add<MeshRenderer>());
            m_Hints[index].SharedMaterial = Material;
        }
        Transform hint = m_Hints[index].Transform;
        // In front of everything, where the camera still sees it.
        hint.Position = new(place, Transform.Position.Z + 2 * Camera!.Near);
        hint.LocalScale = new(MeshScale, MeshScale, 1);
    }
}
