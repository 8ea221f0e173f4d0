using Quillory;

namespace Content.Sky;

/// <summary>
/// One layer of a season's drawing. Those behind the plane of the flyer are larger than they are drawn, so that the camera sees from
/// their lower edge to their upper one while it rises from the ground into the sky.
/// </summary>
/// <param name="Below">How many parts the layers at the same depth that are drawn later can have at most.</param>
readonly record struct LandLayer(string Name, float Depth, int Below)
{
    static readonly (string Name, float Depth)[]
        s_Spring = [("sky", 14), ("far", 5), ("mid", 3), ("wood", 1.6f), ("floor", 0.6f), ("trees", 0), ("ground", 0), ("air", 0), ("front", -0.8f)],
        s_Winter = [("sky", 14), ("far", 5), ("village", 3), ("wood", 1.6f), ("bank", 0.6f), ("play", 0), ("air", 0), ("front", -0.8f)];

    /// <summary>Whether the layer lies where the flyer flies.</summary>
    public bool IsPlane => Depth == 0;

    public float Size => Game.HeightInMetersAtZ(Depth) / Game.HeightInMeters;

    /// <summary>The layers of a season, from the back to the front.</summary>
    public static IEnumerable<LandLayer> Of(MenuButtonType season)
    {
        // No layer has more parts.
        const int Most = 120;
        (string Name, float Depth)[] layers = season == MenuButtonType.Spring ? s_Spring : s_Winter;
        string prefix = season == MenuButtonType.Spring ? "" : "winter-";
        for (int i = 0; i < layers.Length; i++)
            yield return new(prefix + layers[i].Name, layers[i].Depth, layers.Skip(i + 1).Count(later => later.Depth == layers[i].Depth) * Most);
    }

    /// <summary>Where a point of the drawing, in metres from its upper left corner, lies in the lap.</summary>
    public Vector3 ToScene(Vector2 drawn) => new(drawn.X * Size, Game.HeightInMeters / 2 + (Game.HeightInMeters / 2 + drawn.Y) * Size, Depth);
}
