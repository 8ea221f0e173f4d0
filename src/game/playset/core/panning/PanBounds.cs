namespace DezoPlayset.Panning;

/// <summary>
/// How far the view may go. The view moves by moving the scenery the other way, so the margins are given for the view and
/// answered for the scenery. Beyond them it can be pulled a little way: that is its bleed.
/// </summary>
public sealed partial class PanBounds : Component
{
    /// <summary>The leftmost x of the view.</summary>
    [SceneData] public float ViewMarginLeft { get; set; }

    /// <summary>The rightmost x of the view.</summary>
    [SceneData] public float ViewMarginRight { get; set; }

    /// <summary>How far a finger can pull the view past an end, in scene units.</summary>
    [SceneData] public float BleedLimit { get; set; }

    /// <summary>The leftmost place of the scenery.</summary>
    public Vector2 MarginLeft => new(-ViewMarginRight, 0);

    /// <summary>The rightmost place of the scenery.</summary>
    public Vector2 MarginRight => new(-ViewMarginLeft, 0);

    /// <summary>How far a place of the scenery lies past an end; nothing up or down counts.</summary>
    public Vector2 GetBleed(Vector2 point) => point - Vector2.Clamp(point, MarginLeft with { Y = point.Y }, MarginRight with { Y = point.Y });

    /// <summary>What is left of the way past an end that a finger may pull the scenery.</summary>
    public Vector2 GetBleedRemaining(Vector2 point)
    {
        Vector2 bleed = GetBleed(point);
        return new Vector2(Math.Sign(bleed.X) * BleedLimit, 0) - bleed;
    }

    /// <summary>How far a place of the scenery lies beyond even the way that a finger may pull it.</summary>
    public Vector2 GetOverbleed(Vector2 point)
    {
        Vector2 bleed = GetBleed(point);
        return bleed with { X = bleed.X - Math.Clamp(bleed.X, -BleedLimit, BleedLimit) };
    }
}
