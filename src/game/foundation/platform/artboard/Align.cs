namespace DezoLayout;

public enum AlignMode
{
    None, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight, BottomLeft, BottomCenter, BottomRight,
}

/// <summary>Keeps an element at one of nine places of what can be seen, clear of notches and rounded corners.</summary>
public sealed partial class Align : ArtboardElement
{
    [SceneData] public AlignMode Mode { get; set; }

    /// <summary>Room around the element, which grows and shrinks with a <see cref="DezoLayout.Scale"/> on the same object.</summary>
    [SceneData] public Vector2 Padding { get; set; }

    [SceneData] public bool IgnoreSafeAreaInsets { get; internal set; }

    [Find] public partial Scale? Scale { get; set; }

    public override Bounds Bounds
    {
        get
        {
            Bounds bounds = base.Bounds;
            return bounds with { Extents = bounds.Extents + new Vector3(Padding * (Scale?.Factor ?? 1), 0) };
        }
    }

    public override void Apply()
    {
        if (Mode == AlignMode.None)
            return;
        Bounds artboard = Artboard.Bounds, element = Bounds;
        Vector3 position = Transform.Position, min = artboard.Min + element.Extents, max = artboard.Max - element.Extents;
        (float left, float right, float top, float bottom) = SafeAreaInsets();
        Vector3 place = new(
            Mode switch
            {
                AlignMode.TopLeft or AlignMode.MiddleLeft or AlignMode.BottomLeft => min.X + left,
                AlignMode.TopRight or AlignMode.MiddleRight or AlignMode.BottomRight => max.X - right,
                _ => artboard.Center.X,
            },
            Mode switch
            {
                AlignMode.TopLeft or AlignMode.TopCenter or AlignMode.TopRight => max.Y - top,
                // The bar at the lower edge covers only the middle; the corners beside it stay in use.
                AlignMode.BottomCenter => min.Y + bottom,
                AlignMode.BottomLeft or AlignMode.BottomRight => min.Y,
                _ => artboard.Center.Y,
            },
            0);
        Transform.Position = (place + position - element.Center) with { Z = position.Z };
    }

    protected override void Reset()
    {
        base.Reset();
        (Mode, Padding) = (AlignMode.None, default);
    }

    /// <summary>In units of the artboard.</summary>
    (float Left, float Right, float Top, float Bottom) SafeAreaInsets()
    {
        if (IgnoreSafeAreaInsets)
            return default;
        DeviceScreen screen = DeviceProfile.Current.Screen;
        Rect safe = screen.SafeArea!.Value;
        Vector2 unit = Artboard.Size / new Vector2(screen.Width, screen.Height);
        return (safe.X * unit.X, (screen.Width - safe.Width - safe.X) * unit.X, (screen.Height - safe.Height - safe.Y) * unit.Y, safe.Y * unit.Y);
    }
}
