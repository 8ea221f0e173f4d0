namespace DezoPlayset.Panning;

/// <summary>
/// How far the view may go up and down. It stands beside <see cref="PanBounds"/> in playsets that are higher than the screen, and
/// answers in the same way.
/// </summary>
public sealed partial class TiltBounds : Component
{
    /// <summary>The highest y of the view.</summary>
    [SceneData] public float ViewMarginUp { get; set; }

    /// <summary>The lowest y of the view.</summary>
    [SceneData] public float ViewMarginDown { get; set; }

    /// <summary>How far a finger can pull the view past an end, in scene units.</summary>
    [SceneData] public float BleedLimit { get; set; }

    /// <summary>The lowest place of the scenery.</summary>
    public Vector2 MarginDown => new(0, -ViewMarginUp);

    /// <summary>The highest place of the scenery.</summary>
    public Vector2 MarginUp => new(0, -ViewMarginDown);

    /// <summary>How far a place of the scenery lies past an end; nothing to the sides counts.</summary>
    public Vector2 GetBleed(Vector2 point) => new(0, point.Y > MarginUp.Y ? point.Y - MarginUp.Y : Math.Min(point.Y - MarginDown.Y, 0));

    /// <summary>What is left of the way past an end that a finger may pull the scenery.</summary>
    public Vector2 GetBleedRemaining(Vector2 point)
    {
        float bleed = GetBleed(point).Y;
        return new(0, Math.Sign(bleed) * BleedLimit - bleed);
    }

    /// <summary>How far a place of the scenery lies beyond even the way that a finger may pull it.</summary>
    public Vector2 GetOverbleed(Vector2 point)
    {
        float bleed = GetBleed(point).Y;
        return new(0, bleed - Math.Clamp(bleed, -BleedLimit, BleedLimit));
    }
}
