using DezoPlayset.Core;

namespace DezoPlayset.Spots.Common;

/// <summary>The lid of a box: it turns on its hinge as a panel slides, and what is in the box comes up. In a closed box nothing happens.</summary>
public sealed partial class PanelLid : Component
{
    const float Smallest = 0.05f;

    /// <summary>The panel that turns the lid. At its upper stop the box is closed.</summary>
    [SceneData] public partial SlidingPanel? Panel { get; set; }

    /// <summary>How far the lid turns, in degrees.</summary>
    [SceneData] public float Angle { get; set; }

    /// <summary>What is in the box. It grows from its origin when the lid opens.</summary>
    [SceneData] public partial SceneObject? Contents { get; set; }

    Moveable? Body => Panel?.Moveable;

    protected override void Enabled() => Show();

    [ListensTo(nameof(Body))]
    void OnDidMove(Moveable moved, Vector2 delta) => Show();

    void Show()
    {
        float open = 1 - (Panel?.Progress ?? 1);
        Transform.LocalAngles = new(0, 0, Angle * open);
        if (Contents is not { } contents)
            return;
        contents.IsActive = open > Smallest;
        contents.Transform.LocalScale = new(Math.Max(Smallest, open), Math.Max(Smallest, open), 1);
    }
}
