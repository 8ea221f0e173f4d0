using Quillory.Cameras;

namespace Tests.FlyingGame;

/// <summary>Where the camera looks.</summary>
public sealed class FollowingTests : FlightStage
{
    CameraBlocking Put(float x, float y)
    {
        SceneObject place = new("place", Contents);
        place.Transform.Position = new(x, y, 0);
        return place.Add<CameraBlocking>();
    }

    [Theory]
    [InlineData(0.02f)]
    [InlineData(0.98f)]
    public void It_never_shows_what_lies_beyond_ground_and_sky(float finger)
    {
        Touch(0.5f, finger);
        Play(6);
        Camera camera = Rig.Camera!;
        Assert.InRange(camera.ViewportToScene(new(0, 0, 7.5f)).Y, -0.001f, Quillory.Game.HeightInMeters);
        Assert.InRange(camera.ViewportToScene(new(0, 1, 7.5f)).Y, 0, Quillory.Game.HeightInMeters + 0.001f);
        // It has gone as far as it can.
        Assert.Equal(finger < 0.5f ? 0 : Quillory.Game.HeightInMeters, camera.ViewportToScene(new(0, finger < 0.5f ? 0 : 1, 7.5f)).Y, 0.05f);
    }

    [Theory]
    [InlineData(6, 1)]
    [InlineData(1.5f, 0.5f)]
    [InlineData(50, 1)]
    public void It_glides_to_an_action_the_shorter_way_round(float distance, float seconds)
    {
        float from = Rig.Transform.Position.X;
        bool isThere = false;
        Rig.Snap(Put(from + distance, 6), () => isThere = true);
        Play(seconds - 0.1f);
        Assert.False(isThere);
        Play(0.2f);
        Assert.True(isThere);
        float lap = Quillory.Game.WidthInMeters;
        Assert.Equal(from + (distance > lap / 2 ? distance - lap : distance), Rig.Transform.Position.X, 0.02f);
    }

    [Fact]
    public void Where_it_is_already_an_action_begins_at_once()
    {
        bool isThere = false;
        Rig.Snap(Put(Rig.Transform.Position.X, Rig.Transform.Position.Y), () => isThere = true);
        Assert.True(isThere);
        Assert.Equal(CameraState.Idle, Rig.State);
    }

    [Fact]
    public void An_action_that_calls_it_while_it_shakes_leaves_the_land_upright()
    {
        Rig.Shake(amount: 4, duration: 1);
        Play(0.2f);
        Assert.NotEqual(Quaternion.Identity, Rig.Camera!.Transform.LocalRotation);
        Rig.Snap(Put(Rig.Transform.Position.X + 1, 6), null);
        Play(1);
        Assert.Equal((Quaternion.Identity, Vector3.Zero), (Rig.Camera.Transform.LocalRotation, Rig.Camera.Transform.LocalPosition));
    }

    /// <summary>Near the middle the land stands still under the finger.</summary>
    [Fact]
    public void It_stays_while_the_flyer_is_carried_about_the_middle()
    {
        Play(1);
        Touch(OnScreen.X, OnScreen.Y);
        Tick();
        float x = Rig.Transform.Position.X;
        Touch(0.55f, 0.5f, FingerPhase.Moved);
        Play(1);
        Assert.Equal(x, Rig.Transform.Position.X, 0.01f);
        Touch(0.9f, 0.5f, FingerPhase.Moved);
        Play(1);
        Assert.True(Rig.Transform.Position.X > x + 1);
    }
}
