namespace DezoCrew.Creator.Views.Controls;

public enum HorizontalAlign { Left = 0, Centre = 1, Right = 2 }
public enum VerticalAlign { Top = 0, Middle = 1, Bottom = 2 }

/// <summary>Keeps something at an edge, in a corner or in the middle of the screen, whatever its shape.</summary>
public sealed partial class ScreenEdgePositioner : Component
{
    static readonly float[] s_HorizontalAlignPositions = [0, 0.5f, 1], s_VerticalAlignPositions = [1, 0.5f, 0];

    /// <summary>What is placed. Unless it is set: the component's own object.</summary>
    [SceneData, Find] public partial Transform? TargetTransform { get; set; }
    [SceneData] public partial Camera? Camera { get; set; }
    [SceneData] public HorizontalAlign Horizontal { get; set; }
    [SceneData] public VerticalAlign Vertical { get; set; }

    /// <summary>The place on the screen that an alignment means, from 0 to 1 each way, as a camera's viewport has it.</summary>
    public static Vector2 GetNormalizedPosition(HorizontalAlign horizontal, VerticalAlign vertical) =>
        new(s_HorizontalAlignPositions[(int)horizontal], s_VerticalAlignPositions[(int)vertical]);

    public void UpdatePosition()
    {
        if (Camera is not { } camera || TargetTransform is not { } target)
            return;
        Vector3 place = camera.ViewportToScene(GetNormalizedPosition(Horizontal, Vertical).AsVector3()) with { Z = target.Position.Z };
        if (target.Position != place)
            target.Position = place;
    }

    protected override void Start() => UpdatePosition();
    protected override void Update() => UpdatePosition();
}
