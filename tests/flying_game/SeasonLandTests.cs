using Quillory;
using Quillory.Environment;
using Quillory.Players;

namespace Tests.FlyingGame;

/// <summary>The land that is drawn once and seen for ever.</summary>
public sealed class SeasonLandTests : PackedSeason
{
    /// <summary>Whatever would be in the picture if it were drawn a lap farther on has to be drawn there.</summary>
    [Theory]
    [InlineData("menu-spring", 1)]
    [InlineData("menu-spring", -1)]
    [InlineData("menu-winter", 1)]
    [InlineData("menu-winter", -1)]
    public void Nothing_vanishes_in_a_lap(string season, int direction)
    {
        DeviceProfile.Current.Screen.Resize(2400, 1080);
        Open(season);
        UntilOut();
        (Wrap Wrap, Renderer Renderer)[] land = [.. Season.FindAllBelow<Wrap>().SelectMany(static wrap => wrap.FindAllBelow<Renderer>().Select(renderer => (wrap, renderer)))];
        SortedSet<string> missing = [];
        float flown = 0, before = Flyer.Transform.Position.X;
        for (int frame = 0; MathF.Abs(flown) < Game.WidthInMeters; frame++)
        {
            Assert.True(frame < 3600, "It doesn't come round.");
            Flyer.Move(Flyer.Transform.Position with { X = Flyer.Transform.Position.X + direction * 5, Y = 10 });
            Tick();
            float way = Flyer.Transform.Position.X - before;
            // Back by a lap is where it was.
            flown += MathF.Abs(way) > 5 ? 0 : way;
            before = Flyer.Transform.Position.X;
            if (frame % 4 != 0)
                continue;
            foreach ((Wrap wrap, Renderer renderer) in land)
            {
                float lap = wrap.UseZ ? Game.WidthInMetersAtZ(wrap.Position.Z) : Game.WidthInMeters;
                if (IsSeen(renderer, lap) || IsSeen(renderer, -lap))
                    missing.Add(wrap.Name);
            }
        }
        Assert.Empty(missing);
    }

    /// <summary>Grass may come before it, but it would never get away from a hill.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Low_above_the_ground_it_is_seen_but_for_its_hooves(string season)
    {
        const float Hooves = 0.35f, Hill = 3;
        Open(season);
        UntilOut();
        Flyer.Move(new(30, -20, 0));
        Until("it is as low as it can be", static () => Flyer.State == PlayerState.Idle);
        // The camera arrives a little later.
        Tick(120);
        float hooves = Eye.SceneToViewport(Flyer.Transform.Position - new Vector3(0, Hooves, 0)).Y;
        foreach (MeshRenderer part in Season.FindAllBelow<Wrap>().SelectMany(static land => land.FindAllBelow<MeshRenderer>()))
        {
            if (part.Bounds is { Center.Z: < -0.5f, Size.X: > Hill })
                Assert.True(Eye.SceneToViewport(part.Bounds.Max).Y < hooves, $"{part.Name} hides more.");
        }
    }

    /// <summary>Left alone it does all that it can do by itself, and carried it is larger.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void High_in_the_sky_nothing_of_it_is_cut_off(string season)
    {
        const int Alone = 1700, Carried = 100;
        Open(season);
        UntilOut();
        MeshRenderer[] looks = Flyer.FindAllBelow<MeshRenderer>();
        Flyer.Move(new(30, 20, 0));
        Until("it is as high as it can be", static () => Flyer.State == PlayerState.Idle);
        for (int frame = 0; frame < Alone + Carried; frame++)
        {
            if (frame == Alone)
                Point(FingerPhase.Began, Eye.SceneToScreen(Flyer.Transform.Position).AsVector2());
            Tick();
            Assert.All(looks.Where(static look => look.IsEnabled), static look => Assert.True(Eye.SceneToViewport(look.Bounds.Max).Y < 1, look.Name));
        }
        Assert.True(Flyer.IsDragging);
    }

    /// <summary>A flower can bend on its stem. Whatever has a broad foot would lift one side of it, like a see-saw.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Whatever_grows_stays_on_the_ground(string season)
    {
        const float Ground = 0.05f, Lift = 0.08f;
        Open(season);
        PlantController[] plants = Season.FindAllBelow<PlantController>();
        Assert.NotEmpty(plants);
        foreach (PlantController plant in plants)
        {
            float foot = plant.Find<MeshFilter>()!.SharedMesh!.Vertices.ToArray().Where(static vertex => vertex.Y < Ground).Max(static vertex => MathF.Abs(vertex.X));
            float slope = MathF.Abs(plant.MinSlope.Y) + MathF.Abs(plant.MaxSlope.Y - plant.MinSlope.Y);
            Assert.True(foot * slope < Lift, $"{plant.Name} lifts its foot by {foot * slope:0.00} m.");
        }
    }

    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Whatever_hangs_is_held_by_its_thread_while_it_sways(string season)
    {
        const float Width = 0.05f, Length = 0.4f, Tip = 0.003f;
        Open(season);
        MeshRenderer[] threads = [.. Season.FindAllBelow<MeshRenderer>().Where(static thread => thread.Bounds.Size is { X: < Width, Y: > Length } && thread.Transform.Children.Count > 0)];
        Assert.NotEmpty(threads);
        for (int second = 0; second < 6; second++)
        {
            foreach (MeshRenderer thread in threads)
            {
                Vector3 end = thread.Bounds.Center with { Y = thread.Bounds.Min.Y + Tip };
                Assert.True(thread.FindAllBelow<MeshRenderer>().Any(thing => thing != thread && Covers(thing, end)), $"{thread.Name} hangs beside its thread.");
            }
            Tick(60);
        }
    }

    static bool IsSeen(Renderer renderer, float shift)
    {
        Bounds bounds = renderer.Bounds;
        float left = Eye.SceneToViewport(bounds.Min with { X = bounds.Min.X + shift }).X, right = Eye.SceneToViewport(bounds.Max with { X = bounds.Max.X + shift }).X;
        return left < 0.99f && right > 0.01f;
    }

    /// <summary>Between two that aren't equally deep there would be a gap of a hair, which flashes where the view slides by.</summary>
    [Fact]
    public void The_tiles_of_springs_sky_meet_on_the_screen()
    {
        Open("menu-spring");
        MeshRenderer[] tiles = [.. Season.FindAllBelow<MeshRenderer>().Where(static drawn => drawn.SharedMaterial is not null && drawn.Bounds is { Center.Z: > 10, Size: { X: > 10, Y: > 5 } })];
        int joints = 0;
        foreach (MeshRenderer left in tiles)
        {
            foreach (MeshRenderer right in tiles.Where(other => Math.Abs(other.Bounds.Min.X - left.Bounds.Max.X) < 0.01f))
            {
                joints++;
                float gap = Eye.SceneToScreen(right.Bounds.Min).X - Eye.SceneToScreen(left.Bounds.Max).X;
                Assert.True(gap < 0.002f, $"Between {left.Name} and {right.Name}, {gap} pixels are open.");
            }
        }
        Assert.True(joints > 0, "No tiles were found.");
    }
}
