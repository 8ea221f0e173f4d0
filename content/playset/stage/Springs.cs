using DezoPlayset.Core;
using DezoPlayset.Rigs;
using DezoPlayset.Utils.Renderer;

namespace Content.Playset;

/// <summary>
/// Lets parts of drawings swing in their joints and squash on their feet. A rig above them steps them, and whatever moves them
/// pushes them.
/// </summary>
static class Springs
{
    /// <summary>Lets a part swing when it is carried about, and settle at the angle at which it is drawn.</summary>
    /// <param name="tip">The far end of the part, seen from its joint.</param>
    /// <param name="seconds">From one side to the other and back.</param>
    /// <param name="limit">How far it can swing out, in degrees.</param>
    public static RotationSpring Swing(SceneObject part, Vector2 tip, float seconds, float limit)
    {
        Author.Add<Rotatable>(part).LocalEndPoint = tip;
        RotationSpring spring = Author.Add<RotationSpring>(part);
        spring.Stiffness = StiffnessFor(seconds);
        spring.Damping = 0.1f;
        spring.RotationLimit = limit;
        spring.RestAngle = part.Transform.LocalAngles.Z;
        Author.Add<RotatingMotionReactor>(part);
        Drive(part);
        return spring;
    }

    /// <summary>Lets a part never quite stop swinging, like something in a light wind.</summary>
    /// <param name="degrees">To either side.</param>
    /// <param name="start">Where it begins: -1 is out on one side, 1 on the other.</param>
    public static RotationSpring Sway(SceneObject part, Vector2 tip, float seconds, float degrees, float start)
    {
        RotationSpring spring = Swing(part, tip, seconds, degrees * 4);
        float way = degrees * Angles.ToRadians * tip.Length();
        Keep(spring, RotationSpring.CalculateEnergy(way, default, spring.Stiffness), 0.02f);
        part.Transform.LocalAngles += new Vector3(0, 0, degrees * start);
        return spring;
    }

    /// <summary>Lets a part go round and round. Pushed, it goes faster for a while.</summary>
    public static RotationSpring Turn(SceneObject part, Vector2 tip, float secondsForRound)
    {
        RotationSpring spring = Swing(part, tip, 1, limit: 0);
        spring.Stiffness = 0;
        float speed = MathF.Tau / (secondsForRound * 60) * tip.Length();
        Keep(spring, speed * speed / 2, 0.03f);
        return spring;
    }

    /// <summary>Lets a part squash when it lands and grow long when it falls; its feet stay where they are.</summary>
    public static StretchSpring Squash(SceneObject part, float height)
    {
        Author.Add<Stretchable>(part).UnstretchedSize = height;
        StretchSpring spring = Author.Add<StretchSpring>(part);
        spring.Stiffness = StiffnessFor(0.27f);
        spring.Damping = 0.3f;
        spring.StretchLimit = 0.22f * height;
        Author.Add<StretchingMotionReactor>(part);
        Drive(part);
        return spring;
    }

    /// <summary>
    /// Lets a large thing give way on its feet as a whole, with all that is fixed to it and whoever is there. However high it is, its top
    /// goes down no farther than that of a toy.
    /// </summary>
    public static StretchSpring Give(SceneObject thing, float height)
    {
        StretchSpring spring = Squash(thing, height);
        spring.StretchLimit = Math.Min(spring.StretchLimit, 0.22f);
        // It stands firm when the view or the thing itself moves.
        thing.Find<StretchingMotionReactor>()!.Destroy();
        return spring;
    }

    /// <summary>Lets a part grow and shrink without end, like a flame.</summary>
    public static void Flicker(SceneObject part, float height, float seconds, float amount)
    {
        Breathe(part, height, seconds, amount);
        Author.Add<StretchingMotionReactor>(part);
    }

    /// <summary>Lets a part grow and shrink without end, whatever moves it.</summary>
    public static void Breathe(SceneObject part, float height, float seconds, float amount)
    {
        Author.Add<Stretchable>(part).UnstretchedSize = height;
        StretchSpring spring = Author.Add<StretchSpring>(part);
        spring.Stiffness = StiffnessFor(seconds);
        spring.Damping = 0;
        spring.StretchLimit = 0.2f * height;
        MinStretchSpringEnergy energy = Author.Add<MinStretchSpringEnergy>(part);
        float way = amount * height;
        energy.Spring = spring;
        energy.MinEnergy = spring.Stiffness * way * way / 2;
        energy.Damping = 0.1f;
        Drive(part);
    }

    /// <summary>Gives a part a joint in another place, for things that are drawn far away from their own.</summary>
    /// <param name="place">Seen from the part.</param>
    /// <returns>The joint, which holds the part from now on.</returns>
    public static SceneObject AddJoint(SceneObject part, string name, Vector2 place)
    {
        SceneObject joint = Author.Object($"{part.Name} {name}", part.Parent);
        joint.Transform.Position = part.Transform.ToScenePoint(place.AsVector3());
        joint.Transform.SiblingIndex = part.Transform.SiblingIndex;
        part.Transform.SetParent(joint.Transform);
        return joint;
    }

    /// <summary>Lets a part stand still while no camera sees anything of it.</summary>
    public static void RestUnseen(SceneObject part)
    {
        Author.Add<CompoundVisibilityObserver>(part).CreateAndConnectObservers();
        Author.Add<DisableInvisibleBehaviours>(part).Behaviours = [part.Find<PartDriver>()];
    }

    /// <summary>Adds the driver that steps all springs of a part, unless it is there already.</summary>
    static void Drive(SceneObject part)
    {
        if (part.Find<PartDriver>() is null)
            Author.Add<PartDriver>(part);
    }

    static void Keep(RotationSpring spring, float energy, float damping)
    {
        MinRotationSpringEnergy least = Author.Add<MinRotationSpringEnergy>(spring.SceneObject);
        least.Spring = spring;
        least.MinEnergy = energy;
        least.Damping = damping;
        spring.Damping = 0;
    }

    /// <summary>The stiffness with which a spring goes to and fro once in so many seconds, at 60 steps a second.</summary>
    static float StiffnessFor(float seconds) => MathF.Pow(MathF.Tau / (seconds * 60), 2);
}
