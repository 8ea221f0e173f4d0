using Content.Playset;
using DezoCrew.Rigs;
using DezoCrew.Rigs.PostProcessors;
using DezoPlayset.Core;
using DezoPlayset.Rigs.Behaviours;
using Packer;

namespace Content.Crew;

/// <summary>
/// What a body can do by itself: stand there and breathe, look at things, laugh and wave, eat, sleep. It has no face, so it is told
/// which one has come with the head. Whoever shows the character finds all of it in the catalogue.
/// </summary>
sealed class Moods(Workbench bench, SceneObject body, Dictionary<string, SceneObject> joints)
{
    const float Laughing = 1.9f, Chewing = 1.1f, Enjoying = 1;

    /// <summary>In seconds and degrees: the whole arm goes up, and the hand to and fro.</summary>
    static readonly (float, float)[] s_Raise = [(0, 0), (0.2f, 80), (1.6f, 80), (Laughing, 0)];
    static readonly (float, float)[] s_Wave = [(0, 0), (0.25f, 15), (0.5f, 27), (0.75f, 15), (1, 27), (1.25f, 15), (1.5f, 27), (Laughing, 0)];

    readonly Faces m_Feelings = Heads.Feelings(bench);
    readonly SceneObject m_Mind = Author.Object("mind", body);

    public void Add(CrewSlot head, SceneObject mouth)
    {
        RigBehaviourDriver driver = Author.Add<RigBehaviourDriver>(m_Mind);
        driver.DriverPriority = 20;
        CompoundBehaviour idle = Idle(), looking = Look(), laughing = Respond("laughing", Laughing, "giggle", "giggle", "surprised"), greeting = Respond("greeting", Laughing, "hello");
        CompoundBehaviour enjoying = Respond("enjoying", Enjoying, "yum"), eating = Begin("eating", isHeard: false, "chewing"), sleeping = Begin("sleeping", isHeard: true, "asleep");
        Wave(greeting);
        Hold(eating);
        Mind.Take(eating, Mind.After(eating, Chewing, driver, enjoying));
        driver.Behaviour = idle;

        CrewBehaviourCatalog catalogue = Author.Add<CrewBehaviourCatalog>(body);
        (catalogue.RigBehaviourDriver, catalogue.Idle, catalogue.Look, catalogue.EatReaction) = (driver, idle, looking, eating);
        (catalogue.FaceReaction, catalogue.PositiveFaceReaction, catalogue.Sleep, catalogue.BodyReaction) = (laughing, greeting, sleeping, Wobble());
        new Senses(body, catalogue).Add(head, mouth, carried: Begin("carried", isHeard: false, "giggle"));
        Author.Add<FaceFactoryPostProcessor>(body).FaceSlot = head;
        Author.Add<VoiceApplier>(body).VoicePropertyIdentifier = Voices.PropertyName;
    }

    CompoundBehaviour Idle()
    {
        CompoundBehaviour state = Begin("idle", isHeard: false, "rest");
        Mind.Take(state, Blink(state));
        // Nobody stands quite still.
        PeriodicForce sway = Author.Add<PeriodicForce>(Author.Object("nods", state.SceneObject));
        (sway.Amp, sway.AxisAngle, sway.Freq, sway.DutyCycle, sway.StartPhase, sway.RandomizePhase) = (0.0012f, 0, 0.13f, 0.2f, 1, true);
        Mind.Route(sway.SceneObject, joints["head"].Find<RotationSpring>());
        Mind.Take(state, sway);
        return state;
    }

    CompoundBehaviour Look()
    {
        CompoundBehaviour state = Begin("looking", isHeard: false);
        LookBehaviour look = Author.Add<LookBehaviour>(state.SceneObject);
        (look.HungryExpression, look.LookingExpression) = (m_Feelings["hungry"], m_Feelings["looking"]);
        (look.HeadSpring, look.HeadAngleLimit, look.HeadAngleResponse, look.MaxLookDistance) = (joints["head"].Find<RotationSpring>(), 8, 0.15f, 3);
        Mind.Take(state, look, Blink(state));
        return state;
    }

    /// <summary>Makes a face for so long, and is heard.</summary>
    CompoundBehaviour Respond(string name, float seconds, params string[] feelings)
    {
        CompoundBehaviour state = Begin(name, isHeard: true, feelings);
        Mind.Take(state, Mind.End(state, seconds));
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

    Blink Blink(CompoundBehaviour state)
    {
        Blink blink = Author.Add<Blink>(state.SceneObject);
        blink.Lids = m_Feelings.Lids;
        return blink;
    }

    void Wave(CompoundBehaviour state)
    {
        Move(state, s_Raise, "arm-right");
        Move(state, s_Wave, "elbow-right", "forearm-right");
    }

    /// <summary>Something to eat, before the mouth.</summary>
    void Hold(CompoundBehaviour state)
    {
        Move(state, [(0, 0), (0.2f, 20), (Chewing, 20)], "arm-right");
        Move(state, [(0, 0), (0.2f, 55), (Chewing, 55)], "elbow-right", "forearm-right");
        PoseBehaviour hand = Author.Add<PoseBehaviour>(state.SceneObject);
        (hand.Usual, hand.Other) = (joints["hand-right"].FindChild(Bodies.RestingHand), joints["hand-right"].FindChild(Bodies.HoldingHand));
        Mind.Take(state, hand);
    }

    void Move(CompoundBehaviour state, (float Time, float Angle)[] way, params ReadOnlySpan<string> parts)
    {
        CurveBehaviour curve = Author.Add<CurveBehaviour>(state.SceneObject);
        curve.Curve = new([.. way.Select(static key => new CurveKey(key.Time, key.Angle))]);
        foreach (string part in parts)
        {
            AnimatedRestAngle angle = Author.Add<AnimatedRestAngle>(state.SceneObject);
            (angle.Curve, angle.Target, angle.Scale) = (curve, joints[part].Find<RotationSpring>(), 1);
        }
        Mind.Take(state, curve);
    }

    /// <summary>Every part of the body gets a push.</summary>
    CompoundBehaviour Wobble()
    {
        CompoundBehaviour wobble = Author.Add<CompoundBehaviour>(Author.Object("wobble", m_Mind));
        Impulse push = Author.Add<Impulse>(wobble.SceneObject);
        (push.Angle, push.Magnitude) = (-50, 0.2f);
        foreach (SceneObject joint in joints.Values)
            Mind.Route(wobble.SceneObject, joint.Find<RotationSpring>());
        Mind.Route(wobble.SceneObject, body.FindChild("standing")!.Find<StretchSpring>());
        Mind.Take(wobble, push);
        return wobble;
    }
}
