namespace Stagehand;

/// <summary>The game's only source of chance. The session's seed decides all of it.</summary>
public static class Chance
{
    static readonly PerSession<Random> s_Random = new(static () => new Random(1));

    internal static void Begin(int seed) => s_Random.Value = new Random(seed);

    /// <summary>A whole number from <paramref name="from"/> up to, but not including, <paramref name="to"/>.</summary>
    public static int Range(int from, int to) => to > from ? s_Random.Value.Next(from, to) : from;

    public static float Range(float from, float to) => from + (to - from) * s_Random.Value.NextSingle();

    /// <summary>A number from 0 up to, but not including, 1.</summary>
    public static float Value => s_Random.Value.NextSingle();

    public static bool Happens(float probability) => Value < probability;

    public static T Pick<T>(IReadOnlyList<T> items) => items.Count > 0
        ? items[Range(0, items.Count)]
        : throw new EngineException("There is nothing to pick from; ask only when the list has items.");

    /// <summary>A point in a circle of radius 1.</summary>
    public static Vector2 InsideCircle
    {
        get
        {
            (float sin, float cos) = MathF.SinCos(Value * MathF.Tau);
            return new Vector2(cos, sin) * MathF.Sqrt(Value);
        }
    }
}
