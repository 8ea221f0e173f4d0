namespace Tests.Moments;

/// <summary>Cameras hold a fresh photo back until they push it out.</summary>
static class CameraSlot
{
    /// <summary>Asserts that nobody sees a photo before the camera pushes it out. Called when somebody has pressed the camera's button.</summary>
    public static void AssertHoldsBack(SceneObject card, Action tick)
    {
        int frames = 0;
        for (; !IsPushed; frames++)
        {
            Assert.True(frames < 60, "The photo never comes.");
            Assert.False(IsSeen(card), $"The photo is seen {frames} frames after the click.");
            tick();
        }
        Assert.True(frames > 5);
        for (; !IsSeen(card); frames++)
        {
            Assert.True(frames < 120, "Nobody sees the photo.");
            tick();
        }
    }

    static bool IsPushed => Scene.FindAllAnywhere<SoundSource>().Any(static source => source.IsPlaying && source.Clip?.Name.StartsWith("photo-taken", StringComparison.Ordinal) == true);

    /// <summary>Whether the picture would be another without it.</summary>
    static bool IsSeen(SceneObject thing)
    {
        Color32[] seen = Look();
        Vector3 place = thing.Transform.LocalPosition;
        thing.Transform.LocalPosition += new Vector3(1000, 0, 0);
        Color32[] without = Look();
        thing.Transform.LocalPosition = place;
        // Where two parts of the camera meet, a little of what lies behind shines through.
        return Enumerable.Range(0, seen.Length).Any(at => Math.Abs(seen[at].R - without[at].R) + Math.Abs(seen[at].G - without[at].G) + Math.Abs(seen[at].B - without[at].B) > 60);
    }

    static Color32[] Look()
    {
        Camera eye = Camera.Main!;
        RenderTexture picture = eye.Target = RenderTexture.Take(320, 200);
        eye.Render();
        eye.Target = null;
        Color32[] pixels = picture.GetPixels();
        picture.Release();
        return pixels;
    }
}
