using Content.App;
using DezoCore.Depth;
using DezoPlayset.Core;
using DezoPlayset.Looking;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;
using Packer;

namespace Content.Playset;

/// <summary>
/// Gives an animal its mind. It looks at what is held, hopes for food, chews, laughs when it is tapped, hangs in the air when it is
/// carried, and dozes off when nobody plays with it. Each of these is an object whose components take part for as long as it lasts.
/// </summary>
/// <param name="parts">Of the body, by their names without the animal's.</param>
sealed class Mind(Workbench bench, SceneObject animal, string name, Dictionary<string, SceneObject> parts, Faces faces, Sounds sounds)
{
    /// <summary>How long somebody chews, in seconds.</summary>
    public const float Chewing = 1.1f;

    /// <summary>How often everybody looks round, in seconds, and how far to each side.</summary>
    public const float Interval = 0.15f, View = 5;

    /// <summary>
    /// How near food has to be, in scene units, to be noticed by somebody who is busy with a feeling: right before the mouth. The next bite
    /// on its way would cut off how good the last one was.
    /// </summary>
    public const float Near = 1.2f;

    /// <summary>
    /// How near food has to come to a sleeper's face, in scene units, to wake him: a little farther than a mouth takes it, so that he is awake
    /// when it is let go.
    /// </summary>
    const float Scent = 1.35f;

    /// <summary>How long each of these takes at least, in seconds; what is said with it may take longer.</summary>
    const float Enjoying = 1, Laughing = 1.2f, Yawning = 1.7f;

    /// <summary>How likely somebody makes a face at being picked up. Some always say in the air, or back on the ground, how that is: they need no other.</summary>
    const float Delight = 0.2f;

    readonly Nature m_Nature = Nature.Of(name);
    readonly SceneObject m_Mind = Author.Object("mind", animal);
    Moveable m_Chest = null!;
    Face m_Face = null!;
    ILookTarget m_Dream = null!, m_Self = null!;

    /// <param name="self">What others look at when it is carried.</param>
    public void Add(ILookTarget self, SceneObject mouth, Socket hats)
    {
        m_Chest = AddChest(animal, animal.Part("swinging/body"));
        m_Face = faces.AddTo(parts["face"]);
        m_Dream = AddDream(parts["face"], 5 + m_Nature.Breath.Frequency * 8);
        RigBehaviourDriver driver = Author.Add<RigBehaviourDriver>(m_Mind);
        // Before whatever it moves.
        driver.DriverPriority = 20;
        m_Self = self;
        RigBehaviourSwitcher switcher = Author.Add<RigBehaviourSwitcher>(m_Mind);

        // The first that looks is the one that is told where.
        CompoundBehaviour looking = Looking(self, hats), idle = Idle(self), answering = Respond("answering", m_Nature.Laugh, Laughing, m_Nature.Answers);
        CompoundBehaviour enjoying = Respond("enjoying", m_Nature.Laugh with { Frequency = m_Nature.Laugh.Frequency / 2 }, Enjoying, "yum");
        CompoundBehaviour disliking = Respond("disliking", new(0.02f, 0, 3), Enjoying, "surprised"), eating = Begin("eating", m_Nature.Breath);
        float yawn = faces.SecondsOf(Yawning, "yawning");
        CompoundBehaviour yawning = Begin("yawning", new(0, 0.02f, 0.5f / yawn)),
            sleeping = Begin("sleeping", m_Nature.Breath with { Frequency = 0.21f }), hanging = Begin("hanging", m_Nature.Fear);
        OtherBodies bodies = new(bench, animal, name, parts["head"].Find<PartDock>(), hats);

        SetBehaviourAfterDelay swallow = After(eating, Chewing, driver, enjoying);
        Take(eating, MakeFace(eating, isHeard: false, "chewing"), Chew(eating, AddJaw(m_Face)), swallow);
        Take(idle, DozeOff(idle, m_Nature.Patience, driver, yawning));
        Take(yawning, MakeFace(yawning, isHeard: true, "yawning"), Speak(yawning), WatchFood(yawning), After(yawning, yawn, driver, sleeping));
        Take(sleeping, bodies.LieDown(sleeping), MakeFace(sleeping, isHeard: true, "asleep"), Speak(sleeping),
            Watch(sleeping, self, interval: 1, extent: 1), Smell(Watch(sleeping, self, Interval, View)));
        Take(hanging, MakeFace(hanging, isHeard: m_Nature.IsHeardWhenCarried, m_Nature.Carried), Speak(hanging), Gaze(hanging), WatchFood(hanging, View));
        Speak(hanging)?.Pause = m_Nature.Complains;
        if (m_Nature.Struggle is { } sound)
            Take(hanging, Struggle(hanging, sound));

        switcher.IdleState = idle;
        switcher.LookState = looking;
        switcher.EatReactionState = eating;
        switcher.FaceReactionState = answering;
        switcher.SleepState = sleeping;
        driver.Behaviour = idle;
        Author.Add<BodyReactionActivator>(m_Mind).BodyReaction = Wobble();

        BehaveWhileHanging carried = Author.Add<BehaveWhileHanging>(animal);
        carried.Switcher = switcher;
        carried.Behaviour = hanging;
        carried.Pastimes = [idle, looking, yawning, sleeping];
        carried.Body = bodies.Dangle(hanging, parts["face"]);
        carried.Afterwards = m_Nature.PutDown.Length > 0 ? Respond("put down", m_Nature.Laugh, m_Nature.Relief, m_Nature.PutDown) : idle;
        AddSenses(driver, mouth);
        AddLoveOfHats(hats);
        Taste taste = Author.Add<Taste>(m_Mind);
        taste.Dislikes = Dislikes.Of(name, m_Mind);
        taste.Swallow = swallow;
        taste.Good = enjoying;
        taste.Bad = disliking;
    }

    /// <summary>Lets the mind learn what is done to the animal's piece.</summary>
    void AddSenses(RigBehaviourDriver driver, SceneObject mouth)
    {
        TriggerRigReaction reaction = Author.Add<TriggerRigReaction>(animal);
        (reaction.Face, reaction.SocketReactionProbability) = (m_Face, m_Nature.LovesHats < 1 ? m_Nature.LovesHats : 0);
        reaction.HandReactionProbability = m_Nature.IsHeardWhenCarried || m_Nature.PutDown.Length > 0 ? 0 : Delight;
        EatingMouth eater = Author.Add<EatingMouth>(mouth);
        (eater.MessageDispatcher, eater.SplatLayer) = (driver, mouth.Find<Layer>());
        Author.Add<EatingMouthActivator>(m_Mind).Mouth = eater;
    }

    void AddLoveOfHats(Socket hats)
    {
        if (m_Nature.LovesHats == 1)
            Author.Add<LaughAboutHats>(animal).Hats = hats;
    }

    /// <summary>Adds the sound of struggling, heard again and again for as long as the animal is carried.</summary>
    ProximityAudioBehaviour Struggle(CompoundBehaviour state, string sound)
    {
        ProximityAudioBehaviour struggle = Author.Add<ProximityAudioBehaviour>(state.SceneObject);
        (struggle.AudioObject, struggle.Pause) = (sounds.Takes(sound), 0.02f);
        return struggle;
    }

    /// <summary>Adds a state in which the animal makes a face for at least so many seconds, and is heard.</summary>
    CompoundBehaviour Respond(string name, Shake shake, float seconds, params string[] expressions)
    {
        CompoundBehaviour state = Begin(name, shake);
        Take(state, MakeFace(state, isHeard: true, expressions), Speak(state), Gaze(state), WatchFood(state), End(state, faces.SecondsOf(seconds, expressions)));
        return state;
    }

    /// <summary>Adds a point that wanders before the face, for somebody who has nothing else to look at.</summary>
    /// <param name="seconds">From one side to the other and back.</param>
    public static ILookTarget AddDream(SceneObject face, float seconds)
    {
        SceneObject thread = Author.Object("dream", face), point = Author.Object("point", thread);
        thread.Transform.LocalPosition = new(0, 1.2f, 0);
        point.Transform.LocalPosition = new(0, -1.2f, 0);
        Springs.Sway(thread, new(0, -1.2f), seconds, 14, 0.5f);
        // Whoever is carried about doesn't lose the thread.
        thread.Find<RotatingMotionReactor>()!.IsEnabled = false;
        return Author.Add<GrabbedLookTarget>(point);
    }

    CompoundBehaviour Looking(ILookTarget self, Socket hats)
    {
        CompoundBehaviour state = Begin("looking", m_Nature.Breath);
        LookBehaviour look = Author.Add<LookBehaviour>(state.SceneObject);
        (look.HungryExpression, look.LookingExpression) = (faces["hungry"], faces["looking"]);
        (look.HeadSpring, look.HeadSocket) = (parts["head"].Find<RotationSpring>(), hats);
        look.HeadAngleLimit = 10;
        look.HeadAngleResponse = 0.15f;
        look.MaxLookDistance = 3;
        LookTargetDefocuser end = Author.Add<LookTargetDefocuser>(state.SceneObject);
        end.Face = m_Face;
        end.m_Interval = 0.1f;
        end.m_AttentionSpan = 0.3f;
        end.m_ViewExtent = View;
        FoodCall call = Author.Add<FoodCall>(state.SceneObject);
        call.Face = m_Face;
        call.Expression = faces["hungry"];
        call.Reach = 2;
        Take(state, look, MakeFace(state, isHeard: false), Blink(state), call, Watch(state, self, Interval, View), end);
        return state;
    }

    CompoundBehaviour Idle(ILookTarget self)
    {
        CompoundBehaviour state = Begin("idle", m_Nature.Breath);
        Take(state, MakeFace(state, isHeard: false, "rest"), Gaze(state), Blink(state), Watch(state, self, Interval, View));
        foreach (Stir stir in m_Nature.Stirs)
        {
            PeriodicForce push = Author.Add<PeriodicForce>(Author.Object($"{stir.Part} stirs", state.SceneObject));
            push.Amp = stir.Strength;
            push.AxisAngle = stir.Angle;
            push.Freq = stir.Frequency;
            push.DutyCycle = stir.Share;
            (push.StartPhase, push.RandomizePhase) = (1, true);
            Route(push.SceneObject, parts[stir.Part].Find<RotationSpring>());
            Take(state, push);
        }
        return state;
    }

    /// <param name="shake">Breath, laughter or fear. The chest goes up and down, and all that hangs on the body from side to side.</param>
    CompoundBehaviour Begin(string name, Shake shake = default)
    {
        CompoundBehaviour state = Author.Add<CompoundBehaviour>(Author.Object(name, m_Mind));
        if (shake.Up > 0)
            Take(state, Breathe(state, m_Chest, new(0, shake.Up), shake.Frequency));
        if (shake.Aside > 0)
            Take(state, Breathe(state, animal.Find<Moveable>()!, new(shake.Aside, 0), shake.Frequency));
        return state;
    }

    public static void Take(CompoundBehaviour state, params ReadOnlySpan<IRigBehaviour?> behaviours) => state.Behaviours = [.. state.Behaviours, .. behaviours];

    FaceBehaviour MakeFace(CompoundBehaviour state, bool isHeard, params string[] expressions)
    {
        FaceBehaviour face = Author.Add<FaceBehaviour>(state.SceneObject);
        // A face that is told what to show speaks when that changes. For one with a list, a component beside it speaks, for as long as the state lasts.
        face.Face = m_Face;
        face.IgnoreAudio = !isHeard || expressions.Length > 0;
        face.Expressions = [.. expressions.Select(expression => faces[expression])];
        if (isHeard && expressions.Length > 0)
            Author.Add<FaceAudioBehaviour>(state.SceneObject);
        return face;
    }

    public static FaceAudioBehaviour? Speak(CompoundBehaviour state) => state.Find<FaceAudioBehaviour>();

    EyeTrackingLookBehaviour Gaze(CompoundBehaviour state) => Gaze(state, m_Dream, m_Face);

    /// <param name="face">None for a body whose face comes later.</param>
    public static EyeTrackingLookBehaviour Gaze(CompoundBehaviour state, ILookTarget dream, Face? face = null)
    {
        EyeTrackingLookBehaviour eyes = Author.Add<EyeTrackingLookBehaviour>(state.SceneObject);
        eyes.Face = face;
        eyes.Target = dream;
        eyes.MaxLookDistance = 0.3f;
        return eyes;
    }

    Blink Blink(CompoundBehaviour state)
    {
        Blink blink = Author.Add<Blink>(state.SceneObject);
        (blink.Face, blink.Lids) = (m_Face, faces.Lids);
        return blink;
    }

    public static Breathe Breathe(CompoundBehaviour state, Moveable moved, Vector2 way, float frequency)
    {
        Breathe breath = Author.Add<Breathe>(state.SceneObject);
        breath.MotionTarget = moved;
        breath.Amp = way;
        breath.AmpScale = 1;
        breath.Freq = new(frequency);
        breath.FreqScale = 1;
        return breath;
    }

    /// <summary>Adds the chest, by which breath moves a body and nothing on it. Switched off, it doesn't feel what moves the animal.</summary>
    public static Moveable AddChest(SceneObject whole, SceneObject body)
    {
        Moveable chest = Author.Add<Moveable>(Author.Object("chest", whole));
        chest.IsEnabled = false;
        Author.Add<StretchingMotionReactor>(body).MotionSource = chest;
        return chest;
    }

    LookTargetFocuser Watch(CompoundBehaviour state, ILookTarget self, float interval, float extent)
    {
        LookTargetFocuser watch = Author.Add<LookTargetFocuser>(state.SceneObject);
        watch.Face = m_Face;
        watch.ExcludeTarget = self;
        watch.m_Interval = interval;
        watch.m_ViewExtent = extent;
        return watch;
    }

    /// <summary>Lets the animal notice food, whatever it feels.</summary>
    LookTargetFocuser WatchFood(CompoundBehaviour state, float extent = Near)
    {
        LookTargetFocuser watch = Watch(state, m_Self, Interval, extent);
        watch.SeesOnlyFood = true;
        return watch;
    }

    /// <summary>Lets somebody who sleeps notice food right before the mouth, and nothing else, in the very frame in which it comes there.</summary>
    public static LookTargetFocuser Smell(LookTargetFocuser nose)
    {
        nose.SeesOnlyFood = true;
        nose.m_Interval = 0;
        nose.m_ViewExtent = nose.Reach = Scent;
        return nose;
    }

    public static TimeoutBehaviour End(CompoundBehaviour state, float seconds)
    {
        TimeoutBehaviour end = Author.Add<TimeoutBehaviour>(state.SceneObject);
        end.Duration = seconds;
        return end;
    }

    /// <summary>Lets somebody with whom nobody plays go over to something else after a while.</summary>
    public static SetBehaviourAfterDelay DozeOff(CompoundBehaviour idle, float patience, RigBehaviourDriver? driver, CompoundBehaviour next)
    {
        SetBehaviourAfterDelay bored = After(idle, patience, driver, next);
        bored.WaitsForRide = true;
        return bored;
    }

    public static SetBehaviourAfterDelay After(CompoundBehaviour state, float seconds, RigBehaviourDriver? driver, CompoundBehaviour next)
    {
        SetBehaviourAfterDelay change = Author.Add<SetBehaviourAfterDelay>(state.SceneObject);
        change.Delay = seconds;
        change.BehaviourDriver = driver;
        change.Behaviour = next;
        return change;
    }

    /// <summary>Lets the mouth of a face chew.</summary>
    public static StretchSpring AddJaw(Face face) => Springs.Squash(face.SceneObject.Part("mouth"), 0.5f);

    /// <summary>Lets the mouth go up and down four times a second.</summary>
    /// <param name="jaw">None for a body whose face comes later.</param>
    public static CurveBehaviour Chew(CompoundBehaviour state, StretchSpring? jaw = null)
    {
        CurveBehaviour chew = Author.Add<CurveBehaviour>(state.SceneObject);
        (chew.Curve, chew.IsLoop) = (new(new CurveKey(0, -1), new CurveKey(0.125f, 1), new CurveKey(0.25f, -1)), true);
        AnimatedStretchOffset stretch = Author.Add<AnimatedStretchOffset>(state.SceneObject);
        stretch.Curve = chew;
        stretch.Target = jaw;
        stretch.Scale = 0.07f;
        return chew;
    }

    /// <summary>Adds a state that begins with a push for every part of the body.</summary>
    CompoundBehaviour Wobble()
    {
        CompoundBehaviour wobble = Begin("wobble");
        Impulse push = Author.Add<Impulse>(wobble.SceneObject);
        // More than the springs take: their limits decide how far they swing.
        (push.Angle, push.Magnitude) = (-50, 0.4f);
        foreach (SceneObject part in parts.Values)
            Route(wobble.SceneObject, part.Find<RotationSpring>());
        Route(wobble.SceneObject, animal.Part("swinging/body").Find<StretchSpring>());
        Take(wobble, push);
        return wobble;
    }

    public static void Route(SceneObject at, IForceable? target)
    {
        if (target is not null)
            Author.Add<ForceRouting>(at).Target = target;
    }
}
