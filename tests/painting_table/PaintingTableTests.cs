using DezoNavigation;
using DezoTouch;
using PaperTheatre.Painting;

namespace Tests.PaintingTable;

/// <summary>What fingers, stencils and animals leave on the paper.</summary>
public sealed class PaintingTableTests : TableSession
{
    [Theory]
    [InlineData(180, 230, "#D9583B")]
    [InlineData(110, 540, "#3F5F9E")]
    [InlineData(1170, 630, "#D9583B")]
    public void Stencil_mouse_and_snail_leave_their_marks_and_go_home(float x, float y, string color)
    {
        Tap(325, 710);
        Wanderer[] all = Easel.FindAllBelow<Wanderer>();
        Vector3[] homes = [.. all.Select(static one => one.Transform.Position)];
        int Marks() => Easel.Surface!.SaveToTexture2D()!.GetPixels().Count(pixel => IsLike(pixel, (Color32)Color.Parse(color)));
        void UntilBack()
        {
            Until("it has set out", () => all.Any(static one => one.IsWandering));
            Until("it is back", () => !all.Any(static one => one.IsWandering), limit: 20);
        }

        Tap(x, y);
        UntilBack();
        int byItself = Marks();
        Assert.True(byItself > 100);
        Assert.Equal(homes, all.Select(static one => one.Transform.Position));

        // A finger carries it along the lower edge of the paper, where nobody goes alone.
        Touch(3, FingerPhase.Began, x, y);
        for (int i = 0; i <= 60; i++)
        {
            Touch(3, FingerPhase.Moved, float.Lerp(x, 640, i / 60f), float.Lerp(y, 560, i / 60f));
            Tick();
        }
        Touch(3, FingerPhase.Ended, 640, 560);
        UntilBack();
        Assert.True(Marks() > byItself + 50);
        Assert.Equal(homes, all.Select(static one => one.Transform.Position));

        // The child leaves before it is home.
        Tap(x, y);
        GoHome();
    }

    /// <summary>Small fingers press long. Whoever hasn't moved has tapped all the same.</summary>
    [Fact]
    public void However_long_a_tap_takes_all_that_wander_set_out_for_the_paper()
    {
        foreach (Wanderer one in Easel.FindAllBelow<Wanderer>())
        {
            Vector2 place = MiddleOf(one);
            Tap(place.X, place.Y, frames: 45);
            Until($"{one.Name} is on the paper", () => Easel.Paper.Contains(one.Transform.Position.AsVector2()));
            Until("it is home", () => !one.IsWandering, limit: 20);
        }
    }

    /// <summary>The sponge lies where the ball of a right hand does, and wiped the painting as soon as that was lifted.</summary>
    [Fact]
    public void A_hand_that_rests_while_it_paints_sends_nobody_out()
    {
        foreach (Component thing in (Component[])[.. Easel.FindAllBelow<Wanderer>(), .. Easel.FindAllBelow<PaintPot>()])
        {
            Vector2 place = MiddleOf(thing);
            Touch(2, FingerPhase.Began, place.X, place.Y);
            Tick(30);
            Stroke(1, new(500, 300), new(800, 300), frames: 40);
            int changes = Easel.Surface!.Changes;
            Touch(2, FingerPhase.Ended, place.X, place.Y);
            Tick(30);
            Assert.True(Easel.Surface.Changes == changes && thing is not Wanderer { IsWandering: true }, thing.Name);
        }
        Assert.Empty(Photos);
    }

    /// <summary>One child paints, and another plays beside the paper. Only the sponge waits until the picture is painted.</summary>
    [Fact]
    public void While_somebody_paints_others_send_out_all_but_the_sponge()
    {
        foreach (Wanderer one in Easel.FindAllBelow<Wanderer>())
        {
            Vector2 place = MiddleOf(one);
            Touch(1, FingerPhase.Began, 500, 300);
            for (int frame = 0; frame < 60; frame++)
            {
                Touch(1, FingerPhase.Moved, 500 + 3 * frame, 300);
                if (frame is 20 or 45)
                    Touch(2, frame == 20 ? FingerPhase.Began : FingerPhase.Ended, place.X, place.Y);
                Tick();
            }
            Assert.Equal(one is not Sponge, one.IsWandering);
            Touch(1, FingerPhase.Ended, 680, 300);
            Until("it is home", () => !one.IsWandering, limit: 20);
            // A hand that lies on the paper paints nothing to speak of.
            Touch(1, FingerPhase.Began, 500, 300);
            Touch(2, FingerPhase.Began, place.X, place.Y);
            for (int frame = 0; frame < 25; frame++)
            {
                Touch(1, FingerPhase.Moved, 500 + frame % 2, 300);
                Tick();
            }
            Touch(2, FingerPhase.Ended, place.X, place.Y);
            Touch(1, FingerPhase.Ended, 500, 300);
            Tick();
            Assert.True(one.IsWandering, one.Name);
            Until("it is home again", () => !one.IsWandering, limit: 20);
        }
    }

    [Fact]
    public void Whatever_is_carried_stays_where_the_finger_has_taken_it()
    {
        foreach (Wanderer one in Easel.FindAllBelow<Wanderer>())
        {
            Vector2 from = MiddleOf(one), to = new(640, 400), taken = Seen(one.Transform.Position) - from;
            for (int i = 0; i <= 20; i++)
            {
                Vector2 at = Vector2.Lerp(from, to, i / 20f);
                Touch(1, i == 0 ? FingerPhase.Began : FingerPhase.Moved, at.X, at.Y);
                Tick();
            }
            // The mouse hops.
            Assert.True(Vector2.Distance(Seen(one.Transform.Position) - to, taken) < 16, $"{one.Name} is at {Seen(one.Transform.Position)}, and was taken at {-taken}.");
            Touch(1, FingerPhase.Ended, to.X, to.Y);
            Tick();
            Until("it is home", () => !one.IsWandering);
        }
    }

    /// <summary>Who can't wait until all is clean paints on, and the sponge, too, does what it was doing.</summary>
    [Fact]
    public void Foam_around_the_sponge_takes_no_fingers()
    {
        Sponge sponge = Scene.FindAnywhere<Sponge>()!;
        Tap(1120, 735);
        Until("it wipes the middle of the paper", () => Vector2.Distance(Seen(sponge.Transform.Position), new(640, 400)) < 60);
        foreach (Vector2 beside in (Vector2[])[new(-105, 0), new(105, 0), new(0, -75)])
        {
            Vector2 at = Seen(sponge.Transform.Position) + beside;
            Touch(1, FingerPhase.Began, at.X, at.Y);
            Tick();
            Assert.False(sponge.Find<TouchArea>()!.IsHeld, $"A finger {beside} beside it");
            Touch(1, FingerPhase.Ended, at.X, at.Y);
            Tick();
        }
    }

    /// <summary>Somebody has tapped it, and then pulls at its place, where it was a moment ago.</summary>
    [Fact]
    public void A_finger_that_misses_what_has_just_left_paints_nothing()
    {
        foreach (Wanderer one in Easel.FindAllBelow<Wanderer>())
        {
            Vector2 place = Seen(one.Transform.Position);
            Stroke(1, new(500, 300), new(600, 300));
            Tap(place.X, place.Y);
            Tick(15);
            Assert.True(one.IsWandering);
            Touch(1, FingerPhase.Began, place.X, place.Y);
            for (int step = 1; step <= 80; step++)
            {
                Touch(1, FingerPhase.Moved, float.Lerp(place.X, 640, step / 80f), float.Lerp(place.Y, 400, step / 80f));
                Tick();
                Assert.Empty(Easel.Controller!.Touches);
            }
            Touch(1, FingerPhase.Ended, 640, 400);
            Until("it is home", () => !one.IsWandering, limit: 30);
        }
    }

    /// <summary>Children tap them one after the other, in one colour, and want to see each form.</summary>
    [Fact]
    public void Stencils_that_are_tapped_print_beside_what_is_there()
    {
        int Painted() => Easel.Surface!.SaveToTexture2D()!.GetPixels().Count(static pixel => !IsPaper(pixel));

        foreach (Stencil stencil in Easel.FindAllBelow<Stencil>())
        {
            Vector2 at = Seen(stencil.Transform.Position);
            int first = 0;
            for (int print = 1; print <= 5; print++)
            {
                Tap(at.X, at.Y);
                Until("it is home", () => !stencil.IsWandering);
                first = print == 1 ? Painted() : first;
                Assert.True(Painted() > 0.93f * print * first, $"{stencil.Name} prints over what it has printed.");
            }
            Wipe();
        }
        // All at once, on clean paper. Those on the left fly over the others.
        Stencil[] all = [.. Easel.FindAllBelow<Stencil>().OrderByDescending(static stencil => stencil.Transform.Position.X)];
        foreach (Stencil stencil in all)
        {
            Vector2 at = Seen(stencil.Transform.Position);
            Tap(at.X, at.Y);
        }
        Tick();
        Assert.All(all, static stencil => Assert.NotNull(stencil.Goal));
        Assert.All(all, stencil => Assert.All(all, other => Assert.True(other == stencil || Vector3.Distance(other.Goal!.Value, stencil.Goal!.Value) > 1.5f)));
    }

    [Fact]
    public void Stencils_print_as_much_as_lies_on_the_paper()
    {
        foreach (Stencil stencil in Easel.FindAllBelow<Stencil>())
        {
            foreach (Vector2 edge in (Vector2[])[new(246, 400), new(1034, 400), new(640, 142), new(640, 642)])
            {
                Easel.Fresh = null;
                int changes = Easel.Surface!.Changes;
                Stroke(1, Seen(stencil.Transform.Position), edge, frames: 30);
                Until("it is home", () => !stencil.IsWandering);
                Assert.True(Easel.Surface.Changes > changes && Easel.Fresh is not null, $"{stencil.Name} has printed nothing at {edge}.");
            }
        }
    }

    [Fact]
    public void Paint_that_is_pulled_out_of_a_pot_splashes_under_the_finger()
    {
        PaintPot[] pots = Easel.FindAllBelow<PaintPot>();
        Assert.NotEmpty(pots);
        foreach (PaintPot pot in pots)
        {
            foreach ((Vector2 to, bool isOnPaper) in ((Vector2, bool)[])[(new(400, 500), true), (new(900, 200), true), (new(1180, 500), false)])
            {
                Easel.Fresh = null;
                Stroke(1, Seen(pot.Transform.Position), to);
                Assert.Equal(isOnPaper, Easel.Fresh is not null);
                Assert.True(!isOnPaper || Vector2.Distance(Seen(Easel.Fresh!.Value.Center.AsVector3()), to) < 2, $"{pot.Name} splashes beside {to}.");
            }
            // Small fingers slip off.
            foreach (Vector2 slip in (Vector2[])[new(45, 0), new(-45, 0), new(0, 45), new(0, -45), new(50, 50)])
            {
                Easel.Fresh = null;
                Stroke(1, Seen(pot.Transform.Position), Seen(pot.Transform.Position) + slip, frames: 4);
                Assert.True(Easel.Fresh is not null, $"{pot.Name} splashes nothing after a finger has slipped by {slip}.");
            }
        }
    }

    /// <summary>It is the child's own. On empty paper the snail may show what a crayon does, until somebody comes.</summary>
    [Fact]
    public void Nobody_paints_on_a_painting_unasked()
    {
        Scribbler snail = Scene.FindAnywhere<Scribbler>()!;
        Until("the snail has begun by itself", () => snail.Haste > 0, limit: 30);
        Stroke(1, new(500, 300), new(780, 300), frames: 20);
        Assert.Equal(0, snail.Haste);
        Color32[] painted = Easel.Surface!.SaveToTexture2D()!.GetPixels();
        Tick(40 * 60);
        Assert.Equal(painted, Easel.Surface.SaveToTexture2D()!.GetPixels());
    }

    /// <summary>Things lie on the paper and around it, and wide and high screens show more of them.</summary>
    [Theory]
    [InlineData(640, 400)]
    [InlineData(1200, 540)]
    [InlineData(640, 480)]
    public void Lines_begin_wherever_the_paper_is_bare_and_nowhere_else(int width, int height)
    {
        DeviceProfile.Current.Screen.Resize(width, height);
        Session.Picture.DrawsScreen = true;
        Tick(30);
        Color32[] screen = Session.Picture.Capture().GetPixels();
        Session.Picture.DrawsScreen = false;
        Vector2 min = Camera.Main!.SceneToScreen(Easel.Paper.Min.AsVector3()).AsVector2(), max = Camera.Main.SceneToScreen(Easel.Paper.Max.AsVector3()).AsVector2();
        List<(Vector2 Place, bool IsBare)> places = [];
        for (int y = (int)min.Y + 6; y < max.Y - 6; y += 6)
        {
            for (int x = (int)min.X + 6; x < max.X - 6; x += 6)
            {
                // Right at the edge of a thing, either is fine.
                int bare = Enumerable.Range(0, 25).Count(near => IsPaper(screen[(y - 2 + near / 5) * width + x - 2 + near % 5]));
                if (bare is 0 or 25)
                    places.Add((new(x + 0.5f, y + 0.5f), bare == 25));
            }
        }
        Assert.Contains(places, static place => !place.IsBare);
        // What is touched gives, and covers more for a moment.
        foreach ((Vector2 place, bool isBare) in places.OrderByDescending(static place => place.IsBare))
        {
            Input.Post(new FingerInput(1, FingerPhase.Began, place));
            Tick();
            Assert.True(Easel.Controller!.Touches.Count == (isBare ? 1 : 0), $"At {place}, {(isBare ? "no" : "a")} line begins.");
            Input.Post(new FingerInput(1, FingerPhase.Ended, place));
            Tick();
        }
    }

    [Fact]
    public void All_that_lies_stands_and_hangs_there_is_seen_whole_or_not_at_all()
    {
        const int Height = 360;
        HashSet<string> halfSeen = [];
        for (int width = Height / 2; width <= Height * 32 / 9; width += 10)
        {
            ScreenFit.Resize(width, Height);
            Tick(2);
            halfSeen.UnionWith(ScreenFit.FindHalfSeen(SceneNavigator.Instance!.CurrentSceneController!));
        }
        Assert.Empty(halfSeen);
    }

    /// <summary>Crayons and brushes are pulled onto the paper, and lines begin on what lies there.</summary>
    [Fact]
    public void A_finger_that_is_pulled_from_a_thing_to_the_paper_paints()
    {
        foreach (Component thing in (Component[])[.. Easel.FindAllBelow<TrayTool>(), .. Easel.FindAllBelow<MeshTouchArea>()])
        {
            Easel.Surface!.Clear();
            Stroke(1, MiddleOf(thing), new(640, 400), frames: 30);
            Tick();
            Assert.Contains(Easel.Surface.SaveToTexture2D()!.GetPixels(), pixel => IsLike(pixel, (Color32)Easel.Tool!.Color));
        }
    }

    /// <summary>First the table is left alone for half a minute, then all are sent off at once.</summary>
    [Theory]
    [InlineData(640, 400)]
    [InlineData(1200, 540)]
    [InlineData(400, 640)]
    [InlineData(640, 480)]
    public void Nobody_walks_off_for_ever(int width, int height)
    {
        DeviceProfile.Current.Screen.Resize(width, height);
        Tick();
        Wanderer[] all = Easel.FindAllBelow<Wanderer>();
        Vector3[] homes = [.. all.Select(static one => one.Transform.Position)];
        Watch(seconds: 30);
        Assert.Contains(Easel.Surface!.SaveToTexture2D()!.GetPixels(), static pixel => !IsPaper(pixel));
        for (int i = 0; i < all.Length; i++)
            Input.Post(new FingerInput(i, FingerPhase.Began, Camera.Main!.SceneToScreen(homes[i]).AsVector2()));
        Tick();
        for (int i = 0; i < all.Length; i++)
            Input.Post(new FingerInput(i, FingerPhase.Ended, Camera.Main!.SceneToScreen(homes[i]).AsVector2()));
        Tick();
        Assert.All(all, static one => Assert.True(one.IsWandering));
        Watch(seconds: 20);
        Assert.Equal(homes, all.Select(static one => one.Transform.Position));

        // On the paper or beside it, wherever the screen ends.
        void Watch(int seconds)
        {
            Vector2[] places = [Easel.Paper.Min, Easel.Paper.Max, .. homes.Select(static home => home.AsVector2())];
            Rect table = Rect.FromMinMax(places.Aggregate(Vector2.Min) - new Vector2(0.5f), places.Aggregate(Vector2.Max) + new Vector2(0.5f));
            for (int frame = 0; frame < seconds * 60; frame++)
            {
                Tick();
                foreach (Vector3 place in all.Select(static one => one.Transform.Position))
                    Assert.True(table.Contains(place.AsVector2()) && Camera.Main!.SceneToViewport(place) is { X: >= 0 and <= 1, Y: >= 0 and <= 1 }, $"Somebody is at {place}.");
            }
        }
    }

    [Fact]
    public void Paint_reaches_every_edge_of_the_paper()
    {
        // Where each line crosses the edge, and the way out.
        (Vector2 Edge, Vector2 Out)[] lines = [(new(263, 400), new(-1, 0)), (new(1017, 400), new(1, 0)), (new(600, 153), new(0, -1)), (new(500, 631), new(0, 1))];
        foreach ((Vector2 edge, Vector2 way) in lines)
        {
            for (int step = -5; step <= 5; step++)
            {
                Vector2 at = edge + way * step * 6;
                Touch(1, step == -5 ? FingerPhase.Began : step == 5 ? FingerPhase.Ended : FingerPhase.Moved, at.X, at.Y);
                Tick();
            }
        }
        Session.Picture.DrawsScreen = true;
        Tick();
        Texture screen = Session.Picture.Capture();
        Color32 blue = (Color32)Color.Parse("#3F78AE");
        Assert.All(lines, line =>
        {
            Color32 At(float outside) => ColorAt(screen, (line.Edge.X + line.Out.X * outside) / 1280, (line.Edge.Y + line.Out.Y * outside) / 800);
            Assert.True(IsLike(blue, At(-4)) && !IsLike(blue, At(4)), $"{At(-4)} and {At(4)}");
        });
    }

    /// <summary>The middle of what can be touched of a thing, in pixels of a screen of 1280 by 800.</summary>
    static Vector2 MiddleOf(Component thing) => Seen(thing.Find<TouchArea>()!.Bounds.Center);
}
