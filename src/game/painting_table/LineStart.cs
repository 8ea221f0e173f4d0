using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>Lets a finger that is pulled away from a thing paint as soon as it is on the paper. The thing itself stays where it is.</summary>
public sealed partial class LineStart : Component
{
    /// <summary>In how many steps the first piece of a line is painted at most, however long the finger has lain still.</summary>
    const float MostSteps = 20;

    [Find] partial TouchArea? Area { get; }
    [FindAbove] partial Easel? Easel { get; }

    protected override void Update()
    {
        if (Area is not { IsHeld: true } area || Easel?.Controller is not { } controller || TouchDispatcher.Instance is not { } dispatcher)
            return;
        foreach (Touch touch in dispatcher.Touches)
        {
            if (!touch.IsPull || !dispatcher.HandOver(area, touch, controller))
                continue;
            // Until now that might have been a tap, which leaves no dot. The line begins where the finger came down all the same, and is as thick
            // as if it had been painted from then on.
            Vector2 place = touch.Position;
            float steps = Math.Clamp(touch.Duration / Clock.Delta, 1, MostSteps);
            for (int step = 0; step < steps; step++)
            {
                touch.Position = Vector2.Lerp(touch.InitialPosition, place, step / steps);
                controller.OnTouchMoved(touch);
            }
            touch.Position = place;
        }
    }
}
