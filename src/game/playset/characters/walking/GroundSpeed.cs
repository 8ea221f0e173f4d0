using DezoPlayset.Core;
using DezoPlayset.Parallax;
using DezoPlayset.Rigs;

namespace DezoPlayset.Walking;

/// <summary>
/// Gives the body beside it the speed at which somebody covers ground. Who is held at the side of the screen stays there, and the view
/// moves the ground.
/// </summary>
public sealed partial class GroundSpeed : RigPart
{
    /// <summary>Where the scenery was in the last step.</summary>
    Vector2? m_Place;

    [SceneData] public partial Moveable? Walker { get; set; }

    [Find] partial Moveable? Body { get; }

    /// <summary>The scenery whose way counts. Once found, it is kept, also when a hand takes the walker out of it.</summary>
    [FindAbove] partial ParallaxProjector? Scenery { get; }

    public override void UpdateDriver()
    {
        if (Walker is not { } walker || Scenery is not { } scenery)
            return;
        Vector2 place = scenery.Transform.Position.AsVector2(), way = place - (m_Place ?? place);
        m_Place = place;
        Body?.LocalVelocity = walker.LocalVelocity - (walker.Transform.IsPartOf(scenery.Transform) ? default : way);
    }

    protected override void Enabled()
    {
        m_Place = null;
        base.Enabled();
    }
}
