namespace Content.App.Intro;

/// <summary>How far something has come at a time, from 0 to 1.</summary>
static class Moments
{
    public static float Through(this float time, float from, float to) => Math.Clamp((time - from) / (to - from), 0, 1);

    /// <summary>Begins and ends gently.</summary>
    public static float Ease(this float time, float from, float to)
    {
        float t = time.Through(from, to);
        return t * t * (3 - 2 * t);
    }

    /// <summary>Goes a little too far and comes back.</summary>
    public static float Spring(this float time, float from, float to, float overshoot = 1.7f)
    {
        float t = time.Through(from, to) - 1;
        return 1 + (overshoot + 1) * t * t * t + overshoot * t * t;
    }

    /// <summary>Grows from 0 to 1 and back to 0.</summary>
    public static float Hump(this float time, float from, float to) => MathF.Sin(time.Through(from, to) * MathF.PI);

    /// <summary>A way through the air, pulled towards two points in between.</summary>
    public static Vector2 Along(this float part, Vector2 from, Vector2 pull1, Vector2 pull2, Vector2 to)
    {
        float rest = 1 - part;
        return rest * rest * rest * from + 3 * rest * rest * part * pull1 + 3 * rest * part * part * pull2 + part * part * part * to;
    }
}
