namespace Desktop.Scenes;

/// <summary>A meadow at noon with a few round fellows to pick up. It needs nothing but the engine.</summary>
static class PebblesScene
{
    const float Floor = -3.1f;

    /// <summary>Five notes that sound well together in any order.</summary>
    static readonly float[] s_Scale = [1, 9 / 8f, 5 / 4f, 3 / 2f, 5 / 3f];

    public static void Open()
    {
        Color ink = Color.Parse("#33384A");

        DeveloperScenes.AddCamera("#BFE3E6");

        new PaperCutter().Piece(default, new(1.1f, 1.1f), Color.Parse("#F6C445"), 0.015f).PutOnStage("Sun", new(5, 2.6f, 8));
        new PaperCutter().Hill(-0.6f, 0.7f, 1, Color.Parse("#A9CBA4")).PutOnStage("Far hill", new(0, 0, 6));
        new PaperCutter().Hill(-1.7f, 0.5f, 3, Color.Parse("#7FB069")).PutOnStage("Hill", new(0, 0, 4));
        new PaperCutter().Hill(-2.8f, 0.12f, 5, Color.Parse("#4F7F52")).PutOnStage("Meadow", new(0, 0, 2));

        SoundClip pluck = Pluck();
        string[] colors = ["#F08A4B", "#5FB3B3", "#F2A6A0", "#D9583B", "#FFF6E4"];
        for (int i = 0; i < colors.Length; i++)
        {
            float radius = Chance.Range(0.6f, 0.95f);
            PaperCutter cutter = new PaperCutter().Piece(default, new(radius, radius), Color.Parse(colors[i]));
            foreach (float side in (float[])[-1, 1])
            {
                Vector2 place = new Vector2(side * 0.38f, -0.08f) * radius;
                cutter.Round(place, new Vector2(0.1f, 0.14f) * radius, ink);
                cutter.Round(place + new Vector2(0.03f, 0.05f) * radius, new Vector2(0.035f, 0.035f) * radius, Color.White);
            }
            SceneObject fellow = cutter.PutOnStage("Pebble", new((i - 2) * 2.6f, Chance.Range(0f, 5f), -i * 0.125f));
            SceneObject shadow = new PaperCutter().Round(default, new Vector2(0.9f, 0.16f) * radius, ink.WithAlpha(0.18f)).PutOnStage("Shadow", new(0, 0, 1));
            Pebble pebble = fellow.Add<Pebble>();
            pebble.Radius = radius;
            pebble.Floor = Floor - i * 0.15f;
            pebble.Shadow = shadow.Transform;
            pebble.Voice = fellow.Add<SoundSource>();
            (pebble.Voice.Clip, pebble.Voice.Pitch) = (pluck, s_Scale[i]);
        }
    }

    /// <summary>A string: noise that goes round and round and loses its sharpness on the way.</summary>
    static SoundClip Pluck()
    {
        const int Rate = 44100, Round = Rate / 262;
        float[] samples = new float[Rate];
        for (int i = 0; i < samples.Length; i++)
            samples[i] = i <= Round ? Chance.Range(-0.7f, 0.7f) : 0.498f * (samples[i - Round] + samples[i - Round - 1]);
        return SoundClip.FromSamples("pluck", samples);
    }
}
