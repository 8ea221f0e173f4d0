using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>Gives each finger that paints a brush to hold.</summary>
/// <remarks>That is done late in a frame, when it is known to whom the fingers belong.</remarks>
public sealed partial class HeldBrushes : Component
{
    /// <summary>The brushes that can be held at once, as many as a child has fingers.</summary>
    [SceneData] public List<HeldBrush> Brushes { get; set; } = [];

    [FindAbove] partial Easel? Easel { get; }

    protected override void LateUpdate()
    {
        if (Easel is not { Controller: { } controller, Surface: { Camera: { } camera } surface, Crayon: { } crayon, Brush: { } brush })
            return;
        int kind = Easel.Brushes.IndexOf(brush);
        for (int i = 0; i < Brushes.Count; i++)
        {
            if (i < controller.Touches.Count)
                Brushes[i].Hold(CameraUtils.TouchToWorldPoint(controller.Touches[i], surface.Transform, camera), kind, crayon.Color);
            else
                Brushes[i].PutAway();
        }
    }
}
