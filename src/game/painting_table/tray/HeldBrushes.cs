using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>Each finger that paints holds a brush.</summary>
/// <remarks>After the fingers have been told to whom they belong.</remarks>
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
