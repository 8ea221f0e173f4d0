using Quillory.Actions.Hints;
using Quillory.Actions.Sensors;
using Quillory.Actions.Sensors.Concrete;
using Quillory.Actions.Sensors.Conditions;
using Quillory.Actions.Traps;
using Quillory.Flows;
using Quillory.Triggers;

namespace Tests.FlyingGame;

/// <summary>What reacts to the flyer without catching it.</summary>
public sealed class SensorTests : ActionStage
{
    TSensor BuildSensor<TSensor>() where TSensor : SensorController, new() => Build<TSensor, FixedFlow, SensorLoader>(Entry, static places =>
    {
        places.Add<HitNextElementCondition>();
        places.Add<IdleWhenAllElementsNotTriggeredCondition>();
        AddPlace(places, "Element1", "10");
    });

    [Fact]
    public void It_reacts_once_for_each_visit()
    {
        SensorController sensor = BuildSensor<SensorController>();
        for (int round = 0; round < 2; round++)
        {
            FlyInto(Entry, "it reacts", () => sensor.State == SensorState.Hit);
            Play(2);
            Assert.Equal((SensorState.Done, true), (sensor.State, IsFree));
            FlyInto(new(29, 6, 0), "it is ready again", () => sensor.State == SensorState.Idle);
        }
    }

    /// <summary>A heap of leaves with a single picture, which never comes to an end by itself.</summary>
    [Fact]
    public void Leaves_whirl_up_with_a_rustle_once_they_have_settled()
    {
        SensorWithParticleSystemsController heap = Build<SensorWithParticleSystemsController, FixedFlow, SensorLoader>(Entry, static places =>
        {
            places.Add<RewindToFirstElementCondition>();
            places.Add<IdleWhenAllElementsNotTriggeredCondition>();
            ParticleSystem made = new SceneObject("leaves", places).Add<ParticleSystem>();
            made.PlaysOnWake = false;
            made.Loops = false;
            made.Duration = 1;
            made.Rate = 0;
            made.Bursts = [new(0, 5)];
            made.Life = 8;
            AddPlace(places, "Element1", "1");
        });
        ParticleSystem leaves = heap.FindBelow<ParticleSystem>()!;
        SoundSource rustle = heap.SceneObject.Add<SoundSource>();
        heap.m_SFX = [SoundClip.FromSamples("rustle", new float[4410])];
        heap.m_ParticleSystemSpeed = 2;
        foreach (bool haveSettled in (bool[])[true, false, true])
        {
            if (haveSettled)
                Until("no leaf is in the air", () => leaves.IsStopped, limit: 4);
            FlyInto(Entry, "it reacts", () => heap.State != SensorState.Idle);
            Assert.Equal((haveSettled, SensorState.Hit), (rustle.IsPlaying, heap.State));
            Tick();
            Assert.Equal((5, SensorState.Done), (leaves.Living.Length, heap.State));
            FlyInto(new(29, 6, 0), "it is ready again", () => heap.State == SensorState.Idle);
        }
    }

    /// <summary>It needs a moment, and can be out of sight before that is over.</summary>
    [Fact]
    public void A_squirrel_that_forgot_whom_it_saw_wakes_again()
    {
        SquirrelBehindTreeSensorController squirrel = BuildSensor<SquirrelBehindTreeSensorController>();
        FlyInto(Entry, "it has noticed the flyer", () => squirrel.IsDelaying);
        Show(squirrel, isSeen: false);
        Play(1);
        Assert.Equal((SensorState.Idle, false), (squirrel.State, squirrel.IsDelaying));
        Show(squirrel, isSeen: true);
        Until("it runs now", () => squirrel.State == SensorState.Hit);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_train_arrives_whoever_looks_and_goes_back_the_next_time(bool isSeen)
    {
        foreach ((string end, float x) in ((string, float)[])[("LeftStart", 33), ("RightStart", 40)])
            new SceneObject(end, Contents).Transform.Position = new(x, 6, 0);
        TrainController train = BuildSensor<TrainController>();
        FlyInto(Entry, "it leaves", () => train.CurrentState == TrainController.TrainState.Moving);
        Show(train, isSeen);
        Until("it has arrived", () => train.CurrentState == TrainController.TrainState.IdleRight, limit: 5);
        Assert.Equal(40, train.Transform.Position.X, 0.01f);
        Show(train, isSeen: true);
        FlyInto(new(40, 6, 0), "it leaves again", () => train.CurrentState == TrainController.TrainState.Moving);
        Until("it is back", () => train.CurrentState == TrainController.TrainState.IdleLeft, limit: 5);
    }

    /// <summary>Two shapes of one trigger, and an exit that nobody entered.</summary>
    [Fact]
    public void The_flyer_counts_once_for_all_shapes_of_a_trigger()
    {
        PlayerTrigger trigger = new SceneObject("trigger", Contents).Add<PlayerTrigger>();
        PlayerTriggerAdaptor first = new SceneObject("a", trigger.SceneObject).Add<PlayerTriggerAdaptor>(), second = new SceneObject("b", trigger.SceneObject).Add<PlayerTriggerAdaptor>();
        Visits visits = new SceneObject("listener").Add<Visits>();
        trigger.Delegate = visits;
        Collider body = Player.Collider!, other = new SceneObject("other").Add<BoxCollider>();
        trigger.OnAdaptorExit(first, body);
        trigger.OnAdaptorEnter(first, other);
        Assert.False(trigger.IsColliding);
        trigger.OnAdaptorEnter(first, body);
        trigger.OnAdaptorEnter(second, body);
        trigger.OnAdaptorExit(first, body);
        Assert.True(trigger.IsColliding);
        trigger.OnAdaptorExit(second, body);
        Assert.Equal("in out", string.Join(' ', visits.Told));
    }

    /// <summary>A hint that flickers would call the child again and again.</summary>
    [Fact]
    public void A_hint_stays_when_it_is_wanted_again_within_a_second()
    {
        SceneObject mark = new("hint", Contents) { IsActive = false };
        mark.Add<MeshFilter>().SharedMesh = Primitives.Create(Primitive.Quad);
        mark.Add<MeshRenderer>();
        HintShape hint = mark.Add<HintShape>();
        mark.IsActive = true;
        hint.Show();
        for (int i = 0; i < 10; i++)
        {
            hint.Hide();
            Play(0.15f);
        }
        Assert.Equal(HintState.Hide, hint.State);
        hint.Show();
        hint.Hide();
        Play(0.9f);
        hint.Show();
        Play(2);
        Assert.Equal((HintState.Show, true), (hint.State, hint.Find<MeshRenderer>()!.IsEnabled));
        hint.HideImmediately();
        Until("it has shrunk away", () => !hint.Find<MeshRenderer>()!.IsEnabled, limit: 1);
    }

    [Fact]
    public void Where_several_places_are_open_each_has_a_hint_that_the_flyer_sees_when_it_is_near()
    {
        TrapController trap = Build<TrapController, ConcurrentFlow, TrapLoader>(Entry, static places =>
        {
            SceneObject hints = new("hints", places.Parent);
            hints.Add<Hint>();
            for (int i = 0; i < 2; i++)
            {
                SceneObject mark = new($"{i}", hints);
                mark.Add<MeshFilter>().SharedMesh = Primitives.Create(Primitive.Quad);
                mark.Add<MeshRenderer>();
                mark.Add<HintShape>().Element = AddPlace(places, $"Element{i}", "10", offset: new(i * 3, 0, 0));
            }
        });
        foreach ((float x, string shown) in ((float, string)[])[(32, "0"), (35, "1"), (29, "")])
        {
            Player.Move(new(x, 6, 0));
            Play(3);
            Assert.Equal(shown, string.Concat(trap.FindAllBelow<HintShape>().Where(static hint => hint.Find<MeshRenderer>()!.IsEnabled).Select(static hint => hint.Name)));
        }
    }

    sealed class Visits : Component, IPlayerTriggerDelegate
    {
        public readonly List<string> Told = [];
        public void OnPlayerEnter(PlayerTrigger trigger, Collider collider) => Told.Add("in");
        public void OnPlayerStay(PlayerTrigger trigger, Collider collider) { }
        public void OnPlayerExit(PlayerTrigger trigger, Collider collider) => Told.Add("out");
    }
}
