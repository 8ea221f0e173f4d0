/*
 * Checks rain, fire and springy scaling in the running playground. AddRain and AddFire build their
 * objects off stage, wire the components together and only then attach them to the scene. The rain
 * tests follow drops from the emitter through the layer to the ground or a shelter and back into
 * the pool; a fire carries a shelter too, which is how rain reaches it. The remaining tests cover
 * a scale that springs back to its target and a piece whose visible size glides when its socket
 * changes. Most waiting is done in clock steps, 50 to the second.
 */
using DezoAudio;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Effects.Fire;
using DezoPlayset.Effects.Rain;
using DezoPlayset.Effects.Scaling;
using DezoPlayset.Pieces;
using DezoPlayset.Scene;
using DezoPlayset.Sockets;

namespace Tests.Playset;

/// <summary>Rain, fire, and things that change their size.</summary>
public sealed class WeatherTests : Playground
{
    PlaysetSceneController Controller => Root.Find<PlaysetSceneController>()!;

    /// <summary>One emitter five units above the ground of the playset, whose drops burst into three.</summary>
    (RainDriver, RainLayer, RaindropPool) AddRain(float interval, float phase = 0)
    {
        SceneObject rain = SceneObject.OffStage("rain");
        rain.Transform.LocalPosition = new(0, Ground, 0);
        rain.Add<Moveable>();
        RainLayer layer = rain.Add<RainLayer>();
        layer.m_Gravity = 0.01f;
        layer.SplashImpact = 0.3f;
        layer.SplashDensity = 3;
        layer.SplashSpread = 40;
        layer.SplashDecay = 0.1f;
        SceneObject waiting = Add(rain, "pool"), drop = Add(waiting, "drop");
        // The pool object stays inactive, so the drop inside serves as the pattern to copy and
        // does not fall itself.
        waiting.IsActive = false;
        drop.Add<Moveable>();
        drop.Add<Stretchable>();
        drop.Add<StretchSpring>();
        drop.Add<Raindrop>().ScaleTransform = Add(drop, "size").Transform;
        RaindropEmitter emitter = Add(rain, "cloud", new(2, 5, 0)).Add<RaindropEmitter>();
        RaindropPool pool = waiting.Add<RaindropPool>();
        emitter.Source = pool;
        emitter.Destination = layer;
        emitter.Interval = interval;
        emitter.InitialPhase = phase;
        RainDriver driver = rain.Add<RainDriver>();
        // Parenting comes last so that emitter, pool and layer know each other before the rain
        // joins the scenery.
        rain.Transform.SetParent(Scenery.Transform);
        return (driver, layer, pool);
    }

    [Fact]
    public void Drops_come_at_their_interval_burst_on_the_ground_and_all_return()
    {
        (RainDriver driver, RainLayer layer, RaindropPool pool) = AddRain(0.5f, 0.9f);
        List<Vector2> impacts = [];
        layer.OnImpact += impacts.Add;
        Tick(2);
        Assert.Equal(0, layer.Count);
        Tick();
        Assert.Equal(1, layer.Count);
        Tick(24);
        Assert.Equal(1, layer.Count);
        Tick();
        Assert.Equal(2, layer.Count);

        Until("a drop has burst", () => impacts.Count > 0);
        // The cloud hangs at x = 2, five units above the ground, and the drop falls straight down.
        Assert.Equal(0, Vector2.Distance(new(2, Ground), impacts[0]), 0.001f);
        Tick(300);
        // Strength 0 stops new drops; those in the air must still finish their fall before the
        // pool can be counted.
        driver.Strength = 0;
        Until("the air is dry", () => layer.Count == 0);
        // The one that is copied never leaves.
        Assert.Equal(pool.Count + 1, pool.Transform.Children.Count);
        // Some twelve drops fall in 300 steps, each with three splashes. A pool of at most 12
        // afterwards shows that returned drops were used again.
        Assert.InRange(pool.Count, 4, 12);
    }

    [Fact]
    public void Rain_stands_still_in_a_pause_and_costs_no_memory()
    {
        (_, RainLayer layer, RaindropPool pool) = AddRain(0.04f);
        // The long run fills the pool with returned drops, so that the later memory check measures
        // steady rain and not the making of new copies.
        Tick(400);
        // The layer has other children as well, so a real drop has to be picked out.
        Transform drop = layer.Transform.Children.First(static child => child.SceneObject.Find<Raindrop>() is not null);
        Controller.IsPaused = true;
        (int count, Vector3 place) = (layer.Count, drop.Position);
        Tick(60);
        Assert.Equal((count, place), (layer.Count, drop.Position));
        Controller.IsPaused = false;
        Tick();
        Assert.NotEqual(place, drop.Position);
        AssertCostsNoMemory(() => Tick(60));
        Assert.True(pool.Count > 20);
    }

    [Fact]
    public void Who_stands_under_an_umbrella_stays_dry()
    {
        (_, RainLayer layer, _) = AddRain(0.2f);
        // The layer must be told to meet shelters, or the shelter at the bear would count no hits.
        layer.MeetsShelters = true;
        int bear = 0, umbrella = 0;
        RainShelter AddShelter(string name, float y)
        {
            RainShelter shelter = Add(Root, name, new(2, y, 0)).Add<RainShelter>();
            shelter.Extents = new(1, 0.5f);
            return shelter;
        }
        AddShelter("bear", -2).OnHit += _ => bear++;
        Tick(200);
        // A drop every 10 steps makes about 20 in 200 steps, less those still falling; the wide
        // range leaves room for that.
        Assert.InRange(bear, 5, 30);
        // The umbrella is placed above the bear at the same x, so it meets the drops first.
        AddShelter("umbrella", 0).OnHit += _ => umbrella++;
        // What is below it already falls on.
        Tick(60);
        bear = 0;
        Tick(200);
        Assert.Equal(0, bear);
        Assert.InRange(umbrella, 5, 30);
    }

    (Fire, SoundSource Crackle) AddFire(float x)
    {
        Root.Add<AudioManager>();
        SceneObject place = SceneObject.OffStage("campfire");
        place.Transform.LocalPosition = new(x, Ground, 0);
        SceneObject sound = Add(place, "sound"), flames = Add(place, "flames");
        SoundSource source = sound.Add<SoundSource>();
        (source.Clip, source.Volume) = (SoundClip.FromSamples("crackle", new float[44100]), 0.5f);
        flames.Add<Moveable>();
        Fire fire = flames.Add<Fire>();
        fire.IgniteAudio = sound;
        fire.Stiffness = 0.2f;
        fire.Damping = 0.05f;
        fire.LoopAudio = Add(place, "loop").Add<MusicOnEnable>();
        fire.LoopAudio.Volume = 0.4f;
        // The fire starts at size zero, unlit, before it enters the scene.
        fire.SetScale(0);
        place.Add<RainShelter>().Extents = new(0.5f, 0.5f);
        FireDriver driver = place.Add<FireDriver>();
        driver.Wetness = 0.2f;
        place.Transform.SetParent(Root.Transform);
        return (fire, source);
    }

    [Fact]
    public void A_fire_is_lit_hit_and_put_out_as_often_as_one_likes()
    {
        (Fire fire, SoundSource crackle) = AddFire(7);
        Transform light = fire.FindAbove<FireDriver>()!.Light = Add(Root, "light").Transform;
        // Three rounds on the same fire show that putting it out restores the starting state,
        // including the loop's volume and the crackle's.
        for (int round = 0; round < 3; round++)
        {
            Assert.Equal((false, 0, 0.4f), (fire.Ignited, fire.LoopAudio!.Loudness, fire.LoopAudio.Volume));
            fire.IgniteFire();
            // Seven units away, and never softer than the last time.
            Assert.Equal(0.1f, crackle.Volume, 0.0001f);
            Assert.Equal((1, 0.4f), (fire.LoopAudio.Loudness, fire.LoopAudio.Volume));
            Tick(200);
            Assert.Equal((1, 1), (fire.Scale, light.LocalScale.X), static (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.02f);
            fire.OnCollision(0.3f);
            fire.OnCollision(0.3f);
            // Each hit takes its strength from the resting scale: 1 - 0.3 - 0.3 = 0.4. The next
            // hit of 0.5 stops at 0 instead of going to -0.1.
            Assert.Equal(0.4f, fire.RestingScale, 0.0001f);
            fire.OnCollision(0.5f);
            // Reaching zero doesn't put the fire out by this call alone; it still counts as lit
            // until ExtinguishFire.
            Assert.Equal((true, 0), (fire.Ignited, fire.RestingScale));
            fire.ExtinguishFire();
            float smallest = 1;
            for (int i = 0; i < 200; i++)
            {
                Tick();
                smallest = Math.Min(smallest, light.LocalScale.X);
            }
            // An exact zero means the light went out completely and its scale never swung below
            // zero on the way.
            Assert.Equal(0, smallest);
        }
    }

    [Fact]
    public void Rain_puts_a_fire_out_but_not_in_a_pause()
    {
        (Fire fire, _) = AddFire(2);
        AddRain(0.2f).Item2.MeetsShelters = true;
        fire.IgniteFire();
        Controller.IsPaused = true;
        Tick(300);
        // Lit during a pause, the fire counts as ignited but neither grows nor gets wet.
        Assert.Equal((true, 0), (fire.Ignited, fire.Scale));
        Controller.IsPaused = false;
        Tick(20);
        Assert.True(fire.Scale > 0.5f);
        Until("it is out", () => !fire.Ignited);
    }

    [Fact]
    public void A_size_pops_and_comes_back_to_its_target()
    {
        SceneObject thing = SceneObject.OffStage("thing");
        thing.Transform.LocalScale = new(2, 2, 1);
        ScaleController size = thing.Add<ScaleController>();
        (size.Response, size.Damping) = (0.1f, 0.2f);
        thing.Transform.SetParent(Root.Transform);
        // The target is taken from the scale the object had when it entered the scene, which is
        // why that was set before parenting.
        Assert.Equal(new(2), size.Target);
        int reached = 0;
        size.OnTargetScaleReached += (_, _) => reached++;
        size.AddImpulse(new(0.5f));
        (float least, float most) = (2, 2);
        for (int i = 0; i < 400 && reached == 0; i++)
        {
            size.UpdateController();
            // Nobody sees it for a moment; that isn't its size.
            thing.IsActive = i != 5;
            thing.IsActive = true;
            (least, most) = (Math.Min(least, size.Current.X), Math.Max(most, size.Current.X));
        }
        // The scale must swing both above and below its target, report its arrival once and rest
        // there exactly, not merely close by.
        Assert.True(least < 1.99f && most > 2.5f && reached == 1 && size.Current == size.Target, $"{least} {most} {reached} {size.Current}");
    }

    [Fact]
    public void A_piece_is_seen_to_shrink_when_it_goes_into_a_small_place()
    {
        Piece toy = MakeToy("toy");
        ScaleController look = Add(toy.SceneObject, "look").Add<ScaleController>();
        (look.Response, look.Damping) = (0.1f, 0.4f);
        toy.SceneObject.Add<SizeGlide>().Look = look;
        Stagehand.Scene.Active.Add(toy.SceneObject);
        Floor.Attach(toy);
        Tick(10);
        Socket room = Add(Root, "room").Add<Socket>();
        room.Scale = 0.25f;
        // The first move shrinks the piece from 1 to a quarter, the second brings it back, so both
        // directions are covered.
        foreach ((Socket home, float size) in (ReadOnlySpan<(Socket, float)>)[(room, 0.25f), (Floor, 1)])
        {
            float before = look.Transform.Scale.X;
            home.Attach(toy);
            // Changing sockets must not show at once: the visible size is the same right after
            // attaching and changes only over the following steps.
            Assert.Equal(before, look.Transform.Scale.X, 0.001f);
            Tick(4);
            // After four steps the size lies strictly between 0.25 and 1, whichever way it is
            // going.
            Assert.InRange(look.Transform.Scale.X, 0.3f, 0.95f);
            Tick(200);
            Assert.Equal(size, look.Transform.Scale.X, 0.0001f);
        }
    }
}
