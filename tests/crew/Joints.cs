using DezoPlayset.Core;
using DezoPlayset.Rigs.Behaviours;

namespace Tests.Crew;

/// <summary>Watches whether somebody is alive: how far the joints of a body turn to and fro.</summary>
static class Joints
{
    /// <summary>How far all joints of a body turn in so many frames, together and in degrees.</summary>
    public static float TurnsOf(Component body, int frames, Action tick) => Watch(body, frames, tick).Values.Sum(static turns => turns.Most - turns.Least);

    /// <summary>
    /// Asserts that somebody leans, nods and lets the arms swing a little at rest; a laugh moves more of them, and the next tap still more.
    /// </summary>
    public static void AssertAlive(Component body, Action tick)
    {
        Dictionary<Rotatable, (float Least, float Most)> rest = Watch(body, 600, tick);
        foreach (string joint in (string[])["upper", "head", "arm-left", "arm-right"])
        {
            (float least, float most) = rest.First(turned => turned.Key.Name.EndsWith(joint, StringComparison.Ordinal) && !turned.Key.Name.Contains("forearm")).Value;
            Assert.True(most - least is > 1 and < 15, $"The {joint} of {body} turns by {most - least}° at rest.");
        }
        RigBehaviourDriver mind = body.FindBelow<RigBehaviourDriver>()!;
        float still = TurnsOf(body, 40, tick);
        mind.DispatchMessage(new TriggerFaceReactionMessage());
        float laughing = TurnsOf(body, 40, tick);
        mind.DispatchMessage(new TriggerBodyReactionMessage());
        float wobbling = TurnsOf(body, 40, tick);
        Assert.True(still * 1.5f < laughing && laughing * 1.3f < wobbling, $"{body} turns by {still}° at rest, {laughing}° laughing and {wobbling}° at the next tap.");
    }

    static Dictionary<Rotatable, (float Least, float Most)> Watch(Component body, int frames, Action tick)
    {
        // What it only thinks of isn't seen.
        Rotatable[] joints = [.. body.FindAllBelow<Rotatable>().Where(static joint => joint.Name != "dream")];
        Dictionary<Rotatable, (float Least, float Most)> turns = joints.ToDictionary(static joint => joint, static joint => (joint.Degrees, joint.Degrees));
        for (int frame = 0; frame < frames; frame++)
        {
            tick();
            foreach (Rotatable joint in joints)
                turns[joint] = (Math.Min(turns[joint].Least, joint.Degrees), Math.Max(turns[joint].Most, joint.Degrees));
        }
        return turns;
    }
}
