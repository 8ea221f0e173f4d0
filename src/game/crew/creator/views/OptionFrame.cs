using DezoCrew.Identifiers;
using DezoCrew.Rigs;
using DezoPlayset.Utils;

namespace DezoCrew.Creator.Views;

/// <summary>Shows, of each character in the list beside it, what the step is about, as large as a cell.</summary>
public sealed partial class OptionFrame : Component
{
    /// <summary>The part of its depth that an option keeps: characters are deep, and cards lie close to each other.</summary>
    const float Depth = 0.01f;

    /// <summary>What is put around each option, and answers a finger.</summary>
    [SceneData] public partial SceneObject? Template { get; set; }

    /// <summary>The slot that is looked at. Without one: the ground below the character.</summary>
    [SceneData] public partial SlotIdentifierInfo? Slot { get; set; }

    /// <summary>The middle of what is shown, seen from the slot.</summary>
    [SceneData] public Vector2 Center { get; set; }

    /// <summary>The width and height of what fills a cell, in the character's own units. Whoever needs more room, for a high hat perhaps, is shown smaller.</summary>
    [SceneData] public float Size { get; set; } = 1;

    /// <summary>The part of a cell in which a character has to stay, seen from its middle and with the cell one unit large: what marks the chosen cell lies around it.</summary>
    [SceneData] public Rect Opening { get; set; } = new(-0.5f, -0.5f, 1, 1);

    /// <summary>The names of those objects of a character that would only be in the way.</summary>
    [SceneData] public List<string> Hidden { get; set; } = [];

    /// <summary>Puts the option into a frame that is one unit large, and returns that.</summary>
    public SceneObject Put(SceneObject option)
    {
        // Awake and still on the stage, or it couldn't be measured: only there, what is worn hides what lies below it. Nobody sees it yet.
        option.IsActive = true;
        if (Hidden.Count > 0)
        {
            foreach (Transform part in option.FindAllBelow<Transform>(includeInactive: true))
                part.SceneObject.IsActive &= !Hidden.Contains(part.Name);
        }
        (Vector2 center, float size) = (Center, Size);
        if (Slot is { } slot && Array.Find(option.FindAllBelow<CrewSlot>(includeInactive: true), found => found.Identifier == slot.Identifier) is { } shown)
            center += option.Transform.ToLocalPoint(shown.Transform.Position).AsVector2();
        Bounds seen = option.CalculateLocalMeshBounds2D();
        float needed = Math.Max(seen.Size.X / Opening.Width, seen.Size.Y / Opening.Height);
        if (needed > size)
            (center, size) = (seen.Center.AsVector2(), needed);
        // Where there is room enough, it may still stick out on one side.
        center = Vector2.Clamp(center, seen.Max.AsVector2() - size * Opening.Max, seen.Min.AsVector2() - size * Opening.Min);

        SceneObject framed = Template?.CopyOffStage() ?? SceneObject.OffStage(), lens = new("lens", framed);
        framed.Name = option.Name;
        lens.Transform.LocalScale = new(1 / size, 1 / size, Depth);
        option.Transform.SetParent(lens.Transform, keepScenePosition: false);
        option.Transform.LocalPosition = -center.AsVector3();
        return framed;
    }
}
