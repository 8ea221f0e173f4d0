using Content.App;
using DezoAudio;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Walking;

namespace Content.Playset;

/// <summary>Lets an animal walk while it is pulled along: four legs trot, two waddle, and on the ground their steps are heard.</summary>
sealed class Gait(SceneObject animal, Sounds sounds)
{
    /// <summary>How a step sounds. The bird wears rubber boots.</summary>
    static readonly Dictionary<string, string> s_Steps = new() { ["pony"] = "land-wood", ["bird"] = "squish" };

    readonly CompoundCycle m_Walk = Author.Add<CompoundCycle>(Author.Object("walk", animal));

    /// <param name="legs">Those of the pony, by their names; none for who waddles.</param>
    public void Add(Dictionary<string, SceneObject>? legs, float height)
    {
        if (legs is null)
            AddWaddle(height);
        else
            AddTrot(legs);
        AddSteps(legs is null ? 1.2f : 1.5f);
    }

    /// <summary>Adds the steps of those who move their legs themselves.</summary>
    /// <param name="stride">The ground that they cover with two steps.</param>
    public void AddSteps(float stride)
    {
        m_Walk.IsBlendEnabled = true;
        AddFeet();
        GroundSpeed ground = Author.Add<GroundSpeed>(Author.Object("ground", animal));
        (ground.DriverPriority, ground.Walker) = (1, animal.Find<Moveable>());
        Moveable speed = Author.Add<Moveable>(ground.SceneObject);
        MotionBasedCycleDriver steps = Author.Add<MotionBasedCycleDriver>(m_Walk.SceneObject);
        steps.MotionSource = speed;
        steps.Cycle = m_Walk;
        steps.DistancePerCycle = stride;
        MotionBasedBlendDriver begin = Author.Add<MotionBasedBlendDriver>(m_Walk.SceneObject);
        begin.MotionSource = speed;
        begin.Grabbable = animal.Find<Grabbable>();
        begin.Target = m_Walk;
    }

    /// <summary>Lets an animal waddle from one foot to the other.</summary>
    void AddWaddle(float height)
    {
        SceneObject look = animal.Part("swinging/body/look");
        RotationSpring spring = Springs.Swing(look, new(0, height), 0.4f, 9);
        look.Find<RotatingMotionReactor>()!.Destroy();
        spring.Damping = 0.3f;
        Swing("waddle", spring, 0, 6);
    }

    /// <summary>Lets an animal trot: each leg moves together with the one across from it.</summary>
    void AddTrot(Dictionary<string, SceneObject> legs)
    {
        foreach ((string leg, float start) in (ReadOnlySpan<(string, float)>)[("leg-front", 0), ("leg-far-back", 0), ("leg-back", 0.5f), ("leg-far-front", 0.5f)])
        {
            RotationSpring spring = legs[leg].Find<RotationSpring>()!;
            // It follows each step, instead of dangling.
            (spring.Stiffness, spring.Damping) = (0.12f, 0.4f);
            Swing(leg, spring, start, 26);
        }
    }

    void Swing(string name, RotationSpring spring, float start, float degrees)
    {
        RotationCycle cycle = Author.Add<RotationCycle>(Author.Object(name, m_Walk.SceneObject));
        cycle.Spring = spring;
        cycle.Phase = start;
        cycle.Amplitude = degrees;
        cycle.IsBlendEnabled = true;
    }

    /// <summary>Adds two feet that nobody sees. They go round, half a round apart, and each is heard when it comes down.</summary>
    void AddFeet()
    {
        const float Lift = 0.1f;
        List<FootfallSensor> sensors = [];
        foreach (float start in (ReadOnlySpan<float>)[-90, 90])
        {
            SceneObject foot = Author.Object("foot", m_Walk.SceneObject), ground = Author.Object("ground", foot);
            ground.Transform.LocalPosition = new(0, -Lift / 2, 0);
            IKLegCycle cycle = Author.Add<IKLegCycle>(foot);
            cycle.Leg = Author.Add<IKLeg>(foot);
            cycle.StartAngle = start;
            cycle.Amplitude = new(Lift);
            cycle.IsBlendEnabled = true;
            FootfallSensor sensor = Author.Add<FootfallSensor>(ground);
            (sensor.Leg, sensor.ArmedHeight) = (cycle.Leg, Lift);
            sensors.Add(sensor);
        }
        SceneObject heard = Author.Object("steps", animal);
        FootfallAudio audio = Author.Add<FootfallAudio>(heard);
        audio.Audio = sounds.Takes(s_Steps.GetValueOrDefault(animal.Name, "land-soft")).Find<AudioSetElementCollection>();
        audio.Sensors = [.. sensors];
        audio.Pause = 0.13f;
        audio.InputSpeedRange = new(0, 0.1f);
        audio.OutputVolumeRange = new(0.1f, 0.4f);
        PoseParts onGround = Author.Add<PoseParts>(animal);
        (onGround.Pose, onGround.Parts) = (Pose.Standing, [heard.Transform]);
    }
}
