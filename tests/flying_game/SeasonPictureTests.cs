using DezoEngine;
using Quillory;
using Quillory.Flows;

namespace Tests.FlyingGame;

/// <summary>What the pictures of the rides show of the flyer, up to where it flies on by itself.</summary>
public sealed class SeasonPictureTests : PackedSeason
{
    /// <summary>The colours of the flyer's skin and of its snout, which nobody has who plays with it.</summary>
    static readonly Color32 s_Skin = (Color32)Color.Parse("#CF7345"), s_Snout = (Color32)Color.Parse("#D37E51");

    /// <summary>
    /// Each step of its way is like the one before or like the one after: it can start, stop and be thrown, but isn't suddenly elsewhere. Nor
    /// is its snout: who looks the other way from one picture to the next hasn't turned round.
    /// </summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void It_never_jumps(string season)
    {
        const float LooksAt = 1 / 15f;
        foreach (FlowElement ride in Rides(season))
        {
            MeshAnimationAsset book = ride.HitAnimator!.Animation!;
            int step = (int)MathF.Round(LooksAt / book.Interval);
            MeshAsset?[] pictures = [.. book.Meshes.Where((_, picture) => picture % step == 0)];
            Vector2[] end = ride.ExitFrame < 0 ? [] : [.. Enumerable.Repeat(ride.PlayerBlocking!.OutTransform.LocalPosition.AsVector2(), 2)];
            AssertIsSmooth(ride, [.. pictures.Select(FlyerIn).OfType<Rect>().Select(static flyer => flyer.Center), .. end]);
            AssertIsSmooth(ride, [.. pictures.Select(static picture => BoxOf(s_Snout, picture)).OfType<Rect>().Select(static snout => snout.Center)]);
        }
    }

    static void AssertIsSmooth(FlowElement ride, Vector2[] way)
    {
        const float Jump = 0.35f;
        Vector2[] steps = [.. way.Skip(1).Zip(way, static (to, from) => to - from)];
        for (int i = 1; i < steps.Length - 1; i++)
            Assert.True(MathF.Min(Vector2.Distance(steps[i], steps[i - 1]), Vector2.Distance(steps[i], steps[i + 1])) < Jump, $"{NameOf(ride)}: from {way[i]} to {way[i + 1]}");
    }

    /// <summary>Only what grows nearer to the child than the flyer flies may do so.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Nothing_hides_its_head(string season)
    {
        FlowElement[] rides = Rides(season);
        MeshRenderer[] painted = [.. Season.FindAllBelow<MeshRenderer>().OrderByDescending(static renderer => renderer.Transform.Position.Z)];
        foreach (FlowElement ride in rides)
        {
            Transform pictures = ride.HitAnimator!.Transform;
            MeshRenderer[] before = [.. painted.SkipWhile(renderer => renderer.Transform != pictures).Skip(1).Where(renderer => renderer.Transform.Position.Z > -0.5f
                && renderer.SharedMaterial is not null && renderer.Find<MeshAnimator>() is null)];
            foreach (Rect flyer in ride.HitAnimator.Animation!.Meshes.Select(FlyerIn).OfType<Rect>())
            {
                // The last one is its snout where it sits.
                foreach ((float side, float height) in ((float, float)[])[(0.3f, 0.8f), (0.5f, 0.8f), (0.7f, 0.8f), (0.95f, 0.55f)])
                {
                    Vector3 place = pictures.ToScenePoint(new(flyer.X + flyer.Width * side, flyer.Y + flyer.Height * height, 0));
                    Assert.All(before, renderer => Assert.False(Covers(renderer, place), $"{NameOf(ride)}: {renderer.Name}"));
                }
            }
        }
    }

    /// <summary>Single plants do, as it flies by, but no ground: that would cut off its legs for as long as it flies low.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void No_ground_lies_before_it(string season)
    {
        const float WidestPlant = 2;
        Open(season);
        float flyer = Flyer.Transform.Position.Z;
        MeshRenderer[] before = [.. Season.FindAllBelow<MeshRenderer>().Where(renderer => renderer.FindAbove<Wrap>() is not null && renderer.Transform.Position.Z < flyer - 0.1f
            && renderer.Bounds.Min.Y < 1)];
        Assert.NotEmpty(before);
        Assert.All(before, static renderer => Assert.True(renderer.Bounds.Size.X < WidestPlant, $"{renderer.Name} is {renderer.Bounds.Size.X} wide."));
    }

    /// <summary>After a ride the action shows itself at rest, in one picture: whatever carried the flyer has to have come home by then.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Whatever_carried_it_ends_where_it_rests(string season)
    {
        const float Leap = 0.6f;
        // One that has another place to go on to comes to rest only there.
        foreach (FlowElement ride in Rides(season).Where(static ride => ride.FindAbove<Flow>() is ConcurrentFlow or { Elements.Count: 1 }))
        {
            MeshAsset? last = (ride.DoneAnimator ?? ride.HitAnimator)!.Animation!.Meshes[^1], rest = ride.FindAbove<MeshSet>()?.FindAnimator("Poster")?.Animation?.Meshes[0];
            if (last?.Mesh is { } shown && rest?.Mesh is { } resting)
                Assert.True(Vector3.Distance(shown.Bounds.Center, resting.Bounds.Center) < Leap, $"{NameOf(ride)}: from {shown.Bounds.Center} to {resting.Bounds.Center}");
        }
    }

    FlowElement[] Rides(string season)
    {
        Open(season);
        FlowElement[] rides = [.. Season.FindAllBelow<FlowElement>().Where(static place => place.PlayerBlocking is not null)];
        Assert.NotEmpty(rides);
        foreach (FlowElement ride in rides)
        {
            ride.Load();
            Until($"the pictures of {NameOf(ride)} are there", () => ride.IsLoaded);
        }
        return rides;
    }

    static string NameOf(FlowElement ride) => $"{ride.FindAbove<Wrap>()!.Name}, {ride.SceneObject.Parent!.Name}, {ride.Name}";

    /// <summary>The box around the skin of the flyer, if the picture shows it.</summary>
    static Rect? FlyerIn(MeshAsset? picture) => BoxOf(s_Skin, picture);

    static Rect? BoxOf(Color32 colour, MeshAsset? picture)
    {
        if (picture?.Mesh is not { } mesh)
            return null;
        Vector3[] places = [.. mesh.Vertices.ToArray().Zip(mesh.Colors.ToArray()).Where(vertex => vertex.Second == colour).Select(static vertex => vertex.First)];
        if (places.Length == 0)
            return null;
        Bounds box = Bounds.Around(places);
        return new(box.Min.X, box.Min.Y, box.Size.X, box.Size.Y);
    }
}
