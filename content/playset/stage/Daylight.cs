using DezoPlayset.Effects.Color;
using DezoPlayset.Time;
using Packer;

namespace Content.Playset;

/// <summary>What nightfall does to things: most grow dark, some are there at night only, and those shine.</summary>
static class Daylight
{
    /// <summary>How softly things go over from day to night, which takes them 1.6 seconds.</summary>
    const float Response = 0.01f, Damping = 0.8f;

    /// <summary>Darkens a thing at night, and all on it that has no other colour of its own then.</summary>
    /// <param name="color">What its colours are multiplied with.</param>
    public static void Darken(SceneObject thing, string color)
    {
        Author.Add<Tint>(thing);
        Author.Add<MaterialColorer>(thing);
        TimeStateColorer colorer = Author.Add<TimeStateColorer>(thing);
        (colorer.TintTime, colorer.TintColor) = (TimeState.Night, Color.Parse(color));
        (colorer.Response, colorer.Damping) = (Response, Damping);
    }

    /// <summary>Keeps a thing as it is, whatever darkens the things around it.</summary>
    public static void LetShine(SceneObject thing) => Author.Add<Tint>(thing);

    /// <summary>Adds an object for what is there at night only, and shines.</summary>
    public static SceneObject AddNight(string name, SceneObject below)
    {
        SceneObject place = Author.Object(name, below), night = Author.Object("at night", place);
        TimeStateFader fader = Author.Add<TimeStateFader>(place);
        (fader.Group, fader.OpaqueTime) = (Author.Add<Tint>(night), TimeState.Night);
        (fader.Response, fader.Damping) = (Response, Damping);
        return night;
    }

    /// <summary>Lets music be heard at that time only, as loud as it is now.</summary>
    public static void Sound(DezoPlayset.Audio.MusicOnEnable music, TimeState time)
    {
        TimeStateAudioController controller = Author.Add<TimeStateAudioController>(music.SceneObject);
        controller.FadeResponse = 0.04f;
        controller.VolumeTargets = [new() { TimeState = time, VolumeTarget = music.Volume }, new() { TimeState = 1 - time, VolumeTarget = 0 }];
    }

    /// <summary>Adds a flip-book that turns from its first picture, by day, to the last.</summary>
    /// <param name="frames">In the drawing "meadow-life".</param>
    /// <returns>The first picture.</returns>
    public static Mesh AddBook(Workbench bench, SceneObject on, string frames, float seconds)
    {
        TimeStateFlipBook book = Author.Add<TimeStateFlipBook>(on);
        (book.Frames, book.SecondsForFrame) = ([.. bench.Drawing("meadow-life").Frames(frames).Select(bench.Whole)], seconds);
        Author.Add<MeshFilter>(on).SharedMesh = book.Frames[0];
        Author.Add<MeshRenderer>(on).SharedMaterial = bench.Paper;
        return book.Frames[0]!;
    }
}
