using Quillory;
using Quillory.Cameras;
using Quillory.Players;

namespace Tests.FlyingGame;

/// <summary>The land comes round again, and nobody notices where.</summary>
public sealed class LapTests : FlightStage
{
    Wrap Put(float x, float depth = 0)
    {
        SceneObject thing = new("thing", Contents) { IsActive = false };
        thing.Transform.Position = new(x, 5, depth);
        Wrap wrap = thing.Add<Wrap>();
        wrap.UseZ = depth != 0;
        thing.IsActive = true;
        return wrap;
    }

    /// <summary>More than a lap in one go. Whatever is in the picture moves as steadily as ever, and all of it is there.</summary>
    [Theory]
    [InlineData(0.9f)]
    [InlineData(0.1f)]
    public void Whoever_flies_on_and_on_comes_home(float finger)
    {
        Wrap[] fence = [.. Enumerable.Range(0, 30).Select(post => Put(post * Quillory.Game.WidthInMeters / 30))];
        Wrap[] hills = [.. Enumerable.Range(0, 10).Select(static hill => hill * Quillory.Game.WidthInMetersAtZ(5) / 10).Select(x => Put(x, depth: 5))];
        Play(1.5f);
        Touch(finger, 0.5f);
        Play(2);
        int seams = 0;
        float rig = Rig.Transform.Position.X;
        Vector2 flyer = OnScreen;
        float[] before = Seen();
        float fromHillToHill = before[fence.Length + 5] - before[fence.Length + 4];
        for (int frame = 0; frame < 1500; frame++)
        {
            Tick();
            float[] now = Seen();
            for (int i = 0; i < now.Length; i++)
            {
                if (before[i] is > 0 and < 1)
                    Assert.InRange(MathF.Abs(now[i] - before[i]), 0, 0.02f);
            }
            Assert.Contains(now, static place => place is > -0.2f and < 0.35f);
            Assert.Contains(now, static place => place is > 0.65f and < 1.2f);
            float[] range = [.. now[fence.Length..].Where(static place => place is > -1 and < 2).Order()];
            Assert.All(range.Zip(range.Skip(1)), pair => Assert.Equal(fromHillToHill, pair.Second - pair.First, 0.01f));
            Assert.InRange(Vector2.Distance(OnScreen, flyer), 0, 0.01f);
            seams += MathF.Abs(Rig.Transform.Position.X - rig) > 30 ? 1 : 0;
            before = now;
            flyer = OnScreen;
            rig = Rig.Transform.Position.X;
        }
        Assert.InRange(seams, 1, 2);
        Assert.InRange(Rig.Transform.Position.X, -0.1f, Quillory.Game.WidthInMeters + 0.1f);

        float[] Seen() => [.. fence.Concat(hills).Select(thing => Rig.Camera!.SceneToViewport(thing.Transform.Position).X)];
    }

    /// <summary>Whatever an action holds stays where the action is.</summary>
    [Fact]
    public void Nobody_is_taken_along_who_is_held()
    {
        Put(1);
        CameraBlocking place = new SceneObject("place", Contents).Add<CameraBlocking>();
        place.InTransform.Position = place.OutTransform.Position = new(Quillory.Game.WidthInMeters + 2, 6, -7.5f);
        Play(1.5f);
        Player.Trap(new SceneObject("seat", Contents).Add<PlayerBlocking>());
        Rig.Trap(place);
        Play(1);
        Assert.Equal(Quillory.Game.WidthInMeters + 2, Rig.Transform.Position.X, 0.01f);
        PlayerBlocking exit = new SceneObject("exit", Contents).Add<PlayerBlocking>();
        exit.OutTransform.Position = place.OutTransform.Position;
        Player.Release(exit);
        Rig.Release(place);
        Play(0.1f);
        Assert.Equal((2, 2), (MathF.Round(Rig.Transform.Position.X, 1), MathF.Round(Player.Transform.Position.X, 1)));
    }
}
