using DezoPlayset.Core;
using DezoPlayset.Effects.Bendy;

namespace DezoPlayset.Rigs;

/// <summary>Steps the springs of a part that curves instead of turning stiffly, and then whatever is tied to it.</summary>
public sealed partial class BendyPartDriver : RigPart
{
    [SceneData] public partial BendyDock? BendyDock { get; set; }
    [SceneData] public partial BendyMesh? BendyMesh { get; set; }
    [SceneData, FindOnce] public partial RotationSpring? RotationSpring { get; set; }
    [SceneData, FindOnce] public partial StretchSpring? StretchSpring { get; set; }

    public override void UpdateDriver()
    {
        RotationSpring?.ApplySpring();
        StretchSpring?.ApplySpring();
        if (BendyMesh is { } mesh)
        {
            if (StretchSpring?.Stretchable is { } stretched)
                mesh.Transform.LocalScale = stretched.Transform.LocalScale;
            // The end of the body is turned by the whole angle. One without a length has no end.
            if (RotationSpring?.Rotatable is { } body)
                mesh.BendAmount = body.Length is > 0 and float length ? body.Degrees / length : 0;
        }
        BendyDock?.UpdateDock();
    }
}
