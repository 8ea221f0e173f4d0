namespace Content.Sky.Pictures;

/// <summary>Ways from one key pose to the next.</summary>
static class Motion
{
    /// <summary>
    /// One pose for each picture up to the last key. Each key eases into the next one; what is to be held stands there twice.
    /// </summary>
    public static Pose[] Through(params (int Picture, Pose Pose)[] keys) => Draw(keys[^1].Picture + 1, picture =>
    {
        int next = Array.FindIndex(keys, key => key.Picture >= picture);
        if (next <= 0)
            return keys[0].Pose;
        (int from, int to) = (keys[next - 1].Picture, keys[next].Picture);
        return Pose.Between(keys[next - 1].Pose, keys[next].Pose, Smoothing.Step((float)(picture - from) / (to - from)));
    });

    /// <summary>One pose for each picture, from its number.</summary>
    public static Pose[] Draw(int count, Func<int, Pose> draw) => [.. Enumerable.Range(0, count).Select(draw)];
}
