using DezoPlayset.Pieces;

namespace Tests.Playset;

/// <summary>A playset that is higher than the screen: the view can go up by 3 units, and be pulled a little beyond.</summary>
public sealed class TiltTests : Playground
{
    const float Up = 3, Bleed = 0.4f;

    public TiltTests() => Stage.AddTilt(5 + Up + Bleed, -5 - Bleed);

    float View => Projector.ParallaxPosition.Y;

    [Fact]
    public void A_finger_pulls_the_view_up_and_it_springs_back_from_its_ends()
    {
        // Straight down: the view takes the finger, and goes up.
        Draw(1, new(0, 3), new(0, 1), 30);
        Tick(30);
        Assert.Equal((2, 0), (MathF.Round(View, 1), MathF.Round(Projector.ParallaxPosition.X, 1)));

        Lift(1, new(0, 1));

        // However hard it is flung, no more than the bleed is ever seen.
        float highest = 0;
        for (int fling = 0; fling < 4; fling++)
        {
            Draw(2 + fling, new(0, 4), new(0, -4), 3);
            Lift(2 + fling, new(0, -4));
            for (int i = 0; i < 20; i++)
            {
                Tick();
                highest = Math.Max(highest, View);
            }
        }
        Assert.InRange(highest, Up, Up + Bleed + 0.001f);
        Until("the view is back at its upper end", () => Math.Abs(View - Up) < 0.05f);
    }

    [Fact]
    public void The_view_follows_what_is_carried_to_the_upper_edge()
    {
        Piece toy = AddToy("toy", new(0, Ground), Floor);
        Tick(30);
        Draw(1, Middle(toy), new(0, 4.7f), 30);
        Until("the view has come along", () => View > 2);
        Tick(300);
        Assert.InRange(View, 2, Up + Bleed);
        Lift(1, new(0, 4.7f));
        Until("it has come down again", () => Floor.Contains(toy));
    }
}
