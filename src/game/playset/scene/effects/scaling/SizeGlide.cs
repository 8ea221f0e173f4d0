using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Effects.Scaling;

/// <summary>
/// Lets a piece be seen to grow or shrink when it comes to a socket of another size, as in a small house. The piece itself has its new size
/// at once. Where things are made, they grow out of nothing.
/// </summary>
public sealed partial class SizeGlide : PieceLookDriver
{
    /// <summary>A difference that nobody sees.</summary>
    const float Smallest = 0.01f;

    float m_From;
    bool m_IsOnItsWay;

    /// <summary>Scales what is seen of the piece; at rest its size is 1.</summary>
    [SceneData] public partial ScaleController? Look { get; set; }

    [Find] partial Socketable? Socketable { get; }

    /// <summary>How large the piece is in the scene, where 1 is its own size.</summary>
    float Size => new Vector2(Transform.LocalToScene.M11, Transform.LocalToScene.M12).Length();

    public override void UpdateDriver()
    {
        if (m_IsOnItsWay)
            Look?.UpdateController();
    }

    protected override void Disabled()
    {
        base.Disabled();
        Rest();
    }

    [ListensTo(nameof(Socketable), nameof(Socketable.OnWillDetach))]
    void OnWillLeave(Socket socket, Socketable piece) => m_From = Size * (Look?.Current.X ?? 1);

    [ListensTo(nameof(Socketable))]
    void OnDidAttach(Socket socket, Socketable piece)
    {
        // What comes out of stock, where it sleeps, had no size before.
        float from = m_From > 0 ? m_From : Sprouting.FindInstance(socket) is not null ? Smallest : 0;
        if (Look is not { } look || from == 0 || Size is not (> 0 and float size) || Math.Abs(from / size - 1) < Smallest)
            return;
        look.Current = new(from / size);
        m_IsOnItsWay = true;
    }

    [ListensTo(nameof(Look))]
    void OnTargetScaleReached(ScaleController look, Vector2 size) => m_IsOnItsWay = false;

    void Rest()
    {
        m_IsOnItsWay = false;
        m_From = 0;
        if (Look is { } look)
            (look.Current, look.Velocity) = (look.Target, Vector2.Zero);
    }
}
