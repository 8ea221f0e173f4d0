/*
 * Plays touches on toys frame by frame and checks in which socket a toy ends: Hand while a finger
 * holds it, Air while it falls, Floor once it has landed. Toys start in the Air, and Rest lets
 * them settle. Finger just posts an event, which waits for the next Tick, while Draw, Carry and
 * Lift tick by themselves. Positions are those in the picture, which ends 8 units to either side,
 * so a toy held at the edge keeps its X while the view moves on.
 */
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoTouch;

namespace Tests.Playset;

/// <summary>Children at play: fingers on a small playset, from the touch to where everything lies in the end.</summary>
public sealed class PlayTests : Playground
{
    /// <summary>
    /// Lying on the Floor isn't enough, since a toy can still slide there; its speed has to be all
    /// but zero as well.
    /// </summary>
    void Rest(params Piece[] toys) => Until("everything lies still", () => toys.All(toy => Floor.Contains(toy) && toy.Moveable!.Velocity.Length() < 0.001f));

    [Fact]
    public void Toys_are_carried_thrown_and_set_down()
    {
        Piece apple = AddToy("apple", new(-5, 0)), ball = AddToy("ball", new(0, 0)), pail = AddToy("pail", new(5, 0));
        Rest(apple, ball, pail);
        Assert.All([apple, ball, pail], toy => Assert.Equal(Ground, toy.Moveable!.Position.Y, 0.001f));

        // Two fingers carry two toys at a time; the third toy stays where it is.
        Finger(1, FingerPhase.Began, Middle(apple));
        Finger(2, FingerPhase.Began, Middle(pail));
        Tick();
        // In 30 steps of 0.1, finger 1 goes from (-5, -2.5) to (-2, 0.5) and finger 2 straight up
        // to (5, 0.5). Both are posted before the Tick, so one frame has to deal with both.
        for (int i = 1; i <= 30; i++)
        {
            Finger(1, FingerPhase.Moved, new(-5 + i * 0.1f, -2.5f + i * 0.1f));
            Finger(2, FingerPhase.Moved, new(5, -2.5f + i * 0.1f));
            Tick();
        }
        Assert.Equal([apple, pail], Hand.Contents.Cast<Piece>().OrderBy(toy => toy.SKU));
        Assert.True(Floor.Contains(ball));
        Tick(20);
        // It hangs more and more by its own origin, which these toys have at their feet.
        Assert.Equal(-2, apple.Moveable!.Position.X, 0.01f);
        // The finger is at 0.5. Held by its middle, the toy would have its origin at 0, and
        // hanging by its origin, at 0.5; on the way from one to the other, anything between will
        // do.
        Assert.InRange(apple.Moveable.Position.Y, 0, 0.5f);

        // One is let go, the other is flung to the right.
        Lift(1, new(-2, 0.5f));
        Assert.True(Air.Contains(apple));
        // First a slow swing back, 0.1 per frame, then a fast one, 0.5 to the right and 0.25 up
        // per frame. The speeds asked for below are less than half of that.
        Carry(2, new(5, 0.5f), new(3, 0.5f), 20);
        Carry(2, new(3, 0.5f), new(6, 2), 6);
        Lift(2, new(6, 2));
        Assert.True(Air.Contains(pail));
        Assert.True(pail.Moveable!.Velocity is { X: > 0.2f, Y: > 0.1f });
        Rest(apple, ball, pail);
        Assert.Equal(-2, apple.Moveable.Position.X, 0.2f);
        // No farther than to the edge of the picture.
        Assert.Equal(7.5f, pail.Moveable!.Position.X, 0.3f);
        Assert.Empty(Hand.Contents);
        Assert.Equal(3, Floor.NestedChildCount);
    }

    /// <summary>
    /// Draw adds a frame for the touch itself, so the finger is down for 6 or 31 frames. Either a
    /// long hold or a way of 0.4 takes the toy; 6 frames in place are a tap.
    /// </summary>
    [Theory]
    [InlineData(5, 0, false)]
    [InlineData(30, 0, true)]
    [InlineData(5, 0.4f, true)]
    public void A_tap_leaves_a_toy_and_a_press_takes_it(int frames, float way, bool isTaken)
    {
        Piece toy = AddToy("toy", new(0, Ground + 1));
        Rest(toy);
        Draw(1, Middle(toy), Middle(toy) + new Vector2(way, 0), frames);
        Assert.Equal(isTaken, Hand.Contains(toy));
        Lift(1, Middle(toy));
        Rest(toy);
    }

    [Theory]
    [InlineData(GrabberMode.FirstTouch, 1)]
    [InlineData(GrabberMode.LastTouch, 2)]
    public void Of_two_fingers_on_a_toy_one_holds_it(GrabberMode mode, int holder)
    {
        Piece toy = AddToy("toy", new(0, Ground));
        toy.Find<TouchAreaGrabber>()!.Mode = mode;
        Rest(toy);
        Draw(1, Middle(toy), new(0, 1), 20);
        Tick(20);
        Vector2 place = Middle(toy);
        Draw(2, place, place + new Vector2(2, 0), 20);
        // This is the other finger: 2 if finger 1 holds the toy, 1 if finger 2 does. Lifting it
        // must not drop the toy.
        Lift(3 - holder, place);
        Tick(20);
        Assert.True(Hand.Contains(toy));
        Assert.Equal((holder - 1) * 2, toy.Moveable!.Position.X, 0.1f);
        Lift(holder, place);
        Assert.True(Air.Contains(toy));
    }

    [Fact]
    public void None_is_lost_behind_another()
    {
        Piece berry = AddToy("berry", new(0, Ground + 1)), crate = AddToy("crate", new(0, Ground + 2)), pear = AddToy("pear", new(0.1f, Ground + 3));
        (crate.Find<TouchArea>()!.Extents, pear.Find<TouchArea>()!.Extents) = (new(0.5f, 1), new(0.5f, 0.7f));
        Rest(berry, crate, pear);
        Assert.Equal([crate, pear, berry], new[] { berry, crate, pear }.OrderBy(toy => toy.Socketable!.Layer!.Rank));
        float[] places = [.. new[] { berry, crate, pear }.Select(toy => toy.Moveable!.Position.X).Order()];
        Assert.All(places.Zip(places[1..]), pair => Assert.InRange(pair.Second - pair.First, 0.65f, 1.2f));
        Tick(60);
        Assert.Equal(places, new[] { berry, crate, pear }.Select(toy => toy.Moveable!.Position.X).Order(), (a, b) => Math.Abs(a - b) < 0.03f);
    }

    [Fact]
    public void A_toy_thrown_out_at_the_side_comes_down_there()
    {
        Pan.ParallaxTransform!.Projector!.ParallaxPosition = new(16, 0);
        Piece toy = AddToy("toy", new(6, 0));
        toy.Moveable!.Velocity = new(0.6f, 0.2f);
        float farthest = 0;
        for (int i = 0; i < 120; i++)
        {
            Tick();
            // Kept over all frames, because a toy that flew out of sight and came back would look
            // right at the end.
            farthest = Math.Max(farthest, toy.Moveable.Position.X);
        }
        Assert.InRange(farthest, 7, 7.5f);
        Rest(toy);
        Assert.InRange(toy.Moveable.Position.X, 7, 7.5f);
    }

    /// <summary>At the end of the scenery, the view can't follow any more.</summary>
    [Fact]
    public void No_toy_is_carried_or_slides_out_at_the_side()
    {
        const float Farthest = 7.61f;
        Pan.ParallaxTransform!.Projector!.ParallaxPosition = new(16, 0);
        Piece toy = AddToy("toy", new(5, Ground));
        Rest(toy);
        Draw(1, Middle(toy), new(7.95f, 0), 20);
        Tick(60);
        Assert.InRange(toy.Moveable!.Position.X, 7, Farthest);
        Lift(1, new(7.95f, 0));
        Rest(toy);
        toy.Moveable.Velocity = Vector2.UnitX;
        for (int i = 0; i < 60; i++)
        {
            Tick();
            Assert.InRange(toy.Moveable.Position.X, 0, Farthest);
        }
    }

    /// <summary>It would be gone for seconds.</summary>
    [Fact]
    public void A_toy_thrown_out_at_the_top_comes_back_soon()
    {
        Piece toy = AddToy("toy", default);
        toy.Moveable!.Velocity = new(0.1f, 0.6f);
        float highest = 0;
        // The condition also notes the highest place whenever it is asked. The picture ends at 5,
        // so the toy does leave it, but by 4 units at most.
        Until("it lies on the ground", () =>
        {
            highest = Math.Max(highest, toy.Moveable.Position.Y);
            return Floor.Contains(toy);
        });
        Assert.InRange(highest, 6, 9);
        Assert.True(toy.Moveable.Position.X > 3);
    }

    /// <summary>Such as a gesture of the device, or a whole palm.</summary>
    [Fact]
    public void A_touch_that_is_broken_off_lets_go()
    {
        Piece toy = AddToy("toy", new(0, Ground));
        Rest(toy);
        Draw(1, Middle(toy), new(2, 1), 20);
        Assert.True(Hand.Contains(toy));
        // Posted at the place of the last move, so that nothing but the phase can make the Hand
        // let go.
        Finger(1, FingerPhase.Cancelled, new(2, 1));
        Tick();
        Assert.True(Air.Contains(toy));
        Rest(toy);
    }

    [Fact]
    public void A_held_toy_slides_along_the_ground_and_takes_the_view_along()
    {
        Piece toy = AddToy("toy", new(0, Ground));
        Rest(toy);
        Draw(1, Middle(toy), new(3, -4.5f), 20);
        Tick(10);
        Assert.True(Hand.Contains(toy));
        Assert.Equal(new(3, Ground), toy.Moveable!.Position, (a, b) => Vector2.Distance(a, b) < 0.1f);
        Assert.Equal(0, Projector.ParallaxPosition.X, 0.001f);

        Carry(1, new(3, -4.5f), new(7.5f, -1), 20);
        Tick(60);
        Assert.True(Projector.ParallaxPosition.X > 3);
        Assert.Equal(7.5f, toy.Moveable.Position.X, 0.1f);
        Tick(600);
        // The ground is 48 units wide and the screen 16, which leaves (48 - 16) / 2 = 16 to each
        // side. The finger has been still all the while; holding the toy near the edge is enough.
        Assert.Equal(16, Projector.ParallaxPosition.X, 0.2f);
        Lift(1, new(7.5f, -1));
        Rest(toy);
    }

    [Fact]
    public void Toys_at_rest_stay_at_rest_and_play_allocates_nothing()
    {
        Piece toy = AddToy("toy", new(0, 0)), held = AddToy("held", new(2, 0));
        Rest(toy, held);
        Vector2 place = toy.Moveable!.Position;
        Tick(600);
        Assert.Equal(place, toy.Moveable.Position);

        Draw(1, Middle(held), new(7, 0), 30);
        Tick(30);
        // Measured after 30 frames of holding, so that whatever the start of the grab and of the
        // panning may allocate isn't counted.
        AssertCostsNoMemory(() => Tick(25));
        Assert.True(Projector.ParallaxPosition.X > 3);
        Lift(1, new(7, 0));
    }
}
