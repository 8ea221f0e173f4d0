using DezoCore.Depth;
using DezoPlayset.Effects;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoTouch;

namespace Tests.Playset;

public sealed class EffectTests : Playground
{
    /// <summary>Ten at once, and no more for half a second.</summary>
    ParticleSystem MakeTemplate(string name, bool hasLayer = true)
    {
        SceneObject template = SceneObject.OffStage(name);
        if (hasLayer)
            template.Add<Layer>();
        ParticleSystem system = template.Add<ParticleSystem>();
        system.Rate = 0;
        system.Bursts = [new(0, 10)];
        system.Duration = 0.5f;
        system.Loops = false;
        system.Life = 0.3f;
        return system;
    }

    static ParallaxParticles AddParticles(SceneObject on, ParticleSystem template)
    {
        SceneObject source = new("source", on);
        source.Add<Layer>();
        ParallaxParticles particles = source.Add<ParallaxParticles>();
        particles.ParticleSystem = template;
        return particles;
    }

    Socket AddHook(float x)
    {
        SceneObject hook = Add(Scenery.SceneObject, "hook", new(x, 2, 0));
        hook.Add<Layer>();
        return hook.Add<Socket>();
    }

    static int CountOf(SceneObject below) => below.FindAllBelow<ParticleSystem>().Length;

    [Fact]
    public void Each_play_is_a_copy_that_slides_with_the_scenery_and_leaves_nothing_behind()
    {
        ParallaxParticles particles = AddParticles(Scenery.SceneObject, MakeTemplate("puff"));
        particles.Transform.Position = new(3, 1, 0);
        particles.Play();
        Tick();
        ParticleSystem first = particles.CurrentSystem!;
        Assert.Equal(10, first.Count);

        Vector3 before = Vector3.Transform(first.Living[0].Position, first.CustomSpace!.LocalToScene);
        first.Living[0].Velocity = default;
        Projector.ParallaxPosition = new(2, 0);
        Vector3 after = Vector3.Transform(first.Living[0].Position, first.CustomSpace.LocalToScene);
        Assert.Equal(-2, after.X - before.X, 0.001f);

        particles.Play();
        Tick();
        Assert.Equal((false, 10, 10), (first.IsEmitting, first.Count, particles.CurrentSystem!.Count));
        Until("nothing is left of them", () => CountOf(Scenery.SceneObject) == 0, limit: 2);
        Assert.Null(particles.CurrentSystem);

        // Put away in the middle of it, as pieces are.
        particles.Play();
        Tick();
        particles.SceneObject.IsActive = false;
        Tick();
        Assert.Null(particles.FindBelow<ParticleSystem>(includeInactive: true));
    }

    [Fact]
    public void Sparks_that_stay_in_the_scene_slide_with_the_scenery_as_well()
    {
        ParticleSystem template = MakeTemplate("torch"), sparks = Add(template.SceneObject, "sparks").Add<ParticleSystem>();
        sparks.Rate = 0;
        sparks.Bursts = [new(0, 1)];
        sparks.StartSpeed = 0;
        ParallaxParticles particles = AddParticles(Scenery.SceneObject, template);
        particles.FixSubEmitterParallax = true;
        List<ParticleSystem> flying = [];
        foreach (float view in (float[])[2, -1])
        {
            particles.Play();
            Tick();
            flying.Add(particles.CurrentSystem!.Transform.Children[0].Find<ParticleSystem>()!);
            float[] before = [.. flying.Select(static system => system.Living[0].Position.X)];
            float way = Projector.ParallaxPosition.X - view;
            Projector.ParallaxPosition = new(view, 0);
            Assert.Equal(before.Select(x => x + way), flying.Select(static system => system.Living[0].Position.X), static (a, b) => Math.Abs(a - b) < 0.001f);
        }
    }

    [Fact]
    public void A_piece_takes_its_effect_along_and_no_burst_comes_twice()
    {
        Socket hook = AddHook(0);
        Piece toy = AddToy("toy", new(0, 2), hook);
        ParallaxParticles particles = AddParticles(toy.SceneObject, MakeTemplate("puff"));
        (particles.IsEnabled, particles.Socketable) = (false, toy.Socketable);
        particles.IsEnabled = true;
        particles.Play();
        Tick(3);
        ParticleSystem left = particles.CurrentSystem!;
        Floor.Attach(toy);
        Tick();
        ParticleSystem taken = particles.CurrentSystem!;
        Assert.NotEqual(left, taken);
        Assert.Equal((hook.Transform, particles.Transform), (left.Transform.Parent, taken.Transform.Parent));
        Assert.Equal((false, 10, true, 0), (left.IsEmitting, left.Count, taken.IsEmitting, taken.Count));

        Until("it has ended", () => particles.CurrentSystem is not { IsEmitting: true });
        hook.Attach(toy);
        Assert.False(particles.CurrentSystem is { IsEmitting: true });
    }

    /// <summary>Whoever begins it comes on stage before it, every time.</summary>
    [Fact]
    public void An_effect_begins_whenever_its_lamp_is_lit()
    {
        SceneObject lamp = SceneObject.OffStage("lamp");
        ParticlesOnEnable trigger = lamp.Add<ParticlesOnEnable>();
        ParallaxParticles particles = trigger.ParallaxParticles = AddParticles(lamp, MakeTemplate("glow"));
        trigger.TriggerOnEnable = ParticleTrigger.TriggerType.Play;
        lamp.Transform.SetParent(Scenery.Transform);
        Tick();
        Assert.Equal(10, particles.CurrentSystem?.Count);
        lamp.IsActive = false;
        Tick();
        Assert.Null(particles.CurrentSystem);
        particles.Play();
        Assert.Null(particles.CurrentSystem);
        lamp.IsActive = true;
        Tick();
        Assert.Equal(10, particles.CurrentSystem?.Count);
    }

    [Fact]
    public void What_has_no_depth_is_told_and_not_played()
    {
        SceneObject bare = Add(Root, "bare");
        ParallaxParticles particles = bare.Add<ParallaxParticles>();
        particles.Play();
        particles.ParticleSystem = MakeTemplate("flat", hasLayer: false);
        particles.Play();
        particles.ParticleSystem = MakeTemplate("puff");
        particles.Play();
        Assert.Equal(["Trying to instantiate a null Parallax Particle system on bare.", "Particle object must have a layer!", "Particles' parent must have a layer!"], TakeLog());
        Assert.Null(particles.CurrentSystem);
    }

    [Fact]
    public void Whatever_is_taken_out_of_the_sockets_plays_and_the_last_to_be_let_go_ends_it()
    {
        Socket left = AddHook(-2), right = AddHook(2);
        Piece held = AddToy("held", new(-2, 2), left), other = AddToy("other", new(2, 2));
        ParticlesOnGrab trigger = Add(Root, "trigger").Add<ParticlesOnGrab>();
        trigger.IsEnabled = false;
        trigger.GrabbableSockets = [left, right];
        trigger.TriggerOnGrab = ParticleTrigger.TriggerType.Play;
        trigger.TriggerOnRelease = ParticleTrigger.TriggerType.Stop;
        ParallaxParticles particles = trigger.ParallaxParticles = AddParticles(Scenery.SceneObject, MakeTemplate("puff"));
        trigger.IsEnabled = true;
        right.Attach(other);

        held.Grabbable!.Grab(Camera, new Touch());
        other.Grabbable!.Grab(Camera, new Touch());
        Assert.Equal(2, trigger.GrabCount);
        held.Grabbable.Release(held.Grabbable.Touch);
        Assert.True(particles.CurrentSystem!.IsEmitting);
        other.Grabbable.Release(other.Grabbable.Touch);
        Assert.Equal((false, 0), (particles.CurrentSystem.IsEmitting, trigger.GrabCount));

        // Taken away while it is held, it counts as let go; from then on it is nobody's business here.
        held.Grabbable.Grab(Camera, new Touch());
        Air.Attach(held);
        Assert.Equal((false, 0), (particles.CurrentSystem!.IsEmitting, trigger.GrabCount));
        other.Grabbable.Grab(Camera, new Touch());
        held.Grabbable.Release(held.Grabbable.Touch);
        Assert.Equal((true, 1), (particles.CurrentSystem.IsEmitting, trigger.GrabCount));
    }

    [Fact]
    public void A_gift_belongs_to_the_piece()
    {
        Socket hook = AddHook(0);
        ParticleGiver giver = hook.SceneObject.Add<ParticleGiver>();
        giver.OnAttach = ParticleGiver.TriggerType.Give;
        Piece toy = AddToy("toy", new(0, 2));
        hook.Attach(toy);
        Assert.Equal(["ParticleGiver has null ParallaxParticles: hook"], TakeLog());

        ParallaxParticles gift = giver.ParallaxParticles = Add(Root, "gift").Add<ParallaxParticles>();
        gift.ParticleSystem = MakeTemplate("stars");
        Air.Attach(toy);
        hook.Attach(toy);
        Tick();
        ParallaxParticles first = toy.FindBelow<ParallaxParticles>()!;
        Assert.Equal(10, first.CurrentSystem!.Count);
        Air.Attach(toy);
        hook.Attach(toy);
        Tick();
        Assert.Equal([first], toy.FindAllBelow<ParallaxParticles>());

        gift.ParticleSystem = MakeTemplate("dust");
        giver.GiveSocketableParticles(toy);
        Tick();
        // What still lives of the stars may shine on beside the dust; then only the dust is left.
        Assert.Equal(10, first.CurrentSystem!.Count);
        Assert.Equal("dust", ParticleGiver.GivenParticles.First(given => given.Key == toy.Socketable).Value.ParticleSystem!.Name);
        Until("the stars have gone out", () => !first.Exists(), limit: 1);
        Assert.Equal("dust", Assert.Single(toy.FindAllBelow<ParallaxParticles>()).ParticleSystem!.Name);
    }
}
