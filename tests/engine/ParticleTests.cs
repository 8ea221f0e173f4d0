/*
 * Checks a particle system from both ends: by its counts and state flags, and by the vertices that
 * its renderer hands to a graphics card that keeps them. Make builds a quiet system, each test
 * turns on only what it needs, and Tick moves time on by a sixtieth of a second. Expected counts
 * follow from rate, life and the number of ticks since Play, so an added tick can change them.
 */
namespace Tests.Engine;

public sealed class ParticleTests() : TestSession(new KeepingCard())
{
    KeepingCard Card => (KeepingCard)Session.Settings.Graphics!;

    /// <summary>
    /// With rate and speed at 0, particles come from bursts alone and stay where they appear.
    /// Emitting lasts 30 ticks and a particle 60, which the tick counts in the tests rely on.
    /// </summary>
    ParticleSystem Make(string name = "system", SceneObject? parent = null)
    {
        SceneObject made = new(name, parent);
        made.Add<ParticleRenderer>().SharedMaterial = new Material(Shaders.VertexColor);
        ParticleSystem system = made.Add<ParticleSystem>();
        system.Stop();
        system.Rate = 0;
        system.StartSpeed = 0;
        system.Life = 1;
        system.Loops = false;
        system.Duration = 0.5f;
        Tick();
        return system;
    }

    [Fact]
    public void A_puff_appears_at_once_lives_and_ends()
    {
        ParticleSystem puff = Make(), below = Make("below", puff.SceneObject);
        foreach (ParticleSystem system in (ParticleSystem[])[puff, below])
            system.Bursts = [new(0, 5), new(0.25f, 3)];
        List<string> told = [];
        puff.Stopped += () => told.Add("puff");
        below.Stopped += () => told.Add("below");

        puff.Play();
        Tick();
        Assert.Equal((5, 5, true, true), (puff.Count, below.Count, puff.IsEmitting, puff.IsPlaying));
        // Now 21 ticks have run, so the burst at 0.25 seconds (tick 15) has added its 3 to the
        // first 5.
        Tick(20);
        Assert.Equal(8, puff.Count);
        puff.Pause();
        // Time stands still in a pause: 100 ticks would otherwise outlast every particle. The
        // child is checked too, as Pause on the parent must reach it.
        Tick(100);
        Assert.Equal((8, false, false), (below.Count, puff.IsPlaying, puff.IsStopped));
        puff.Play();
        Tick(20);
        Assert.Equal((8, false, true), (puff.Count, puff.IsEmitting, puff.IsPlaying));
        // After 63 played ticks the first 5 are over their second of life, while the 3 from tick
        // 15 live on to about tick 75.
        Tick(22);
        Assert.Equal(3, puff.Count);
        Assert.Empty(told);

        // Again before the last are gone.
        puff.Play();
        Tick();
        Assert.Equal(8, puff.Count);
        puff.Stop();
        // Stop ends the emitting but lets the living finish. The 3 old ones die, the 5 new ones
        // remain, and Stopped is told only when they are gone too.
        Tick(30);
        Assert.Equal((5, false), (puff.Count, puff.IsStopped));
        Tick(40);
        Assert.True(puff.IsStopped && !puff.IsPlaying);
        Assert.Equal(["puff", "below"], told);

        puff.Play();
        Tick();
        puff.Clear();
        Assert.Equal((0, true), (below.Count, puff.IsEmitting));
        puff.SceneObject.IsActive = false;
        Tick();
        Assert.True(puff.IsStopped);
        Assert.Equal(2, told.Count);
    }

    [Fact]
    public void A_stream_comes_evenly_and_can_have_begun_before()
    {
        ParticleSystem stream = Make();
        stream.Rate = 90;
        stream.Duration = 1;
        stream.Life = 10;
        stream.StartSpeed = 60;
        stream.Play();
        // At 90 a second for one second, 90 come in all; the last 10 ticks add none, and a life of
        // 10 seconds loses none.
        Tick(70);
        Assert.InRange(stream.Count, 89, 90);
        Assert.False(stream.IsEmitting);
        // Those of one frame don't fly in a row.
        Assert.True(stream.Living.ToArray().Select(static particle => particle.Position.Y).Distinct().Count() > 85);

        stream.Clear();
        stream.Loops = true;
        stream.MaxCount = 150;
        stream.BeginsFull = true;
        stream.Life = 1;
        Tick();
        stream.Play();
        // No tick lies between Play and this count, so the system must begin with about a whole
        // life's worth: 90 a second for 1 second.
        Assert.InRange(stream.Count, 75, 100);
        Tick(200);
        Assert.InRange(stream.Count, 75, 100);
        // A life of 5 seconds would allow 450 at once, so MaxCount is what holds the number at
        // 150.
        stream.Life = 5;
        Tick(200);
        Assert.Equal(150, stream.Count);

        (stream.Loops, stream.Duration) = (false, 0);
        stream.Stop();
        stream.Clear();
        stream.Play();
        Tick();
        Assert.True(stream.IsStopped);
    }

    [Theory]
    [InlineData(ParticleSpace.Local, 3, 7)]
    [InlineData(ParticleSpace.Scene, 1, 1)]
    [InlineData(ParticleSpace.Custom, 1, 5)]
    public void Particles_go_with_the_space_they_live_in(ParticleSpace space, float afterObject, float afterRoom)
    {
        SceneObject room = new("room");
        room.Transform.LocalScale = new(2, 2, 1);
        ParticleSystem system = Make("system", room);
        system.Transform.Position = new(1, 0, -0.5f);
        system.Space = space;
        system.CustomSpace = room.Transform;
        system.Bursts = [new(0, 1)];
        system.Play();
        Tick();
        ParticleRenderer renderer = system.Find<ParticleRenderer>()!;
        Assert.Equal(new Vector3(1, 0, -0.5f), renderer.Bounds.Center);
        Assert.Equal(2, Drawn().Size.X, 0.001f);
        system.Transform.Position = new(3, 0, -0.5f);
        // There is no tick after the move, so the bounds must follow from the transforms as they
        // now stand. Custom particles live in the room: its step of 4 takes them from 1 to 5.
        Assert.Equal(afterObject, renderer.Bounds.Center.X, 0.001f);
        room.Transform.Position = new(4, 0, 0);
        Assert.Equal(afterRoom, renderer.Bounds.Center.X, 0.001f);

        system.Living[0].Position.Y += 1;
        Assert.Equal(space == ParticleSpace.Scene ? 1 : 2, renderer.Bounds.Center.Y, 0.001f);
    }

    [Fact]
    public void Size_colour_and_speed_change_over_a_life()
    {
        ParticleSystem system = Make();
        system.Bursts = [new(0, 2)];
        system.Life = 2;
        system.StartSpeed = 1;
        system.Colors = new(new Color(1, 0, 0), new Color(1, 0, 0));
        system.SizeOverLife = Curve.Linear(0, 0, 1, 4);
        system.SpeedOverLife = new(new CurveKey(0, 1, 0, float.PositiveInfinity), new CurveKey(0.5f, 0));
        system.ColorOverLife = new(Color.White, Color.White.WithAlpha(0));
        Mesh shape = new();
        shape.SetVertices([new(-1, -1, 0), new(1, -1, 0), new(0, 1, 0)]);
        shape.SetIndices([0, 1, 2]);
        ParticleRenderer renderer = system.Find<ParticleRenderer>()!;
        renderer.Shapes = [shape];
        system.Play();
        // 90 ticks are 1.5 of 2 seconds, or 0.75 of a life: size 4 * 0.75 = 3 and opacity 0.25,
        // which is 64 of 255. Speed 1 holds for the first second only, so the height is 1.
        Tick(90);
        Assert.Equal(3, Drawn().Extents.X, 0.01f);
        Assert.Equal(6, Card.Vertices.Length);
        Assert.Equal([0, 1, 2, 3, 4, 5], Card.Indices.ToArray());
        Assert.True(renderer.Bounds.Extents.X >= 3);
        Assert.Equal(1, renderer.Bounds.Center.Y, 0.02f);
        Assert.Equal(new Color32(255, 0, 0, 64), Card.Vertices[0].Color);
    }

    [Fact]
    public void A_shower_allocates_nothing()
    {
        AddCamera();
        ParticleSystem shower = Make();
        shower.Rate = 300;
        shower.Loops = true;
        shower.BeginsFull = true;
        shower.Tumbles = true;
        shower.Spin = 50;
        shower.Play();
        // The stream settles first, so what is set up only once isn't counted in the measured
        // ticks.
        Tick(200);
        AssertCostsNoMemory(() => Tick(50));
        // However they tumble, nothing of them comes out of the picture.
        Assert.InRange(Card.Vertices.Length, 1000, 1300);
        Assert.Equal([0f], Card.Vertices.ToArray().Select(static vertex => vertex.Position.Z).Distinct());
    }

    static Camera AddCamera()
    {
        Camera camera = new SceneObject("camera").Add<Camera>();
        camera.Transform.Position = new(0, 0, -10);
        return camera;
    }

    /// <summary>The box round all that the card gets at this moment.</summary>
    Bounds Drawn()
    {
        AddCamera().Render();
        return Bounds.Around([.. Card.Vertices.ToArray().Select(static vertex => vertex.Position)]);
    }
}
