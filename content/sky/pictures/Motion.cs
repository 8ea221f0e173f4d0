namespace Content.Sky.Pictures;

/// <summary>Draws the poses of a flip-book, one for each picture.</summary>
static class Motion
{
    /// <summary>Draws a pose for each picture up to the last key. Each key eases into the next one; a pose that is to be held is given twice.</summary>
    public static Pose[] Through(params (int Picture, Pose Pose)[] keys) => Draw(keys[^1].Picture + 1, picture =>
    {
        int next = Array.FindIndex(keys, key => key.Picture >= picture);
        if (next <= 0)
            return keys[0].Pose;
        (int from, int to) = (keys[next - 1].Picture, keys[next].Picture);
        return Pose.Between(keys[next - 1].Pose, keys[next].Pose, Smoothing.Step((float)(picture - from) / (to - from)));
    });

    /// <summary>Draws a pose for each picture, from the picture's number.</summary>
    public static Pose[] Draw(int count, Func<int, Pose> draw) => [.. Enumerable.Range(0, count).Select(draw)];
}
