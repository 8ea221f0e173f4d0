using Content.App;
using Quillory;
using Quillory.Environment.Weather;

namespace Content.Sky;

/// <summary>What hangs on threads or floats, and moves by itself in its joints.</summary>
static class Mobiles
{
    /// <summary>What moves in each season: the beginning of its name, the joints that sway in it, how far in degrees and in how many seconds, and whether it rises and sinks.</summary>
    static readonly (string Names, (string Joint, float Degrees, float Seconds)[] Joints, bool Floats)[] s_Spring =
        [
            ("hanging-", [("-piece", 5, 5), ("-wing", 16, 1.3f)], false),
            ("swallow-", [("-wing-near", 24, 0.9f), ("-wing-far", -24, 0.9f)], true),
            ("snail", [("-balloon-", 5, 4)], true),
            ("drifter-", [("-rider", 7, 3.4f)], true),
            ("mouse-balloon", [("-basket", 3, 3)], true),
            ("sheep-cloud", [("-head", 5, 3)], true),
            ("cloud-house", [("-ladder", 4, 3.6f)], true),
            ("kite-", [("-tail-1", 9, 2.6f), ("-tail-2", 14, 2.1f)], true),
            ("washing-line", [("-piece-", 6, 2.8f)], false),
            ("birdhouse-2", [("-box", 4, 4)], false),
        ],
        s_Winter =
        [
            ("winter-hanging-", [("-piece", 5, 5)], false),
            ("winter-birdhouse-", [("-house", 4, 4)], false),
            ("winter-parcel-", [], true),
            ("winter-owl-", [("-wing-near", 20, 1.6f), ("-wing-far", -20, 1.6f)], true),
            ("winter-balloon", [("-basket", 3, 3), ("-ear-", 5, 2.2f)], true),
        ];

    /// <summary>The parts of these things that are clouds, and turn grey with all others.</summary>
    static readonly string[] s_Clouds = ["sheep-cloud-body", "sheep-cloud-front", "cloud-house-cloud"];

    public static void AddTo(Land land)
    {
        int count = 0;
        foreach ((string names, (string, float, float)[] joints, bool floats) in land.Season == MenuButtonType.Spring ? s_Spring : s_Winter)
        {
            foreach (string part in land.Parts.Where(part => part.StartsWith(names) && !land.IsTaken(part)).ToArray())
            {
                SceneObject thing = land.Jointed(part);
                foreach ((string joint, float degrees, float seconds) in joints)
                    Sway(thing, joint, degrees, seconds, ++count * 0.37f % 1);
                if (floats)
                    Author.Add<BobBehaviour>(thing);
                Eyes.Open(land, thing);
                Faces.Greet(thing);
                foreach (Transform cloud in thing.FindAllBelow<Transform>().Where(static part => s_Clouds.Contains(part.Name)))
                    Weather.Follow<CloudColorController>(cloud.SceneObject);
            }
        }
    }

    /// <summary>
    /// Lets the parts of a thing sway that are called like the joint, but only those that rest upright: the sway sets the angle.
    /// </summary>
    public static void Sway(SceneObject thing, string joint, float degrees, float seconds, float phase, float bob = 0)
    {
        foreach (Transform part in thing.FindAllBelow<Transform>().Where(part => part.Name.Contains(joint) && part.LocalRotation == Quaternion.Identity))
            part.SceneObject.Sway(degrees, seconds, bob, phase);
    }
}
