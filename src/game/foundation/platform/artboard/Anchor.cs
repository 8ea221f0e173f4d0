namespace DezoLayout;

/// <summary>Keeps the same corner or edge of an element at a corner or edge of what can be seen, with a margin in points.</summary>
public sealed partial class Anchor : ArtboardElement
{
    public enum Alignments { TopLeft, TopCenter, TopRight, BottomLeft, BottomCenter, BottomRight }

    [SceneData] public Alignments Alignment { get; set; }

    /// <summary>Whether each kind of device has its own margin. Without it, the phone's serves for all devices.</summary>
    [SceneData] public bool IsDeviceSpecific { get; set; }

    [SceneData] public Vector2 MarginInPointsKindle { get; set; }
    [SceneData] public Vector2 MarginInPointsPad { get; set; }
    [SceneData] public Vector2 MarginInPointsPhone { get; set; }

    public Vector2 MarginInPoints => !IsDeviceSpecific || ScreenUtility.IsPhone
        ? MarginInPointsPhone
        : ScreenUtility.IsKindle ? MarginInPointsKindle : MarginInPointsPad;

    /// <summary>The margin on this device, in units of the artboard.</summary>
    public Vector2 Margin => MarginInPoints * (ArtboardHeight / ScreenUtility.HeightInPoints);

    public Vector2 TopLeft => PointOn(Artboard.Bounds, Alignments.TopLeft, Margin);
    public Vector2 TopCenter => PointOn(Artboard.Bounds, Alignments.TopCenter, Margin);
    public Vector2 TopRight => PointOn(Artboard.Bounds, Alignments.TopRight, Margin);
    public Vector2 BottomLeft => PointOn(Artboard.Bounds, Alignments.BottomLeft, Margin);
    public Vector2 BottomCenter => PointOn(Artboard.Bounds, Alignments.BottomCenter, Margin);
    public Vector2 BottomRight => PointOn(Artboard.Bounds, Alignments.BottomRight, Margin);

    public override void Apply()
    {
        Vector2 step = PointOn(Artboard.Bounds, Alignment, Margin) - PointOn(Bounds, Alignment, default);
        Transform.Position += new Vector3(step, 0);
    }

    protected override void Reset()
    {
        base.Reset();
        (Alignment, IsDeviceSpecific) = (Alignments.TopLeft, false);
        MarginInPointsKindle = MarginInPointsPad = MarginInPointsPhone = default;
    }

    static Vector2 PointOn(Bounds box, Alignments at, Vector2 margin) => new(
        at switch
        {
            Alignments.TopLeft or Alignments.BottomLeft => box.Min.X + margin.X,
            Alignments.TopRight or Alignments.BottomRight => box.Max.X - margin.X,
            _ => box.Center.X,
        },
        at is Alignments.TopLeft or Alignments.TopCenter or Alignments.TopRight ? box.Max.Y - margin.Y : box.Min.Y + margin.Y);
}
