using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Effects.Scaling;

/// <summary>
/// Lets a glass be filled where it comes out of a machine: something pours into it from above, and its juice rises. Whoever
/// takes it away earlier has a full one.
/// </summary>
public sealed partial class Filling : PieceLookDriver
{
    /// <summary>The part of the stream that a full glass hides.</summary>
    const float Full = 0.72f;

    /// <summary>The level at which the filling begins. It is below nothing, so that the stream is seen before the juice.</summary>
    const float Empty = -0.25f;

    float m_Level = 1;

    [SceneData] public float Seconds { get; set; } = 1;

    /// <summary>The juice, which stands on the bottom of the glass.</summary>
    [SceneData] public partial Transform? Juice { get; set; }

    /// <summary>What pours into the glass. It hangs above the glass, and reaches down to its bottom.</summary>
    [SceneData] public partial Transform? Stream { get; set; }

    [Find] partial Socketable? Socketable { get; }

    public void Begin() => Show(Empty);

    public override void UpdateDriver()
    {
        if (m_Level < 1)
            Show(Math.Min(m_Level + Clock.FixedDelta / Seconds, 1));
    }

    /// <summary>Shows how full the glass is. The copy of one that is being filled is full.</summary>
    protected override void Enabled()
    {
        base.Enabled();
        Show(m_Level);
    }

    protected override void Disabled()
    {
        base.Disabled();
        Show(1);
    }

    [ListensTo(nameof(Socketable))]
    void OnDidDetach(Socket socket, Socketable piece) => Show(1);

    void Show(float level)
    {
        m_Level = level;
        float juice = Math.Max(level, 0);
        Juice?.LocalScale = new(1, juice, 1);
        Stream?.SceneObject.IsActive = level < 1;
        Stream?.LocalScale = new(1, 1 - Full * juice, 1);
    }
}
