using Content.App;
using Content.Playset;
using DezoCore.Depth;
using DezoCrew.Playset;
using DezoCrew.Rigs;
using DezoCrew.Rigs.PostProcessors;
using DezoCrew.Rigs.Watchers;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using Packer;
using Packer.Art;

namespace Content.Crew;

/// <summary>
/// The three bodies: joints on springs, and a slot for everything that can be worn. Slots lie in the order in which a child puts
/// things on, from the back to the front; how what they hold moves is up to their docks, which are the joints.
/// </summary>
sealed class Bodies(Workbench bench)
{
    public static readonly string[] Builds = ["round", "tall", "small"];

    public static float NeckOf(string build) => s_Necks[build];

    /// <summary>How high above the ground the neck of each body is.</summary>
    static readonly Dictionary<string, float> s_Necks = new() { ["round"] = 1.72f, ["tall"] = 2.26f, ["small"] = 1.4f };

    /// <summary>Where the origins of hats and of glasses are, seen from the neck.</summary>
    public static readonly Vector2 HeadTop = new(0, 1.6f), Eyes = new(0, 0.62f);

    /// <summary>How long a joint takes to swing to and fro, and how far it swings out.</summary>
    static readonly Dictionary<string, (float Seconds, float Degrees)> s_Joints = new()
    {
        ["leg"] = (0.6f, 24), ["shin"] = (0.5f, 16), ["torso"] = (0.5f, 6), ["arm"] = (0.7f, 40), ["elbow"] = (0.5f, 24), ["forearm"] = (0.45f, 24), ["hand"] = (0.4f, 12),
    };

    /// <summary>How far each body draws up its knees in a seat, in scene units at the size in which it is drawn.</summary>
    static readonly Dictionary<string, float> s_Knees = new() { ["round"] = 0.12f, ["tall"] = 0.38f, ["small"] = 0.04f };

    /// <summary>How far trousers reach below the thighs in them, in scene units at the size in which they are drawn.</summary>
    const float Trousers = 0.04f;

    /// <summary>How far the joints of legs and arms turn outwards in a wheelchair, in degrees.</summary>
    static readonly (string[] Joints, float Angle)[] s_Seated = [(["leg"], 12), (["shin"], -8), (["arm"], 26), (["elbow", "forearm"], -13)];

    /// <summary>The names of the three shapes of a hand, of which one is seen at a time.</summary>
    public const string RestingHand = "resting", OpenHand = "open", HoldingHand = "hold";

    const string Thigh = "thigh";

    /// <summary>The names of the objects of a body that aren't moved by its head.</summary>
    public static readonly string[] BelowTheHead = ["Legs", "chest", "arms", "raised arms"];

    static readonly string[] s_Sides = ["left", "right"];

    /// <summary>The names of the objects of a body that lie below clothes.</summary>
    public static readonly string[] Skin = [.. Builds.SelectMany(static build =>
        (string[])[$"build-{build}-torso", .. s_Sides.SelectMany(side => (string[])[StepsOf($"build-{build}-leg-{side}"), StepsOf($"build-{build}-arm-{side}")])])];

    readonly Dictionary<string, SceneObject> m_Joints = [];
    readonly Dictionary<string, CrewSlot> m_Slots = [];
    Walk m_Walk = null!;

    public static void AddTo(Workbench bench, PartShelf shelf)
    {
        foreach (string build in Builds)
            shelf.Add(IdentifierOf(build), body => new Bodies(bench).Fill(body, build));
    }

    public static string IdentifierOf(string build) => $"body-{build}";

    void Fill(SceneObject body, string build)
    {
        ArtPart drawing = bench.Drawing("crew-parts")[$"build-{build}"];
        Vector2 neck = new(0, s_Necks[build]), hips = new(0, drawing[$"build-{build}-torso"].Position.Y);
        Author.Add<Moveable>(body);
        Author.Add<RigDriver>(body);
        Author.Add<FootAnchor>(Author.Object("feet", body));
        Author.Add<ButtAnchor>(Author.Object("seat", body)).Transform.LocalPosition = hips.AsVector3();

        m_Walk = new Walk(body);
        SceneObject standing = AddLayer("standing", body);
        Springs.Squash(standing, neck.Y + HeadTop.Y);
        // Behind the legs as well: on small bodies, long hair reaches down to them.
        SceneObject behind = AddLayer("behind", standing), legs = AddLayer("Legs", standing);
        foreach (string side in s_Sides)
        {
            AddLimb(drawing[$"build-{build}-leg-{side}"], legs, default, start: side == "left" ? 0 : 0.5f);
            AddSlots(legs, $"leg-{side}", $"shin-{side}");
        }
        // The upper body breathes above the hips.
        SceneObject upper = AddLayer("upper", standing);
        upper.Transform.LocalPosition += hips.AsVector3();
        Springs.Breathe(upper, neck.Y + HeadTop.Y - hips.Y, build == "tall" ? 3.3f : build == "round" ? 3 : 2.7f, 0.012f);
        upper.Find<PartDriver>()!.DriverPriority = 9;
        // It leans to one side and to the other, and what shakes it leaves the legs alone.
        Springs.Swing(upper, new(0, neck.Y - hips.Y), 1.6f, 4);
        upper.Find<RotatingMotionReactor>()!.Destroy();
        Author.Add<Moveable>(upper);

        SceneObject head = m_Joints["head"] = Author.Object("head", upper);
        head.Transform.LocalPosition = (neck - hips).AsVector3();
        Springs.Swing(head, HeadTop, 0.8f, 8);
        AddDock(head, priority: 5);

        AddHeadSlots(behind, (Slots.CoverBack, default), (Slots.HairBack, default));
        SceneObject torso = AddLayer("chest", upper);
        AddJoints(drawing[$"build-{build}-torso"], torso, priority: 6);
        m_Joints["torso"].Transform.LocalPosition = default;
        AddSlots(torso, Slots.Torso);
        SceneObject hanging = AddLayer("arms", upper);
        foreach (string side in s_Sides)
        {
            SceneObject arm = AddLayer($"arm-{side}", hanging);
            AddLimb(drawing[$"build-{build}-arm-{side}"], arm, hips, start: side == "left" ? 0.5f : 0);
            AddSlots(arm, $"sleeve-{side}", $"elbow-{side}", $"cuff-{side}");
        }
        AddHeadSlots(upper, (Slots.HairLow, default), (Slots.HairTop, default), (Slots.Head, default), (Slots.SkinFeature, Eyes), (Slots.Glasses, Eyes),
            (Slots.HairFront, default));
        // Before hair and face, but behind a scarf that falls over the shoulders, or arms would grow out of the cloth.
        SceneObject raised = AddLayer("raised arms", upper);
        AddHeadSlots(upper, (Slots.CoverFront, default), (Slots.Hat, HeadTop));
        AddRaising(build, hanging.Find<Layer>()!, raised.Find<Layer>()!);
        AddSeatedPose(body, s_Knees[build], thigh: Trousers - drawing[$"build-{build}-leg-left"].Mesh!.Bounds.Min.Y);
        AddHidingRules(body);
        new Moods(bench, body, m_Joints).Add(m_Slots[Slots.Head], m_Slots[Slots.CoverFront], AddMouth(upper));
        Dyes.AddTo(body);
    }

    /// <summary>
    /// Adds the place of the mouth, which goes along with the head. Food that is let go in front of it is eaten, and crumbs fly from there.
    /// </summary>
    SceneObject AddMouth(SceneObject upper)
    {
        SceneObject mouth = AddLayer("mouth", upper);
        Vector3 place = m_Joints["head"].Transform.ToScenePoint((Eyes - new Vector2(0, 0.4f)).AsVector3());
        mouth.Transform.Position = place with { Z = mouth.Transform.Position.Z };
        Author.Add<Moveable>(mouth);
        Author.Add<PartAnchor>(mouth).Dock = m_Joints["head"].Find<MoveableDock>();
        return mouth;
    }

    void AddRaising(string build, Layer hanging, Layer raised)
    {
        foreach (string side in s_Sides)
        {
            SceneObject wrist = m_Joints[$"hand-{side}"];
            foreach (string hand in (string[])[OpenHand, HoldingHand])
            {
                SceneObject other = bench.PlaceWhole(bench.Drawing("crew-parts")[$"hand-{hand}-{build}"], wrist);
                other.Name = hand;
                other.Transform.LocalPosition = default;
                other.IsActive = false;
                // These hands are drawn for the right side.
                other.Transform.LocalScale = new(side == "left" ? -1 : 1, 1, 1);
            }
            SceneObject arm = m_Joints[$"arm-{side}"];
            RaisedArm raising = Author.Add<RaisedArm>(arm);
            raising.Arm = arm.Find<Rotatable>();
            raising.Whole = arm.FindAbove<Layer>();
            raising.Hanging = hanging;
            raising.Raised = raised;
            (raising.Covering, raising.Scarf) = (m_Slots[Slots.CoverFront], Headwear.Scarf);
            (raising.Hand, raising.OpenHand) = (wrist.Part(RestingHand), wrist.Part(OpenHand));
        }
    }

    /// <summary>Adds how the body sits. In a wheelchair, legs stand apart with the knees drawn up, and hands lie on the wheels.</summary>
    /// <param name="thigh">How far thighs and trousers reach below the hips. Whoever sits on the ground has the hips so high above it, or thighs would look out below the shoes.</param>
    void AddSeatedPose(SceneObject body, float knees, float thigh)
    {
        foreach ((string[] joints, float angle) in s_Seated)
        {
            MountedRigPostProcessor pose = Author.Add<MountedRigPostProcessor>(body);
            (pose.LegsRoot, pose.LegTiltAngle) = (body.Part("standing/Legs").Transform, angle);
            pose.LegSprings = [.. joints.SelectMany(static joint => s_Sides.Select(side => $"{joint}-{side}")).Select(joint => m_Joints[joint].Find<RotationSpring>())];
        }
        MountedKnees drawn = Author.Add<MountedKnees>(body);
        (drawn.Way, drawn.ThighLength) = (knees, -m_Joints["shin-left"].Transform.LocalPosition.Y);
        drawn.Thighs = [.. s_Sides.Select(side => m_Joints[$"leg-{side}"].Part(Thigh).Transform)];
        drawn.Parts = [body.Part("feet").Transform, .. s_Sides.SelectMany(side => (Transform[])[m_Joints[$"shin-{side}"].Transform, m_Slots[$"shin-{side}"].Transform])];
        SceneObject standing = body.Part("standing");
        SittingFriend sitting = Author.Add<SittingFriend>(body);
        (sitting.Body, sitting.Depth) = (standing.Transform, body.Part("seat").Transform.LocalPosition.Y - thigh);
        SceneObject ride = Author.Object("ride", body);
        RaiseArmsWhenFast joy = Author.Add<RaiseArmsWhenFast>(ride);
        joy.Arms = [m_Joints["arm-left"].Find<RotationSpring>(), m_Joints["arm-right"].Find<RotationSpring>()];
        joy.Angles = [-80, 80];
        ride.IsActive = false;
        PoseParts riding = Author.Add<PoseParts>(body);
        (riding.Pose, riding.Parts) = (Pose.Sitting, [ride.Transform]);
        // Some seats have no room for legs.
        Author.Add<TiltSittingLegs>(Author.Object("hidden legs", body)).LegVisualsRoots = [standing.Part("Legs").Transform];
    }

    /// <summary>Lets a hat press down what is below it, and what covers the whole head hide all hair.</summary>
    void AddHidingRules(SceneObject body)
    {
        HairUnderHats hats = Author.Add<HairUnderHats>(body);
        hats.High = m_Slots[Slots.HairTop];
        hats.Low = m_Slots[Slots.HairLow];
        hats.Back = m_Slots[Slots.HairBack];
        hats.Front = m_Slots[Slots.HairFront];
        hats.Covering = m_Slots[Slots.CoverFront];
        (hats.Hat, hats.Nightcap) = (m_Slots[Slots.Hat], AddNightcap(m_Slots[Slots.Hat].SceneObject.Parent!));
        // Only what covers the whole head has something behind it.
        CrewSlotWatcher cover = Author.Add<CrewSlotWatcher>(body);
        (cover.Slot, cover.IsInverted) = (m_Slots[Slots.CoverBack], true);
        cover.TargetObjects = [.. Slots.Hair.Select(slot => m_Slots[slot].SceneObject)];
    }

    /// <summary>Adds the nightcap in which a bare head sleeps, the same as the bear's. It lies over all hair, and turns with the head.</summary>
    SceneObject AddNightcap(SceneObject upper)
    {
        SceneObject top = AddLayer("nightcap", upper);
        Vector3 place = m_Joints["head"].Transform.ToScenePoint((HeadTop - new Vector2(0, 0.2f)).AsVector3());
        top.Transform.Position = place with { Z = top.Transform.Position.Z };
        Author.Add<Moveable>(top);
        MoveableAnchor anchor = Author.Add<MoveableAnchor>(top);
        anchor.Dock = m_Joints["head"].Find<MoveableDock>();
        anchor.PositionTracking = 1;
        anchor.RotationTracking = 1;
        SceneObject cap = bench.PlaceWhole(bench.Drawing("meadow-life")["nightcap-bear"], top);
        (cap.Transform.LocalPosition, cap.IsActive) = (default, false);
        return cap;
    }

    /// <param name="origin">The origin of the layer, seen from the ground.</param>
    void AddLimb(ArtPart drawing, SceneObject layer, Vector2 origin, float start)
    {
        AddJoints(drawing, m_Walk.AddJoint(StepsOf(drawing.Name), layer, drawing.Position - origin, isLeg: origin == default, start), priority: 6);
        m_Joints[NameOf(drawing)].Transform.LocalPosition = default;
    }

    static string StepsOf(string limb) => $"{limb} steps";

    /// <summary>The name that a part has on every body: "arm-left" for "build-round-arm-left".</summary>
    static string NameOf(ArtPart part) => part.Name.Split('-', 3)[2];

    /// <summary>Adds a joint for a part of the drawing, and below it one for each part inside.</summary>
    void AddJoints(ArtPart part, SceneObject below, int priority)
    {
        string name = NameOf(part);
        string kind = name.Split('-')[0];
        SceneObject joint = m_Joints[name] = kind switch
        {
            "hand" => PlaceApart(part, below, RestingHand),
            "leg" => PlaceApart(part, below, Thigh),
            _ => bench.PlaceMesh(part, below),
        };
        Underwear.Bleach(bench, joint);
        (float seconds, float degrees) = s_Joints[kind];
        Springs.Swing(joint, part.ToSingleMesh()!.Bounds.Center.AsVector2(), seconds, degrees);
        AddDock(joint, priority);
        foreach (ArtPart inner in part.Parts)
        {
            if (inner.Name.EndsWith("-over", StringComparison.Ordinal))
                bench.PlaceMesh(inner, joint);
            else
                AddJoints(inner, joint, priority - 1);
        }
    }

    /// <summary>Places what is seen of a joint on an object of its own: another hand can take its place, and a thigh grows short without the shin.</summary>
    SceneObject PlaceApart(ArtPart drawing, SceneObject below, string name)
    {
        SceneObject joint = Author.Object(drawing.Name, below), look = bench.PlaceMesh(drawing, joint);
        (joint.Transform.LocalPosition, look.Name) = (look.Transform.LocalPosition, name);
        look.Transform.LocalPosition = default;
        return joint;
    }

    /// <summary>Adds a dock to a joint. Whatever is tied to it follows once the joint has been moved.</summary>
    static void AddDock(SceneObject joint, int priority)
    {
        PartDriver driver = joint.Find<PartDriver>()!;
        (driver.Dock, driver.DriverPriority) = (Author.Add<MoveableDock>(joint), priority);
    }

    void AddSlots(SceneObject layer, params ReadOnlySpan<string> slots)
    {
        foreach (string slot in slots)
            AddSlot(layer, slot, m_Joints[Slots.Clothes.First(place => place.Slot == slot).Joint], default);
    }

    void AddHeadSlots(SceneObject layer, params ReadOnlySpan<(string Slot, Vector2 Place)> slots)
    {
        foreach ((string slot, Vector2 place) in slots)
            AddSlot(layer, slot, m_Joints["head"], place);
    }

    /// <param name="place">Where the slot is, seen from the joint.</param>
    void AddSlot(SceneObject layer, string name, SceneObject joint, Vector2 place)
    {
        SceneObject made = AddLayer(name, layer);
        Vector3 at = layer.Transform.ToLocalPoint(joint.Transform.ToScenePoint(place.AsVector3()));
        made.Transform.LocalPosition = at with { Z = made.Transform.LocalPosition.Z };
        CrewSlot slot = m_Slots[name] = Author.Add<CrewSlot>(made);
        (slot.SlotIdentifierInfo, slot.Dock) = (Slots.Of(name), joint.Find<MoveableDock>());
    }

    static SceneObject AddLayer(string name, SceneObject below) => PlaysetStage.AddLayer(name, below);
}
