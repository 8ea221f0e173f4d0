using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>A pot of paint. Some of it splashes on the paper: where a finger that has pulled at the pot is lifted or, after a tap, wherever it likes.</summary>
public sealed partial class PaintPot : Component, ITouchAreaObserver
{
    const float Margin = 0.6f, Smallest = 0.6f, Largest = 1;

    /// <summary>How far beside the pot a finger that has tapped it may slip, in scene units.</summary>
    const float Slip = 0.9f;

    [SceneData] public Color Color { get; set; }

    /// <summary>The forms of the splashes, all white.</summary>
    [SceneData] public List<Mesh> Splashes { get; set; } = [];

    [FindAbove] partial Easel? Easel { get; }

    public void OnTouchDown(TouchArea touchArea, Touch touch) { }

    public void OnTouchUp(TouchArea touchArea, Touch touch)
    {
        if (Splashes.Count == 0 || Easel is not { } easel || easel.IsResting(touch) || Camera.Main is not { } eye)
            return;
        Vector3 finger = CameraUtils.TouchToWorldPoint(touch, Transform, eye);
        bool isPull = touch.IsPull && (easel.Paper.Contains(finger.AsVector2()) || Vector3.Distance(finger, Transform.Position) > Slip);
        Vector3 place = isPull ? finger : easel.SomewhereOnPaper(Margin);
        easel.Print(Chance.Pick(Splashes), Color, place, Chance.Range(0f, 360), Chance.Range(Smallest, Largest));
    }

    public void OnTouchEnter(TouchArea touchArea, Touch touch) { }
    public void OnTouchExit(TouchArea touchArea, Touch touch) { }
    public void OnTouchCancelled(TouchArea touchArea, Touch touch) { }
}
