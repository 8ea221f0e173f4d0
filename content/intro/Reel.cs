using System.Xml.Linq;
using Content.App;
using DezoMesh;
using Packer;
using Packer.Art;

namespace Content.Intro;

/// <summary>Makes a flip-book of layers that are drawn for each moment. The middle of the picture is its origin.</summary>
static class Reel
{
    public const int FramesPerSecond = 30;

    /// <summary>How many frames a drawing has to be seen to keep all its points, and how far the outlines of others may stray when they lose some, in pixels.</summary>
    const int LongLook = 3;
    const double MovingTolerance = 0.3;

    /// <param name="middle">The point of the layers that comes to lie at the origin, in pixels.</param>
    public static MeshAnimation Of(Workbench bench, string name, int frameCount, Vector2 middle, IEnumerable<FilmLayer> layers)
    {
        // No layer knows of the others, and each takes its time.
        (string?[] Names, List<XElement> Drawn)[] drawn = [.. layers.AsParallel().AsOrdered().Select(layer => DrawFrames(layer, frameCount, middle))];
        ArtSheet sheet = bench.Draw($"content/intro/{name}.svg", Sketch.ToDrawing(drawn.SelectMany(static layer => layer.Drawn)));
        return FlipBook.Of(name, FramesPerSecond, drawn.Select(layer => layer.Names.Select(frame => frame is null ? null : sheet[frame].Mesh)));
    }

    /// <summary>The name of each frame's drawing, or none where it is empty. What looks the same is drawn once.</summary>
    static (string?[] Names, List<XElement> Drawn) DrawFrames(FilmLayer layer, int frameCount, Vector2 middle)
    {
        string?[] names = new string?[frameCount];
        List<XElement> drawn = [];
        Dictionary<Sketch, string> looks = [];
        foreach (IGrouping<string, (Sketch Drawing, int Frame)> same in Enumerable.Range(0, names.Length)
            .Select(frame => (Drawing: layer.Draw((float)frame / FramesPerSecond), frame))
            .GroupBy(drawing => Look(drawing.Drawing)))
        {
            if (same.Key == "")
                continue;
            int first = same.First().Frame;
            Sketch drawing = same.First().Drawing.Move(-middle);
            // Nobody sees how fine a curve is that is gone after a moment. But the last frame stays, or the next scene begins with it.
            bool isSeenLong = same.Count() >= LongLook || same.Last().Frame == names.Length - 1;
            drawn.Add((isSeenLong ? drawing : Scissors.Coarse(drawing, MovingTolerance)).ToGroup($"{layer.Name}-{first}"));
            foreach ((_, int frame) in same)
                names[frame] = $"{layer.Name}-{first}";
        }
        return (names, drawn);

        // Many layers give the same sketch again and again.
        string Look(Sketch drawing) => looks.TryGetValue(drawing, out string? known) ? known : looks[drawing] = string.Concat(drawing.ToGroup("").Elements());
    }
}
