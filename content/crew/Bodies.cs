using Content.Playset;
using DezoCore.Depth;
using DezoCrew.Rigs;
using DezoCrew.Rigs.PostProcessors;
using DezoCrew.Rigs.Watchers;
using DezoPlayset.Core;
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

    /// <summary>From the ground to the neck, and from there to where the origins of what is worn on the head are.</summary>
    static readonly Dictionary<string, float> s_Necks = new() { ["round"] = 1.72f, ["tall"] = 2.26f, ["small"] = 1.4f };
    public static readonly Vector2 HeadTop = new(0, 1.6f), Eyes = new(0, 0.62f);

    /// <summary>How long a joint takes to swing to and fro, and how far it swings out.</summary>
    static readonly Dictionary<string, (float Seconds, float Degrees)> s_Joints = new()
    {
        ["leg"] = (0.6f, 24), ["shin"] = (0.5f, 16), ["torso"] = (0.5f, 6), ["arm"] = (0.7f, 40), ["elbow"] = (0.5f, 24), ["forearm"] = (0.45f, 24), ["hand"] = (0.4f, 12),
    };

    readonly Dictionary<string, SceneObject> m_Joints = [];
    readonly Dictionary<string, CrewSlot> m_Slots = [];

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

        SceneObject standing = AddLayer("standing", body);
        Springs.Squash(standing, neck.Y + HeadTop.Y);
        SceneObject legs = AddLayer("Legs", standing);
        foreach (string side in (string[])["left", "right"])
        {
            AddJoints(drawing[$"build-{build}-leg-{side}"], legs, priority: 6);
            AddSlots(legs, $"leg-{side}", $"shin-{side}");
        }
        // Breathes above the hips.
        SceneObject upper = AddLayer("upper", standing);
        upper.Transform.LocalPosition += hips.AsVector3();
        Springs.Breathe(upper, neck.Y + HeadTop.Y - hips.Y, build == "tall" ? 3.3f : build == "round" ? 3 : 2.7f, 0.012f);
        upper.Find<PartDriver>()!.DriverPriority = 9;

        SceneObject head = m_Joints["head"] = Author.Object("head", upper);
        head.Transform.LocalPosition = (neck - hips).AsVector3();
        Springs.Swing(head, HeadTop, 0.8f, 8);
        AddDock(head, priority: 5);

        AddHeadSlots(upper, (Slots.CoverBack, default), (Slots.HairBack, default));
        SceneObject torso = AddLayer("chest", upper);
        AddJoints(drawing[$"build-{build}-torso"], torso, priority: 6);
        m_Joints["torso"].Transform.LocalPosition = default;
        AddSlots(torso, Slots.Torso);
        foreach (string side in (string[])["left", "right"])
        {
            ArtPart arm = drawing[$"build-{build}-arm-{side}"];
            SceneObject layer = AddLayer($"clothed arm-{side}", upper);
            AddJoints(arm, layer, priority: 6);
            m_Joints[$"arm-{side}"].Transform.LocalPosition -= hips.AsVector3();
            AddSlots(layer, $"sleeve-{side}", $"elbow-{side}", $"cuff-{side}");
        }
        AddHeadSlots(upper, (Slots.HairLow, default), (Slots.HairTop, default), (Slots.Head, default), (Slots.SkinFeature, Eyes), (Slots.Glasses, Eyes),
            (Slots.HairFront, default), (Slots.CoverFront, default), (Slots.Hat, HeadTop));
        AddHidingRules(body);
        Dyes.AddTo(body);
    }

    /// <summary>A hat presses the hair down, and coverings hide all of it.</summary>
    void AddHidingRules(SceneObject body)
    {
        CrewExclusiveSlotManager hat = Author.Add<CrewExclusiveSlotManager>(body);
        (hat.PrimarySlot, hat.SecondarySlots) = (m_Slots[Slots.Hat], [m_Slots[Slots.HairTop]]);
        CrewSlotWatcher low = Author.Add<CrewSlotWatcher>(body), cover = Author.Add<CrewSlotWatcher>(body);
        (low.Slot, low.TargetObjects) = (m_Slots[Slots.Hat], [m_Slots[Slots.HairLow].SceneObject]);
        // Only what covers the whole head has something behind it.
        (cover.Slot, cover.IsInverted) = (m_Slots[Slots.CoverBack], true);
        cover.TargetObjects = [.. ((string[])[Slots.HairBack, Slots.HairTop, Slots.HairFront]).Select(slot => m_Slots[slot].SceneObject)];
    }

    /// <summary>Each part of the drawing turns in the joint of the one that holds it.</summary>
    void AddJoints(ArtPart part, SceneObject below, int priority)
    {
        string name = part.Name.Split('-', 3)[2];
        SceneObject joint = m_Joints[name] = bench.PlaceMesh(part, below);
        Underwear.Bleach(bench, joint);
        (float seconds, float degrees) = s_Joints[name.Split('-')[0]];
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

    /// <summary>Whoever is tied to the joint follows once it has been moved.</summary>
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

    /// <param name="place">Seen from the joint.</param>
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
