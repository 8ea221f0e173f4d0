using Content.App;
using Content.Playset;
using DezoCrew.Rigs;
using DezoCrew.Rigs.PostProcessors;
using DezoCrew.Rigs.Watchers;
using DezoPlayset.Core;
using DezoPlayset.Looking;
using DezoPlayset.Rigs.Behaviours;
using Packer;

namespace Content.Crew;

/// <summary>
/// What a body can do by itself: stand there and breathe, look at things, laugh and wave, eat, sleep. It has no face, so it is told
/// which one has come with the head. Whoever shows the character finds all of it in the catalogue.
/// </summary>
sealed class Moods(Workbench bench, SceneObject body, Dictionary<string, SceneObject> joints)
{
    /// <summary>How long a friend laughs, chews and so on, in seconds. What is said with a feeling may take longer.</summary>
    const float Laughing = 1.9f, Chewing = 1.1f, Enjoying = 1, Yawning = 1.7f;

    /// <summary>What a friend feels in turn when it is tapped.</summary>
    public static readonly string[] Answers = ["giggle", "giggle", "surprised"];

    /// <summary>The two movements of a waving arm, as seconds and degrees: the whole arm goes up, and the hand to and fro.</summary>
    static readonly (float, float)[] s_Raise = [(0, 0), (0.2f, 80), (1.6f, 80), (Laughing, 0)];
    static readonly (float, float)[] s_Wave = [(0, 0), (0.25f, 15), (0.5f, 27), (0.75f, 15), (1, 27), (1.25f, 15), (1.5f, 27), (Laughing, 0)];

    /// <summary>
    /// The same two below a scarf that falls over the shoulders: farther up, the hand would be behind the cloth. The springs of an arm swing
    /// out farther than they are told, so it goes up gently, and less far than it is drawn.
    /// </summary>
    static readonly (float, float)[] s_LowRaise = [(0, 0), (0.5f, 47), (1.6f, 47), (Laughing, 0)];
    static readonly (float, float)[] s_LowWave = [(0, 0), (0.25f, 12), (0.5f, 17), (0.75f, 12), (1, 17), (1.25f, 12), (1.5f, 17), (Laughing, 0)];

    static readonly Shake s_Laugh = new(0.004f, 0.02f, 3.2f), s_Delight = new(0.0025f, 0.014f, 1.6f);

    readonly Faces m_Feelings = Heads.Feelings(bench);
    readonly SceneObject m_Mind = Author.Object("mind", body), m_Upper = body.Part("standing/upper");
    readonly List<PeriodicTorque> m_Restless = [];
    Moveable m_Chest = null!;
    ILookTarget m_Dream = null!;

    public void Add(CrewSlot head, CrewSlot covering, SceneObject mouth)
    {
        m_Chest = Mind.AddChest(body, body.Part("standing"));
        SceneObject eyes = Author.Object("eyes", joints["head"]);
        eyes.Transform.LocalPosition = Bodies.Eyes.AsVector3();
        m_Dream = Mind.AddDream(eyes, seconds: 8);
        // Nobody stands quite still, and no two do it alike.
        m_Restless.AddRange([Sway(m_Upper, 1.2f, 8.3f), Sway(joints["arm-left"], 3.5f, 4.7f), Sway(joints["arm-right"], 3.5f, 5.3f)]);

        RigBehaviourDriver driver = Author.Add<RigBehaviourDriver>(m_Mind);
        driver.DriverPriority = 20;
        // The first behaviour that looks is the one that is told where.
        CompoundBehaviour looking = Look(), idle = Idle(), laughing = Respond("laughing", s_Laugh, Laughing, Answers), greeting = Respond("greeting", s_Delight, Laughing, "hello");
        CompoundBehaviour enjoying = Respond("enjoying", s_Delight, Enjoying, "yum"), eating = Begin("eating", isHeard: false, "chewing"), sleeping = Begin("sleeping", isHeard: true, "asleep");
        CompoundBehaviour carried = Begin("carried", isHeard: false, "giggle"), yawning = Begin("yawning", isHeard: true, "yawning");
        Wave(greeting, s_Raise, s_Wave, covering, isBelowScarf: false);
        Wave(greeting, s_LowRaise, s_LowWave, covering, isBelowScarf: true);
        Hold(eating);
        Author.Add<JawOfFace>(eating.SceneObject);
        Mind.Take(eating, [.. m_Restless, Mind.Chew(eating), Mind.After(eating, Chewing, driver, enjoying)]);
        Mind.Take(carried, Mind.Gaze(carried, m_Dream));
        float yawn = Voices.SecondsOf(Yawning, "yawning");
        Mind.Take(yawning, [.. m_Restless, Mind.Breathe(yawning, m_Chest, new(0, 0.012f), 0.5f / yawn), Mind.After(yawning, yawn, driver, sleeping)]);
        driver.Behaviour = idle;

        CrewBehaviourCatalog catalogue = Author.Add<CrewBehaviourCatalog>(body);
        catalogue.RigBehaviourDriver = driver;
        catalogue.Idle = idle;
        catalogue.Look = looking;
        catalogue.EatReaction = eating;
        catalogue.FaceReaction = laughing;
        catalogue.PositiveFaceReaction = greeting;
        catalogue.Sleep = sleeping;
        catalogue.BodyReaction = Wobble();
        new Senses(body, catalogue).Add(head, mouth, carried, yawning, enjoying);
        Author.Add<FaceFactoryPostProcessor>(body).FaceSlot = head;
        Author.Add<VoiceApplier>(body).VoicePropertyIdentifier = Voices.PropertyName;
    }

    CompoundBehaviour Idle()
    {
        CompoundBehaviour state = Begin("idle", isHeard: false, "rest");
        Mind.Take(state, [.. m_Restless, Sway(joints["head"], 2.2f, 6.1f), Mind.Gaze(state, m_Dream), Blink(state)]);
        return state;
    }

    CompoundBehaviour Look()
    {
        CompoundBehaviour state = Begin("looking", isHeard: false);
        LookBehaviour look = Author.Add<LookBehaviour>(state.SceneObject);
        (look.HungryExpression, look.LookingExpression) = (m_Feelings["hungry"], m_Feelings["looking"]);
        look.HeadSpring = joints["head"].Find<RotationSpring>();
        look.HeadAngleLimit = 8;
        look.HeadAngleResponse = 0.15f;
        look.MaxLookDistance = 3;
        Mind.Take(state, [.. m_Restless, look, Blink(state)]);
        return state;
    }

    /// <summary>Adds a behaviour that makes a face for at least so many seconds, is heard, and shakes all over.</summary>
    CompoundBehaviour Respond(string name, Shake shake, float seconds, params string[] feelings)
    {
        CompoundBehaviour state = Begin(name, isHeard: true, feelings);
        // The legs stand still, and hair swings as well as arms. Long ones would swing less than short ones.
        float arm = joints["arm-left"].Find<Rotatable>()!.LocalLength;
        Breathe aside = Mind.Breathe(state, m_Upper.Find<Moveable>()!, new(shake.Aside * arm, 0), shake.Frequency);
        aside.IsLocal = true;
        Mind.Take(state, [.. m_Restless, aside, Mind.Breathe(state, m_Chest, new(0, shake.Up), shake.Frequency), Mind.Gaze(state, m_Dream), Mind.End(state, Voices.SecondsOf(seconds, feelings))]);
        return state;
    }

    CompoundBehaviour Begin(string name, bool isHeard, params string[] feelings)
    {
        CompoundBehaviour state = Author.Add<CompoundBehaviour>(Author.Object(name, m_Mind));
        FaceBehaviour face = Author.Add<FaceBehaviour>(state.SceneObject);
        (face.IgnoreAudio, face.Expressions) = (true, [.. feelings.Select(feeling => m_Feelings[feeling])]);
        Mind.Take(state, face);
        if (isHeard)
            Mind.Take(state, Author.Add<FaceAudioBehaviour>(state.SceneObject));
        return state;
    }

    /// <summary>Adds a behaviour that lets a joint rest a little to one side, then to the other. It twists the joint, which does the same to friends of every size.</summary>
    /// <param name="seconds">How long both sides take together.</param>
    PeriodicTorque Sway(SceneObject joint, float degrees, float seconds)
    {
        RotationSpring spring = joint.Find<RotationSpring>()!;
        PeriodicTorque sway = Author.Add<PeriodicTorque>(Author.Object($"{joint.Name} sways", m_Mind));
        sway.Amp = degrees * Angles.ToRadians * spring.Stiffness;
        sway.Freq = 1 / seconds;
        sway.DutyCycle = 0.5f;
        sway.StartPhase = 1;
        sway.RandomizePhase = true;
        Author.Add<TorqueRouting>(sway.SceneObject).Target = spring;
        return sway;
    }

    Blink Blink(CompoundBehaviour state)
    {
        Blink blink = Author.Add<Blink>(state.SceneObject);
        blink.Lids = m_Feelings.Lids;
        return blink;
    }

    /// <summary>Adds one of two ways to wave with the right arm: whoever wears a scarf does it lower than all others.</summary>
    /// <param name="isBelowScarf">Whether this way is for those in a scarf.</param>
    void Wave(CompoundBehaviour state, (float, float)[] up, (float, float)[] toAndFro, CrewSlot covering, bool isBelowScarf)
    {
        CompoundBehaviour wave = Author.Add<CompoundBehaviour>(Author.Object(isBelowScarf ? "low wave" : "wave", state.SceneObject));
        Move(wave, up, "arm-right");
        Move(wave, toAndFro, "elbow-right", "forearm-right");
        Mind.Take(state, wave);
        CrewSlotWatcher watcher = Author.Add<CrewSlotWatcher>(body);
        (watcher.Slot, watcher.OnlyPart, watcher.IsInverted) = (covering, Headwear.Scarf, !isBelowScarf);
        watcher.TargetObjects = [wave.SceneObject];
    }

    /// <summary>Lets the right hand hold something to eat before the mouth.</summary>
    void Hold(CompoundBehaviour state)
    {
        Move(state, [(0, 0), (0.2f, 20), (Chewing, 20)], "arm-right");
        Move(state, [(0, 0), (0.2f, 55), (Chewing, 55)], "elbow-right", "forearm-right");
        PoseBehaviour hand = Author.Add<PoseBehaviour>(state.SceneObject);
        (hand.Usual, hand.Other) = (joints["hand-right"].Part(Bodies.RestingHand), joints["hand-right"].Part(Bodies.HoldingHand));
        Mind.Take(state, hand);
    }

    void Move(CompoundBehaviour state, (float Time, float Angle)[] way, params ReadOnlySpan<string> parts)
    {
        CurveBehaviour curve = Author.Add<CurveBehaviour>(state.SceneObject);
        curve.Curve = new([.. way.Select(static key => new CurveKey(key.Time, key.Angle))]);
        foreach (string part in parts)
        {
            AnimatedRestAngle angle = Author.Add<AnimatedRestAngle>(state.SceneObject);
            angle.Curve = curve;
            angle.Target = joints[part].Find<RotationSpring>();
            angle.Scale = 1;
        }
        Mind.Take(state, curve);
    }

    /// <summary>Adds a behaviour that gives every part of the body a push, but for the legs on which it stands.</summary>
    CompoundBehaviour Wobble()
    {
        CompoundBehaviour wobble = Author.Add<CompoundBehaviour>(Author.Object("wobble", m_Mind));
        Impulse push = Author.Add<Impulse>(wobble.SceneObject);
        (push.Angle, push.Magnitude) = (-50, 0.2f);
        foreach (SceneObject joint in joints.Values.Where(joint => joint.Transform.IsPartOf(m_Upper.Transform)))
            Mind.Route(wobble.SceneObject, joint.Find<RotationSpring>());
        Mind.Route(wobble.SceneObject, body.Part("standing").Find<StretchSpring>());
        Mind.Take(wobble, push);
        return wobble;
    }
}
