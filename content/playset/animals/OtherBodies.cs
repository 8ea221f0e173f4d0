using Content.App;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;
using Packer;
using Packer.Art;

namespace Content.Playset;

/// <summary>Gives an animal the bodies that are drawn for it lying and hanging. Hats, and whoever stands on its head, go over to the head of these.</summary>
/// <param name="usualHead">The head of the body that stands.</param>
sealed class OtherBodies(Workbench bench, SceneObject animal, string name, PartDock? usualHead, Socket hats)
{
    /// <summary>How long a breath takes in sleep, in seconds.</summary>
    const float SleepersBreath = 4;

    /// <summary>Where the nightcaps sit on the drawn heads, in units of the drawing.</summary>
    static readonly Dictionary<string, Vector2> s_Nightcaps = new()
        { ["bear"] = new(-4, 134), ["bird"] = new(4, 96), ["hedgehog"] = new(0, 100), ["pony"] = new(2, 130), ["cat"] = new(0, 110), ["rabbit"] = new(-34, 104) };

    readonly SceneObject m_Usual = animal.Part("swinging/body/look");

    /// <summary>Lets an animal lie while it sleeps, as it is drawn then, with a nightcap.</summary>
    public PoseBehaviour LieDown(CompoundBehaviour state)
    {
        ArtPart drawing = bench.Drawing(name == "cat" ? "cat" : "meadow-life")[$"{name}-asleep"];
        SceneObject whole = animal.Part("swinging/body"), body = Author.Object("breathing", AddOther("lying", whole)), head = PlaceParts(drawing, body, isLoose: false);
        float height = Shapes.Around(drawing.Parts).Max.Y;
        Springs.Breathe(body, height, SleepersBreath, 0.03f);
        AddNightcap(head);
        PoseBehaviour pose = Show(state, body.Parent!, head);
        pose.OtherFace = Author.Object("face", head).Transform;
        pose.OtherFace.LocalPosition = Shapes.Around([drawing[$"{drawing.Name}-head"][$"{drawing.Name}-face"]]).Center;
        pose.Whole = whole.Find<Stretchable>();
        pose.Height = height * m_Usual.Transform.LocalScale.Y / pose.Whole!.UnstretchedSize;
        // In a seat, or in a window, they sleep as they sit.
        (pose.NeedsFloor, pose.Token) = (true, AddNightcap(usualHead!.SceneObject));
        pose.Token.IsActive = false;
        return pose;
    }

    /// <summary>
    /// Lets an animal dangle by its nape, as only the cat is drawn. Its head stays where it is, with the face that it makes, and all else
    /// dangles.
    /// </summary>
    /// <param name="face">On the usual head.</param>
    public PoseBehaviour? Dangle(CompoundBehaviour state, SceneObject face)
    {
        if (!bench.Drawing("cat").Contains($"{name}-carried"))
            return null;
        ArtPart drawing = bench.Drawing("cat")[$"{name}-carried"];
        SceneObject body = AddOther("dangling", animal.Part("swinging")), head = PlaceParts(drawing, body, isLoose: true);
        body.Transform.LocalPosition = -head.Transform.LocalPosition * body.Transform.LocalScale;
        PoseBehaviour pose = Show(state, body, head);
        pose.Face = face;
        return pose;
    }

    SceneObject AddOther(string pose, SceneObject below)
    {
        SceneObject body = Author.Object(pose, below);
        (body.Transform.LocalScale, body.IsActive) = (m_Usual.Transform.LocalScale, false);
        return body;
    }

    /// <summary>Places the parts of a body, and returns its head.</summary>
    SceneObject PlaceParts(ArtPart drawing, SceneObject body, bool isLoose)
    {
        SceneObject head = body;
        foreach (ArtPart part in drawing.Parts)
        {
            bool isHead = part.Name.EndsWith("-head", StringComparison.Ordinal);
            SceneObject placed = isHead && isLoose ? PlaceFaceless(part, body) : bench.PlaceWhole(part, body);
            if (isHead)
                head = placed;
            else if (isLoose && !part.Name.EndsWith("-body", StringComparison.Ordinal))
                Springs.Swing(placed, part.ToSingleMesh()!.Bounds.Center.AsVector2(), 0.6f, 20);
        }
        return head;
    }

    SceneObject PlaceFaceless(ArtPart drawing, SceneObject body)
    {
        SceneObject head = bench.PlaceMesh(drawing, body);
        foreach (ArtPart part in drawing.Parts.Where(static part => !part.Name.EndsWith("-face", StringComparison.Ordinal)))
            bench.PlaceWhole(part, head);
        return head;
    }

    PoseBehaviour Show(CompoundBehaviour state, SceneObject body, SceneObject head)
    {
        PoseBehaviour pose = Author.Add<PoseBehaviour>(state.SceneObject);
        pose.Usual = m_Usual;
        pose.Other = body;
        pose.Carried = hats.Find<PartAnchor>();
        (pose.UsualHead, pose.OtherHead) = (usualHead, Author.Add<PartDock>(head));
        Author.Add<PartDriver>(head).Dock = pose.OtherHead;
        return pose;
    }

    SceneObject AddNightcap(SceneObject head)
    {
        ArtPart drawing = bench.Drawing("meadow-life")[$"nightcap-{name}"];
        SceneObject place = Author.Object("nightcap", head), cap = bench.PlaceMesh(drawing, place);
        Author.Add<OnBareHead>(place).Look = cap;
        cap.Transform.LocalPosition = new(s_Nightcaps[name] / 100, 0);
        foreach (ArtPart tip in drawing.Parts)
            Springs.Swing(bench.PlaceWhole(tip, cap), new(0, -0.2f), 0.8f, 20);
        return place;
    }
}
