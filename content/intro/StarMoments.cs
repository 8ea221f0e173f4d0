using DezoMesh;
using Packer;

namespace Content.Intro;

/// <summary>What the little star does between the scenes, as flip-books. It stands on their origin.</summary>
sealed class StarMoments : IContent
{
    /// <summary>The flip-book in which the star is sorry about a torn drawing, tapes it together, and shows it.</summary>
    public const string Sorry = "content/intro/Sorry.asset";

    /// <summary>The flip-books in which the star winds up its snail, over and over; and in which both are off, when all is ready.</summary>
    public const string Winding = "content/intro/Winding.asset", Off = "content/intro/Off.asset";

    /// <summary>When the star has the torn drawing in one piece again.</summary>
    public const float Mended = 6.5f;

    public void AddTo(Workbench bench)
    {
        bench.Data(Sorry, () =>
        {
            KeyPoses star = new(bench.DrawingSource("star"));
            MeshAnimation book = Reel.Of(bench, "sorry", (int)(7.5f * Reel.FramesPerSecond), default, [new("shadow", star.Shadow("sorry-1")), new("star", time => Mend(star, time))]);
            book.Frames[(int)(Mended * Reel.FramesPerSecond)].AudioClips = [Author.Asset<SoundClip>("content/sounds/chime-star-1.ogg")];
            return book;
        });
        bench.Data(Winding, () =>
        {
            WindUp toy = new(bench.DrawingSource("star"));
            return Reel.Of(bench, "winding", (int)(WindUp.Seconds * Reel.FramesPerSecond), default, [new("light", WindUp.Light), new("star", toy.Star), new("snail", toy.Snail)]);
        });
        bench.Data(Off, () =>
        {
            WindUp toy = new(bench.DrawingSource("star"));
            return Reel.Of(bench, "off", (int)(WindUp.SecondsOff * Reel.FramesPerSecond), default, [new("light", WindUp.LightOff), new("star", toy.StarOff), new("snail", toy.SnailOff)]);
        });
    }

    static Sketch Mend(KeyPoses star, float time)
    {
        const float Takes = 3.2f, Tapes = 3.7f, Gathers = 6.2f, Leaps = 6.35f, Lands = 6.75f;
        switch (time)
        {
            case < Takes:
                return star.Between("sorry-0", "sorry-1", 0).Turn(1.5f * MathF.Sin(time / Takes * 3 * MathF.Tau));
            case < Tapes:
                return star.Between("sorry-0", "sorry-1", time.Spring(Takes, 0.3f));
            case < Gathers:
                return star.Between("sorry-0", "sorry-1", 1).Turn(3 * MathF.Sin((time - Tapes) * 2 * MathF.Tau));
            case < Leaps:
                return Squash(star.Between("sorry-0", "sorry-1", 1), 0.12f * time.Ease(Gathers, Leaps));
            default:
                float up = time.Through(Leaps, Lands), since = time - Lands;
                Sketch proud = star.Between("sorry-1", "sorry-2", time.Spring(Leaps, 0.14f)).Move(new(0, -110 * up * (1 - up)));
                return since < 0 ? Squash(proud, -0.08f * MathF.Sin(up * MathF.PI)) : since > 0.5f ? proud : Squash(proud, 0.12f * MathF.Sin(since * 20) * MathF.Exp(-since * 9));
        }
    }

    /// <summary>The star lower and wider, on the same feet.</summary>
    public static Sketch Squash(Sketch star, float part) => star.Stretch(1 + part / 2, 1 - part);
}
