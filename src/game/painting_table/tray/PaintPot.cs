using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>A pot of paint. With a touch, some of it splashes on the paper.</summary>
public sealed partial class PaintPot : Component, ITouchAreaObserver
{
    const float Margin = 0.6f, Smallest = 0.6f, Largest = 1;

    [SceneData] public Color Color { get; set; }

    /// <summary>The forms of the splashes, all white.</summary>
    [SceneData] public List<Mesh> Splashes { get; set; } = [];

    [FindAbove] partial Easel? Easel { get; }

    public void OnTouchDown(TouchArea touchArea, Touch touch)
    {
        if (Splashes.Count > 0 && Easel is { } easel)
            easel.Print(Chance.Pick(Splashes), Color, easel.SomewhereOnPaper(Margin), Chance.Range(0f, 360), Chance.Range(Smallest, Largest));
    }

    public void OnTouchUp(TouchArea touchArea, Touch touch) { }
    public void OnTouchEnter(TouchArea touchArea, Touch touch) { }
    public void OnTouchExit(TouchArea touchArea, Touch touch) { }
    public void OnTouchCancelled(TouchArea touchArea, Touch touch) { }
}
