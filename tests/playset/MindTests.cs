using DezoAudio;
using DezoPlayset.Core;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;

namespace Tests.Playset;

/// <summary>What characters do when something happens to them.</summary>
public sealed class MindTests : TestSession
{
    const string Idle = "idle", Look = "look", Eat = "eat", Face = "face", Sleep = "sleep", None = "none";

    readonly SceneObject m_Mind;
    readonly RigBehaviourDriver m_Driver;
    readonly RigBehaviourSwitcher m_Switcher;

    public MindTests()
    {
        // Not before there is a session.
        m_Mind = new("mind");
        m_Driver = m_Mind.Add<RigBehaviourDriver>();
        m_Switcher = m_Mind.Add<RigBehaviourSwitcher>();
        new SceneObject("looks", m_Mind).Add<CompoundLookBehaviour>();
    }

    /// <summary>Writes down what it is told.</summary>
    sealed class Deed : Component, IRigBehaviour
    {
        public List<string> Told { get; set; } = [];

        public void Activate() => Told.Add($"{Name} begins");
        public void Deactivate() => Told.Add($"{Name} ends");
        public void UpdateBehaviour() => Told.Add(Name);
    }

    Deed Add(string name) => new SceneObject(name, m_Mind).Add<Deed>();

    [Theory]
    [InlineData(Look, Look, Look, Look, Look, Look)]
    [InlineData("defocus", Idle, Idle, Idle, Idle, Idle)]
    [InlineData("timeout", Idle, Idle, Idle, Idle, Idle)]
    [InlineData(Eat, Eat, Eat, Eat, Eat, Eat)]
    [InlineData(Face, Face, Look, Eat, Face, Face)]
    [InlineData(Sleep, Sleep, Sleep, Sleep, Sleep, Sleep)]
    [InlineData("wake", Idle, Look, Eat, Face, Idle)]
    [InlineData("body", Idle, Look, Eat, Face, Sleep)]
    public void What_happens_decides_what_is_done_next(string message, params string[] next)
    {
        string[] states = [Idle, Look, Eat, Face, Sleep];
        Deed[] deeds = [.. states.Select(Add)];
        m_Switcher.IdleState = deeds[0];
        m_Switcher.LookState = deeds[1];
        m_Switcher.EatReactionState = deeds[2];
        m_Switcher.FaceReactionState = deeds[3];
        m_Switcher.SleepState = deeds[4];
        Assert.Equal(next, states.Select((state, i) =>
        {
            m_Driver.Behaviour = deeds[i];
            int told = deeds[i].Told.Count;
            RigBehaviourMessage sent = MessageOf(message);
            m_Driver.DispatchMessage(sent);
            // What is done already isn't begun anew.
            Assert.True(m_Driver.Behaviour != deeds[i] as IRigBehaviour || deeds[i].Told.Count == told);
            if (sent is TriggerFaceReactionMessage reaction)
                Assert.Equal(state is Idle or Sleep, reaction.Success);
            return (m_Driver.Behaviour as Deed)!.Name;
        }));
        foreach (Deed deed in deeds)
            Assert.Equal(deed.Told.Count(static told => told.EndsWith("begins")), deed.Told.Count(static told => told.EndsWith("ends")) + (m_Driver.Behaviour == deed ? 1 : 0));
    }

    static RigBehaviourMessage MessageOf(string name) => name switch
    {
        Look => new LookTargetFocusMessage(null),
        "defocus" => new LookTargetDefocusMessage(),
        "timeout" => new TimeoutMessage(),
        Eat => new TriggerEatReactionMessage(null),
        Face => new TriggerFaceReactionMessage(),
        "body" => new TriggerBodyReactionMessage(),
        _ => new TriggerSleepMessage(name == Sleep),
    };

    [Theory]
    [InlineData(Look, None)]
    [InlineData(Eat, Idle)]
    [InlineData(Face, Sleep)]
    [InlineData(Sleep, Sleep)]
    public void Who_knows_less_still_does_something_sensible(string message, string next)
    {
        m_Switcher.IdleState = Add(Idle);
        m_Driver.Behaviour = Add(Sleep);
        m_Driver.DispatchMessage(MessageOf(message));
        Assert.Equal(next, (m_Driver.Behaviour as Deed)?.Name ?? None);
    }

    /// <summary>A face with one eye, on a piece of its own.</summary>
    static Face AddFace(SceneObject below, Mesh eye)
    {
        SceneObject head = new("face", below), shape = new("eye", head), pupil = new("pupil", head);
        Eye moved = head.Add<Eye>();
        foreach ((SceneObject part, FacePartKey key) in (ReadOnlySpan<(SceneObject, FacePartKey)>)[(shape, FacePartKey.Eye), (pupil, FacePartKey.Pupil)])
        {
            part.Add<MeshFilter>().SharedMesh = eye;
            part.Add<FacePart>().Key = key;
        }
        moved.Shape = shape.Find<FacePart>();
        moved.Pupil = pupil.Find<FacePart>();
        moved.PupilResponse = 0.5f;
        return head.Add<Face>();
    }

    static FaceExpression Expression(string name, Vector2 eye, float pupil) => new() { Name = name, Meshes = [Box(eye), Box(new(pupil)), null] };

    static Mesh Box(Vector2 size)
    {
        Mesh box = new();
        box.SetVertices([(-size / 2).AsVector3(), (size / 2).AsVector3()]);
        return box;
    }

    [Fact]
    public void A_face_goes_from_one_expression_to_the_next_by_way_of_another()
    {
        FaceExpression calm = Expression("calm", new(2, 1), 0.4f), glad = Expression("glad", new(2, 2), 0.4f), blink = Expression("blink", new(2, 0), 0);
        Face face = AddFace(m_Mind, Box(default));
        (face.Transition, face.TransitionDuration) = (blink, 0.4f);
        FaceBehaviour behaviour = m_Mind.Add<FaceBehaviour>();
        (behaviour.Face, behaviour.Expressions) = (face, [calm, glad]);
        m_Driver.SceneObject.Add<RigDriver>();
        List<string> shown = [];
        for (int round = 0; round < 3; round++)
        {
            behaviour.Activate();
            for (int frame = 0; frame < 60; frame++)
            {
                Tick();
                behaviour.UpdateBehaviour();
                if (face.Expression is { } now && shown.LastOrDefault() != now.Name)
                    shown.Add(now.Name);
            }
            Assert.InRange(face.TimeSinceExpressionChange, 0.5f, 0.65f);
            behaviour.Deactivate();
        }
        Assert.Equal(["blink", "calm", "blink", "glad", "blink", "calm"], shown);
        face.ApplyExpression(null, skipAudio: true);
        Assert.Single(TakeLog());
        Assert.Same(calm, face.Expression);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_blinks_sees_again(bool isInterrupted)
    {
        FaceExpression calm = Expression("calm", new(2, 1), 0.4f);
        Face face = AddFace(m_Mind, Box(default));
        face.ApplyExpression(calm, skipAudio: true);
        Blink blink = m_Mind.Add<Blink>();
        (blink.Face, blink.Lids) = (face, [Box(new(2, 0.5f)), Box(new(2, 0))]);
        Eye eye = face.Eyes[0];
        void StepWhile(bool isOpen, int most)
        {
            for (int i = 0; i < most && eye.Pupil!.Mesh is not null == isOpen; i++, Tick())
                blink.UpdateBehaviour();
        }

        blink.Activate();
        StepWhile(isOpen: true, 300);
        Assert.Null(eye.Pupil!.Mesh);
        if (isInterrupted)
            blink.Deactivate();
        else
            StepWhile(isOpen: false, 10);
        Assert.Equal([calm.GetMesh(FacePartKey.Eye), calm.GetMesh(FacePartKey.Pupil)], [eye.Shape!.Mesh, eye.Pupil.Mesh]);
    }

    [Fact]
    public void Eyes_follow_what_is_held_and_not_those_of_somebody_on_the_head()
    {
        SceneObject rider = new("rider", m_Mind);
        rider.Add<DezoPlayset.Pieces.Piece>();
        Face ridersFace = AddFace(rider, Box(new(9, 9))), face = AddFace(m_Mind, Box(default));
        Assert.Single(face.Eyes);
        Face whole = m_Mind.Add<Face>();
        Assert.Single(whole.Eyes);
        Assert.NotSame(ridersFace.Eyes[0], whole.Eyes[0]);

        whole.ApplyExpression(Expression("calm", new(2, 1), 0.4f), skipAudio: true);
        // Small characters don't look farther than their eyes reach, nor with closed ones.
        m_Mind.Transform.LocalScale = new(0.5f, 0.5f, 1);
        for (int i = 0; i < 20; i++)
            whole.Eyes[0].ApplyLookVector(new(1, -1));
        Mesh? open = whole.Eyes[0].Pupil!.Mesh;
        whole.Eyes[0].Pupil!.Mesh = null;
        whole.Eyes[0].ApplyLookVector(new(1, -1));
        whole.Eyes[0].Pupil!.Mesh = open;
        Assert.Equal(new(0.8f, -0.3f), whole.Eyes[0].Pupil!.LocalPosition, (a, b) => Vector2.Distance(a, b) < 0.001f);
        Assert.Equal(9, ridersFace.Eyes[0].Shape!.MeshBounds.Size.X);
    }

    [Theory]
    [InlineData(5, 0, 0, 0)]
    [InlineData(5, 5, 0, 10)]
    [InlineData(-5, 5, 0, -10)]
    [InlineData(5, 5, 2, 2.5f)]
    [InlineData(0, 0, 0, 0)]
    public void Heads_tilt_towards_what_is_high_or_low_and_less_under_hats(float x, float y, int hats, float tilt)
    {
        SceneObject head = new("head", m_Mind), carried = new("hats", m_Mind);
        carried.Add<DezoPlayset.Sockets.Socket>();
        for (int i = 0; i < hats; i++)
        {
            SceneObject hat = new("hat");
            hat.Add<DezoPlayset.Sockets.Socketable>();
            carried.Find<DezoPlayset.Sockets.Socket>()!.Attach(hat.Add<DezoPlayset.Pieces.Piece>());
        }
        head.Add<Rotatable>();
        RotationSpring spring = head.Add<RotationSpring>();
        SceneObject target = new("target");
        target.Transform.Position = new(x, y, 0);
        HeadTiltingLookBehaviour look = m_Mind.Add<HeadTiltingLookBehaviour>();
        look.Face = AddFace(m_Mind, Box(default));
        look.HeadSpring = spring;
        look.Target = target.Add<DezoPlayset.Looking.GrabbedLookTarget>();
        look.HeadAngleLimit = 10;
        look.HeadAngleResponse = 0.2f;
        look.MaxLookDistance = 3;
        m_Mind.Add<OccupiedSocketHeadTiltingModifier>().Socket = carried.Find<DezoPlayset.Sockets.Socket>();
        for (int i = 0; i < 60; i++)
            look.UpdateBehaviour();
        Assert.Equal((tilt, tilt), (spring.RestAngle, spring.Rotatable!.Degrees), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.01f);
        look.Deactivate();
        Assert.Equal(0, spring.RestAngle);
    }

    [Fact]
    public void Who_looks_makes_the_face_that_belongs_to_what_is_seen()
    {
        Face face = AddFace(m_Mind, Box(default));
        CompoundLookBehaviour looking = m_Mind.FindBelow<CompoundLookBehaviour>()!;
        ConditionalLookBehaviour choice = looking.SceneObject.Add<ConditionalLookBehaviour>();
        looking.AddBehaviour(choice);
        (m_Switcher.IdleState, m_Switcher.LookState) = (Add(Idle), looking);
        List<(DezoPlayset.Looking.ILookTarget Thing, FaceExpression Feeling)> seen = [];
        foreach (bool isFood in (bool[])[true, false])
        {
            SceneObject feeling = new("feeling", choice.SceneObject), thing = new("thing");
            EdibleLookBehaviourProvider provider = feeling.Add<EdibleLookBehaviourProvider>();
            (provider.IsTargetEdible, provider.FaceBehaviour) = (isFood, feeling.Add<FaceBehaviour>());
            (provider.FaceBehaviour.Face, provider.FaceBehaviour.Expressions) = (face, [Expression($"food: {isFood}", new(2, 1), 0.4f)]);
            thing.Add<DezoPlayset.Pieces.Piece>().IsEdible = isFood;
            seen.Add((thing.Add<DezoPlayset.Looking.GrabbedLookTarget>(), provider.FaceBehaviour.Expressions[0]!));
        }
        foreach ((DezoPlayset.Looking.ILookTarget thing, FaceExpression feeling) in seen.Concat(seen))
        {
            m_Driver.DispatchMessage(new LookTargetFocusMessage(thing));
            for (int i = 0; i < 10; i++, Tick())
                m_Driver.UpdateDriver();
            Assert.Same(feeling, face.Expression);
            m_Driver.DispatchMessage(new LookTargetDefocusMessage());
        }
    }

    [Fact]
    public void A_voice_is_never_shared()
    {
        ProximityAudioBehaviour Speaker(string name, float seconds)
        {
            ProximityAudioBehaviour speaker = new SceneObject(name).Add<ProximityAudioBehaviour>();
            speaker.AudioClip = SoundClip.FromSamples(name, new float[(int)(44100 * seconds)]);
            return speaker;
        }

        ProximityAudioBehaviour bear = Speaker("bear", 0.2f), rabbit = Speaker("rabbit", 5);
        bear.Activate();
        AudioPlayer voice = bear.AudioPlayer!;
        Assert.True(voice.IsPlaying);
        Tick(30);
        Assert.Null(bear.AudioPlayer);

        // The voice that the bear has done with is the next that is free.
        rabbit.Activate();
        Assert.Same(voice, rabbit.AudioPlayer);
        bear.Deactivate();
        Tick(30);
        Assert.True(voice.IsPlaying);

        // Nor does anybody speak who has been put away.
        rabbit.SceneObject.IsActive = false;
        Assert.False(voice.IsPlaying);
        Assert.Equal(AudioManager.Instance!.AudioPlayerPool, voice.Transform.Parent);
    }

    [Fact]
    public void A_spring_that_a_curve_moves_rests_again_where_it_did()
    {
        CurveBehaviour curve = m_Mind.Add<CurveBehaviour>();
        (curve.Curve, curve.Timestep) = (Curve.Linear(0, 0, 0.5f, 1), 0.1f);
        AnimatedRestAngle animated = m_Mind.Add<AnimatedRestAngle>();
        RotationSpring spring = m_Mind.Add<RotationSpring>();
        animated.Curve = curve;
        animated.Target = spring;
        animated.Scale = 10;
        spring.RestAngle = 30;
        curve.Deactivate();
        Assert.Equal(30, spring.RestAngle);
        for (int i = 0; i < 3; i++)
        {
            // Begun anew on the way.
            curve.Activate();
            curve.UpdateBehaviour();
            curve.UpdateBehaviour();
        }
        Assert.Equal(4, spring.RestAngle, 0.01f);
        // Away for a moment, and back before the end.
        animated.IsEnabled = false;
        Assert.Equal(30, spring.RestAngle);
        animated.IsEnabled = true;
        curve.UpdateBehaviour();
        curve.Deactivate();
        Assert.Equal(30, spring.RestAngle);
    }
}
