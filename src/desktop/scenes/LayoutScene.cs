using DezoAudio;
using DezoCore.Depth;
using DezoLayout;
using DezoTouch;
using DezoTouch.Depth;
using DezoUtils;

namespace Desktop.Scenes;

/// <summary>
/// Nine places of the screen that stay taken whatever its size. In the middle lies a heap of paper: what is touched comes to
/// the top, with a bounce and a sound, and the whole heap keeps its order in depth.
/// </summary>
public sealed class LayoutScene : Component
{
    static readonly string[] s_Colors = ["#F08A4B", "#5FB3B3", "#F2A6A0", "#F6C445", "#D9583B", "#A9CBA4", "#7FB069", "#7B5A86"];
    readonly SoundClip m_Tap = MakeTap();

    public Artboard Artboard { get; private set; } = null!;
    public Layer Heap { get; private set; } = null!;

    public static LayoutScene Open() => new SceneObject("Layout").Add<LayoutScene>();

    protected override void Wake()
    {
        Artboard = SceneObject.Add<Artboard>();
        Artboard.Size = new(1136, 640);
        Artboard.BackgroundColor = (Color32)Color.Parse("#BFE3E6");
        Artboard.BackgroundOpaque = true;
        Artboard.Apply();
        Artboard.ApplyEveryFrame = true;
        int color = 0;
        foreach (AlignMode place in Enum.GetValues<AlignMode>())
        {
            if (place is not (AlignMode.None or AlignMode.MiddleCenter))
                Put(new PaperCutter().Piece(default, new(44, 44), Color.Parse(s_Colors[color++]), 0.02f).PutOnStage(place.ToString(), default, SceneObject), place);
        }

        Heap = new SceneObject("Heap", SceneObject).Add<Layer>();
        for (int i = 0; i < 3; i++)
            AddPiece(new Vector2(i - 1, i % 2 * 0.8f - 0.4f) * 80, Color.Parse(s_Colors[i]));
        Put(Heap.SceneObject, AlignMode.MiddleCenter);
    }

    static void Put(SceneObject piece, AlignMode place)
    {
        Align align = piece.Add<Align>();
        align.Mode = place;
        align.Padding = new(16, 16);
        align.UseRendererBounds = place != AlignMode.MiddleCenter;
        align.ApplyEveryFrame = true;
    }

    /// <summary>A piece is two layers: the paper and, before it, a dot.</summary>
    void AddPiece(Vector2 position, Color color)
    {
        SceneObject piece = new PaperCutter().Piece(default, new(95, 95), color, 0.015f).PutOnStage("Piece", new(position, 0), Heap.SceneObject);
        SceneObject dot = new PaperCutter().Piece(default, new(26, 26), Color.Parse("#FFF6E4")).PutOnStage("Dot", default, piece);
        Layer layer = piece.Add<Layer>();
        dot.Add<Layer>();

        BounceScaleBehaviour bounce = piece.Add<BounceScaleBehaviour>();
        (bounce.IsEnabled, bounce.AmplitudeInPercent) = (false, 12);
        TouchArea area = piece.Add<TouchArea>();
        (area.Camera, area.UseRendererBounds) = (Artboard.Camera, true);
        piece.Add<LayerRankedTouchPriority>();
        piece.Add<TouchAreaObserver>().TouchDownDelegate = (_, _) =>
        {
            Heap.Add(layer);
            bounce.Trigger();
            AudioManager.Instance?.Play(m_Tap, piece.Transform);
        };
    }

    /// <summary>A small wooden knock.</summary>
    static SoundClip MakeTap()
    {
        float[] samples = new float[8000];
        for (int i = 0; i < samples.Length; i++)
            samples[i] = 0.5f * MathF.Sin(i * 0.09f) * MathF.Exp(-i / 900f);
        return SoundClip.FromSamples("tap", samples);
    }
}
