using DezoPlayset.Core;
using DezoPlayset.Looking;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Bird;
using DezoPlayset.Sockets;
using DezoPlayset.Time;
using Packer;
using Packer.Art;

namespace Content.Playset;

/// <summary>Bear, rabbit, bird, hedgehog, pony and cat: pieces like toys, whose parts swing in the joints in which they are drawn.</summary>
sealed class Animals(Workbench bench, PlaysetStage stage, Sounds sounds) : Pieces(bench, stage, sounds)
{
    /// <summary>How large animals are, as a part of how they are drawn. Otherwise none would fit into a car.</summary>
    const float Size = 0.6f;

    const float Bounciness = 0.12f;

    /// <summary>How many hats stay on a head. The next one falls off.</summary>
    const int Hats = 5;

    /// <summary>The animal that stands wherever others sit.</summary>
    const string WhoNeverSits = "pony";

    const string Over = "-over";

    /// <summary>How long a part takes to swing to and fro, and how far it swings out at most; the last word that a part's name has in common with these counts.</summary>
    static readonly Dictionary<string, (float Seconds, float Degrees)> s_Joints = new()
    {
        ["head"] = (0.7f, 8), ["ear"] = (0.5f, 25), ["tail"] = (0.8f, 30), ["arm"] = (0.6f, 22), ["leg"] = (0.65f, 24), ["foot"] = (0.5f, 20),
        ["tip"] = (0.4f, 16), ["end"] = (0.6f, 30), ["bell"] = (0.45f, 25), ["feather"] = (0.6f, 14), ["lock"] = (0.7f, 12), ["forelock"] = (0.55f, 12),
        ["crest"] = (0.4f, 16), ["leaf"] = (0.45f, 16),
    };

    /// <summary>How heavy each animal is. Three small ones are heavier than the bear, two aren't.</summary>
    static readonly Dictionary<string, float> s_Masses = new() { ["bear"] = 2.6f, ["pony"] = 2.3f, ["rabbit"] = 1, ["cat"] = 1, ["bird"] = 0.95f, ["hedgehog"] = 0.95f };

    /// <summary>Drawn parts that are left out: what a child puts on the head takes the hat's place, and the teeth come with the faces.</summary>
    static readonly HashSet<string> s_LeftOut = ["bear-hat", "rabbit-teeth"];

    protected override Piece Make(string name)
    {
        ArtPart drawing = Bench.Drawing(name == "cat" ? "cat" : "characters")[name];
        ArtPart head = Head(drawing);
        Bounds shape = Sized(Shapes.Around(drawing.Parts.Where(static part => !IsShadow(part))));
        // It is held by the scruff.
        float hang = head.Position.Y * Size;
        SceneObject animal = Begin(name, hang, Bounciness);
        (SceneObject body, SceneObject shadow) = AddBody(animal, hang, shape.Max.Y);
        ArtPart? sitting = name == WhoNeverSits ? null : Bench.Drawing(name == "cat" ? "cat" : "meadow-life")[$"{name}-sitting"];
        Author.Add<ButtAnchor>(Below(animal, "seat", sitting is null ? hang : Head(sitting).Position.Y * Size));
        Author.Add<FaceAnchor>(Author.Object("face", animal)).Transform.LocalPosition = new(head.Position.X * Size, 0, 0);

        Dictionary<string, SceneObject> parts = [];
        AddParts(drawing, AddSized("look", body), AddSized("drawn", shadow), parts);
        Follow(parts["head"], parts["body"]);
        if (sitting is null)
            Author.Add<RaiseSittingTail>(parts["tail"]).RaiseAngle = 25;
        else
            new SittingBody(Bench, animal, parts).Add(sitting, head.Position);
        if (name == "bird")
            Author.Add<FlapWhileHanging>(body);
        new Gait(animal, Sounds).Add(name == WhoNeverSits ? parts : null, shape.Max.Y);
        Piece piece = Finish(animal, shape, hang, "land-soft");
        piece.Mass = s_Masses[name];
        HidePlaces(animal, hang, shape);
        Author.Add<TouchAboveSeat>(animal);
        SceneObject mouth = AddMouth(animal, parts["head"], parts["face"]);
        Socket hats = AddHatPlace(piece, parts["head"], head);
        new Mind(Bench, animal, name, parts, new(Bench, name, "faces", name), Sounds).Add(piece.FindBelow<GrabbedLookTarget>()!, mouth, hats);
        // The hedgehog loves the night, when it alone is awake.
        Author.Add<TimeStateSleeper>(animal).SleepTime = name == "hedgehog" ? TimeState.Day : TimeState.Night;
        Dislikes.ThrowAway(animal, Stage, name);
        return piece;
    }

    void AddParts(ArtPart drawing, SceneObject look, SceneObject shadow, Dictionary<string, SceneObject> parts)
    {
        int prefix = drawing.Name.Length + 1;
        SceneObject? legs = null;
        foreach (ArtPart part in drawing.Parts)
        {
            bool isLeg = part.Name.Contains("-leg") || part.Name.Contains("-foot");
            legs = isLeg ? legs ?? AddLegs(look, drawing.Name) : null;
            if (IsShadow(part))
                Bench.Place(part, shadow);
            else if (legs is null)
                AddPart(part, look, prefix, parts);
            else
                AddJoint(part, parts[part.Name[prefix..]] = Bench.PlaceWhole(part, legs), part.Name[prefix..]);
        }
    }

    /// <summary>Adds an object for legs that follow each other in the drawing. While an animal that can sit stands on them, they keep still.</summary>
    static SceneObject AddLegs(SceneObject look, string animal)
    {
        SceneObject legs = Author.Object("legs", look);
        // Who never sits trots.
        if (animal != WhoNeverSits)
            Author.Add<LockStandingLegs>(legs);
        return legs;
    }

    static ArtPart Head(ArtPart drawing) => drawing[$"{drawing.Name}-head"];

    /// <summary>Keeps everything from snapping onto what is behind an animal, while that stands somewhere.</summary>
    public static void HidePlaces(SceneObject animal, float hang, in Bounds shape)
    {
        BoxCollider2D area = Author.Add<BoxCollider2D>(animal);
        (area.Center, area.Size) = (new(0, shape.Center.Y - hang), shape.Size.AsVector2() * 0.8f);
        SocketBlocker blocker = Author.Add<SocketBlocker>(animal);
        (blocker.AllowsEating, blocker.IsPassing) = (true, true);
        Author.Add<HidePlacesBehind>(animal);
    }

    void AddPart(ArtPart part, SceneObject below, int prefix, Dictionary<string, SceneObject> parts)
    {
        if (s_LeftOut.Contains(part.Name))
            return;
        string name = part.Name[prefix..];
        SceneObject placed = parts[name] = Bench.PlaceMesh(part, below);
        // Other faces are shown in place of the drawn one, and these change.
        if (name == "face")
            return;
        foreach (ArtPart inner in part.Parts)
            AddPart(inner, placed, prefix, parts);
        if (name.StartsWith("wing", StringComparison.Ordinal))
            AddWing(placed, part.ToSingleMesh()!.Bounds);
        else if (OwnShape(part) is not null || name == "tail")
            AddJoint(part, placed, name);
    }

    public static void AddJoint(ArtPart part, SceneObject placed, string name)
    {
        string? joint = name.Split('-').LastOrDefault(static word => s_Joints.ContainsKey(word));
        if (joint is not null)
            Springs.Swing(placed, part.ToSingleMesh()!.Bounds.Center.AsVector2(), s_Joints[joint].Seconds, s_Joints[joint].Degrees);
    }

    /// <summary>The shape of a part without the parts on it: its own, or else that of its "-over", which lies over them. None for a mere group, and for an "-over".</summary>
    static Mesh? OwnShape(ArtPart part) =>
        part.Name.EndsWith(Over, StringComparison.Ordinal) ? null : part.Mesh ?? part.Parts.FirstOrDefault(inner => inner.Name == part.Name + Over)?.Mesh;

    /// <summary>Lets a wing beat up and outwards from the angle at which it is drawn.</summary>
    static void AddWing(SceneObject wing, in Bounds shape)
    {
        // The beat is counted from 0, so an object above carries the angle.
        SceneObject joint = Author.Object($"{wing.Name}-joint", wing.Parent);
        (joint.Transform.LocalPosition, joint.Transform.LocalAngles) = (wing.Transform.LocalPosition, wing.Transform.LocalAngles);
        joint.Transform.SiblingIndex = wing.Transform.SiblingIndex;
        wing.Transform.SetParent(joint.Transform, keepScenePosition: false);
        (wing.Transform.LocalPosition, wing.Transform.LocalAngles) = (Vector3.Zero, Vector3.Zero);

        RotationSpring spring = Springs.Swing(wing, shape.Center.AsVector2(), 0.5f, 20);
        wing.Find<PartDriver>()!.Destroy();
        BirdWingFlapper flapper = Author.Add<BirdWingFlapper>(wing);
        flapper.IsInverted = joint.Transform.LocalPosition.X < 0;
        flapper.Range = 45;
        flapper.Period = 14;
        flapper.AmountResponse = 0.12f;
        Author.Add<BirdWingDriver>(wing).Spring = spring;
    }

    /// <summary>Lets a part ride on another one, and feel when that moves.</summary>
    static void Follow(SceneObject part, SceneObject other)
    {
        Author.Add<Moveable>(part);
        Author.Add<PartAnchor>(part).Dock = DockOf(other);
    }

    static PartDock DockOf(SceneObject part)
    {
        PartDriver driver = part.Find<PartDriver>() ?? Author.Add<PartDriver>(part);
        // Before whatever is tied to it.
        driver.DriverPriority = 10;
        return driver.PartDock ??= Author.Add<PartDock>(part);
    }

    /// <summary>
    /// Adds the place of the mouth, which goes along with the head. Food that is let go in front of it is eaten, and crumbs fly from there
    /// over the whole animal.
    /// </summary>
    static SceneObject AddMouth(SceneObject animal, SceneObject head, SceneObject face)
    {
        SceneObject mouth = PlaysetStage.AddLayer("mouth", animal);
        Vector3 place = face.Transform.ToScenePoint(new(0, -0.42f, 0));
        mouth.Transform.Position = place with { Z = mouth.Transform.Position.Z };
        Follow(mouth, head);
        return mouth;
    }

    /// <summary>Adds the place for hats on the head. The more there are, the stiller the head becomes.</summary>
    Socket AddHatPlace(Piece animal, SceneObject head, ArtPart drawing)
    {
        Vector3 top = head.Transform.ToScenePoint(new(0, OwnShape(drawing)!.Bounds.Max.Y - 0.12f, 0));
        Socket hats = Stacks.AddTop(animal, head, animal.Transform.ToLocalPoint(top).AsVector2(), Hats);
        Author.Add<RiggedSocket>(hats.SceneObject).Rotatable = head.Find<Rotatable>();
        Bursts.GiveTo(Bench, Stage, hats, "Stars");
        return hats;
    }

    static SceneObject AddSized(string name, SceneObject below)
    {
        SceneObject made = Author.Object(name, below);
        made.Transform.LocalScale = new(Size, Size, 1);
        return made;
    }

    static Bounds Sized(in Bounds drawn) => new(drawn.Center * Size, drawn.Extents * Size);
}
