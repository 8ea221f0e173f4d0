using Content.App;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Bird;
using Packer;
using Packer.Art;

namespace Content.Playset;

/// <summary>Gives an animal that sits another body and other legs, below the same head and between the same arms.</summary>
/// <param name="parts">Of the body that stands, by their names without the animal's.</param>
sealed class SittingBody(Workbench bench, SceneObject animal, Dictionary<string, SceneObject> parts)
{
    readonly SceneObject m_Look = animal.Part("swinging/body/look");

    /// <param name="head">Where it is in the drawing of the body that stands.</param>
    public void Add(ArtPart drawing, Vector2 head)
    {
        Vector2 way = head - drawing[$"{drawing.Name}-head"].Position;
        HashSet<SceneObject> shared = [];
        List<Transform> sitting = [];
        SceneObject? legs = null;
        int place = 0;
        foreach (ArtPart part in drawing.Parts)
        {
            string name = part.Name[(drawing.Name.Length + 1)..];
            bool isLeg = name.StartsWith("leg", StringComparison.Ordinal) || name.StartsWith("foot", StringComparison.Ordinal);
            if (IsShared(name))
            {
                if (parts.TryGetValue(name, out SceneObject? known))
                {
                    SceneObject top = TopOf(known);
                    shared.Add(top);
                    place = top.Transform.SiblingIndex + 1;
                }
                continue;
            }
            if (name == "shadow")
                continue;
            if (isLeg && legs is null)
                legs = AddLegs(place++);
            SceneObject placed = bench.PlaceWhole(part, isLeg ? legs! : m_Look);
            placed.Transform.LocalPosition += way.AsVector3();
            if (!isLeg)
                placed.Transform.SiblingIndex = place++;
            Animals.AddJoint(part, placed, name);
            sitting.Add(placed.Transform);
        }
        sitting.Add(AddRide().Transform);
        foreach (Transform part in sitting)
            part.SceneObject.IsActive = false;
        PoseParts body = Author.Add<PoseParts>(m_Look);
        (body.Pose, body.Parts) = (Pose.Sitting, [.. sitting]);
        body.Others = [.. m_Look.Transform.Children.Where(part => !shared.Contains(part.SceneObject) && part.SceneObject != legs && !sitting.Contains(part))];
    }

    static bool IsShared(string name) =>
        name == "head" || name.StartsWith("arm", StringComparison.Ordinal) || name.StartsWith("wing", StringComparison.Ordinal) || name is "scarf" or "collar" or "hat";

    /// <summary>Adds a group for the legs of the animal that sits. A seat that has no room for them hides them.</summary>
    SceneObject AddLegs(int place)
    {
        SceneObject legs = Author.Object("sitting legs", m_Look);
        legs.Transform.SiblingIndex = place;
        Author.Add<TiltSittingLegs>(legs).LegVisualsRoots = [legs.Transform, m_Look.Part("legs").Transform];
        return legs;
    }

    /// <summary>The object right below the look in which a part hangs: some have a joint of their own.</summary>
    SceneObject TopOf(SceneObject part)
    {
        while (part.Parent != m_Look)
            part = part.Parent!;
        return part;
    }

    /// <summary>Lets the animal throw up its arms on a fast ride, each as far as it is still down.</summary>
    SceneObject AddRide()
    {
        SceneObject ride = Author.Object("ride", m_Look);
        RaiseArmsWhenFast joy = Author.Add<RaiseArmsWhenFast>(ride);
        if (parts.TryGetValue("arm-left", out SceneObject? left))
            (joy.Arms, joy.Angles) = ([left.Find<RotationSpring>(), parts["arm-right"].Find<RotationSpring>()], [-120, animal.Name is "rabbit" or "cat" ? 15 : 120]);
        joy.Wings = m_Look.FindAllBelow<BirdWingFlapper>();
        return ride;
    }
}
