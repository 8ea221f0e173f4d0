using Content.App;
using DezoApp;
using DezoCrew.Creator.Views.Controls;
using DezoTouch;
using Packer;
using Packer.Art;

namespace Content.Creator;

/// <summary>The bars that show a voice, and the animals that lend theirs.</summary>
static class VoiceStage
{
    const int Bars = 10;
    const float Step = 0.28f;

    /// <summary>Half the height of a bar's middle as it is drawn, in scene units.</summary>
    const float HalfBar = 0.3f;

    /// <summary>The voice that no animal lends. It has a picture of its own.</summary>
    const string Child = "child";

    /// <summary>The voices of friends, and the colour in which each of them is seen.</summary>
    public static readonly (string Voice, string Colour)[] Voices =
        [(Child, "#F2A6A0"), ("deep", "#7FB069"), ("bright", "#5FB3B3"), ("soft", "#F08A4B"), ("squeaky", "#B79CC4"), ("hummed", "#F6C445"), ("breathy", "#BFE3E6")];

    /// <summary>What of an animal moves when it speaks: how far, in degrees, and how often in a second.</summary>
    static readonly (string Part, float Degrees, float Often)[] s_Swinging =
    [
        ("bright-beak-low", 16, 3), ("bright-crest", 8, 2), ("soft-tail", 6, 1), ("squeaky-ear-left", 8, 5), ("squeaky-ear-right", 8, 5),
        ("hummed-wing-far", 14, 12), ("hummed-wing-near", 14, 12),
    ];

    /// <summary>The parts of an animal that swell, or come out of nothing, when it speaks: how much smaller than usual they begin, in percent. Below 0 they begin larger.</summary>
    static readonly (string Part, float Percent)[] s_Swelling =
        [("deep-throat", -25), ("breathy-breath-0", 100), ("breathy-breath-1", 100), ("breathy-breath-2", 100)];

    public static void AddAssets(Workbench bench)
    {
        for (int i = 0; i < Voices.Length; i++)
        {
            int voice = i;
            bench.Template(PathOf(Voices[i].Voice), () => AddIcon(bench, null, null, voice).SceneObject);
        }
    }

    /// <summary>The template of the animal that lends this voice.</summary>
    public static SceneObject? IconOf(string voice) => Array.Exists(Voices, known => known.Voice == voice) ? Author.Asset<SceneObject>(PathOf(voice)) : null;

    public static AudioVisualizer AddBars(Workbench bench, SceneObject page)
    {
        ArtPart stage = bench.Drawing("dressing-room")["voice-stage"];
        bench.PlaceWhole(stage, page).Transform.LocalPosition = default;
        SceneObject row = Author.Object("bars", page);
        AudioVisualizer bars = Author.Add<AudioVisualizer>(row);
        bars.From = AddMark(row, -Step * (Bars - 1) / 2);
        bars.To = AddMark(row, Step * (Bars + 1) / 2);
        bars.Quantity = Bars;
        bars.BarTemplate = AddBar(bench, row);
        bars.BaseWaveFrequency = 9;
        bars.BaseWaveAmplitude = 0.45f;
        bars.BaseWaveOffset = 0.7f;
        bars.WaveFrameIntervals = [14, 18, 22];
        bars.Waves = [.. ((string[])["calm", "hop", "climb", "two"]).Select(name => ReadWave(bench.Drawing("dressing-room")[$"wave-{name}"]))];
        return bars;
    }

    /// <summary>Adds an animal to be tapped. Its card may be pulled along by it, too.</summary>
    public static VoiceIcon AddIcon(Workbench bench, SceneObject? below, Camera? camera, int voice)
    {
        (string name, string colour) = Voices[voice];
        SceneObject icon = Author.Object($"voice {name}", below);
        SceneObject animal = Author.Object("animal", icon).Bounces();
        ArtSheet art = bench.Drawing("dressing-room");
        if (name == Child)
            bench.PlaceWhole(art["step-voice"]["step-voice-picture"], animal).At(default, 1.4f);
        else
            bench.Place(art[$"voice-{name}"], animal).Transform.LocalPosition = default;
        foreach ((string part, float degrees, float often) in s_Swinging.Where(swinging => swinging.Part.StartsWith(name)))
        {
            float speed = MathF.Tau * often;
            Swing swing = Author.Add<Swing>(animal.Part($"voice-{part}"));
            swing.Push = degrees * speed;
            swing.Stiffness = speed * speed;
            swing.Damping = 2.5f;
        }
        foreach ((string part, float percent) in s_Swelling.Where(swelling => swelling.Part.StartsWith(name)))
            animal.Part($"voice-{part}").Bounces(percent);
        icon.AnswersInPassing(camera, "tap", 0.8f);
        Author.Add<TouchAreaObserver>(icon);
        VoiceIcon made = Author.Add<VoiceIcon>(icon);
        made.Colour = Color.Parse(colour);
        icon.AddSound("Hello", ControlSounds.TakesOf($"voice-{name}-hello"));
        return made;
    }

    static string PathOf(string voice) => $"content/creator/voices/{voice}.template";

    static Transform AddMark(SceneObject row, float x)
    {
        SceneObject mark = Author.Object("mark", row);
        mark.Transform.LocalPosition = new(x, 0, 0);
        return mark.Transform;
    }

    static AudioVisualizerBar AddBar(Workbench bench, SceneObject row)
    {
        ArtPart drawn = Paint.Unpainted(bench, "voice-bar");
        SceneObject bar = Author.Object("bar", row);
        SceneObject middle = bench.PlaceMesh(drawn["voice-bar-middle"], bar);
        AudioVisualizerBar made = Author.Add<AudioVisualizerBar>(bar);
        made.Middle = middle.Transform;
        (made.AnchorTop, made.AnchorBottom) = (AddAnchor(HalfBar), AddAnchor(-HalfBar));
        made.Top = bench.Place(drawn["voice-bar-top"], bar).Transform;
        made.Bottom = bench.Place(drawn["voice-bar-bottom"], bar).Transform;
        // At rest a bar is a bead; its middle grows until it is 100 pixels of the drawing high.
        middle.Transform.LocalScale = new(1, 0.15f, 1);
        (made.MaxVolumeScaleScaler, made.Ease) = (1 / 0.15f * 1.67f, 0.93f);
        return made;

        Transform AddAnchor(float y)
        {
            SceneObject anchor = Author.Object("anchor", middle);
            anchor.Transform.LocalPosition = new(0, y, 0);
            return anchor.Transform;
        }
    }

    /// <summary>How high the bars of a drawn wave are.</summary>
    static AudioVisualizerWave ReadWave(ArtPart wave) => new([.. wave.Parts.Select(static bar => bar.Parts.First(static part => part.Name.EndsWith("-middle")))
        .Select(static middle => Math.Clamp((middle.Mesh?.Bounds.Size.Y ?? 0) * middle.Scale.Y, 0, 1))]);
}
