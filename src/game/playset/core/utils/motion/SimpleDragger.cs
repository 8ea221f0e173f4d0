using DezoPlayset.Core;

namespace DezoPlayset.Utils.Motion;

/// <summary>Lets a body follow a finger without any socket, for whoever tries it out.</summary>
public sealed partial class SimpleDragger : Component
{
    [SceneData, Find] public partial Moveable? Moveable { get; set; }
    [SceneData, Find] public partial Grabbable? Grabbable { get; set; }

    /// <summary>The part of the way to the target that the body goes in a frame.</summary>
    [SceneData] public float DragResponse { get; set; }

    /// <summary>Where the body goes. When it is let go, it still gets there.</summary>
    public Vector2 Target { get; set; }

    protected override void Start()
    {
        Clock.TargetFrameRate = 60;
        Target = Moveable?.Position ?? default;
    }

    protected override void Update()
    {
        if (Moveable is not { } body)
            return;
        if (Grabbable is { IsGrabbed: true } grabbable)
            Target = grabbable.TouchPosition - grabbable.GrabOffset;
        body.Velocity = DragResponse * (Target - body.Position);
        body.ApplyVelocity();
    }

    protected override void Reset() => DragResponse = 0.25f;
}
