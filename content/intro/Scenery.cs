using System.Collections.Concurrent;
using System.Xml.Linq;

namespace Content.Intro;

/// <summary>The drawings that the film is made of, each where it stands in a picture of 1280 by 800.</summary>
/// <param name="title">The theatre is that of the title, so that the film can end there.</param>
/// <param name="pictures">Six pictures that say what happens.</param>
sealed class Scenery(XElement title, XElement pictures)
{
    /// <summary>How many footlights stand in a row.</summary>
    public const int LampCount = 7;

    /// <summary>How much larger the six pictures are than they are drawn.</summary>
    const float PictureSize = 2;

    readonly ConcurrentDictionary<string, Sketch> m_Parts = [];

    /// <summary>Where the theatre stands in the room.</summary>
    public Vector2 Theatre { get; } = Sketch.PlaceOf(title, "theatre");

    /// <summary>Parts of the title's theatre, one over the other.</summary>
    public Sketch OfTheatre(params ReadOnlySpan<string> names)
    {
        Sketch all = Sketch.Empty;
        foreach (string name in names)
            all += Keep(name, () => Sketch.Placed(title, name).Move(Theatre));
        return all;
    }

    public Sketch OfRoom(string name) => Sketch.Placed(title, name);

    /// <summary>A part of the six pictures that say what happens in the film, for what the title doesn't have.</summary>
    public Sketch OfPictures(string name) => Keep(name, () => Sketch.Placed(pictures, name).Stretch(PictureSize).Move(Theatre));

    public Vector2 LampPlace(int number) => Theatre + Sketch.PlaceOf(title, $"footlights-{number}");

    /// <param name="part">"shell" or "glow".</param>
    public Sketch OfLamp(int number, string part) => Keep($"footlights-{number}-{part}", () => Sketch.Placed(title, $"footlights-{number}-{part}").Move(LampPlace(number)));

    Sketch Keep(string name, Func<Sketch> draw) => m_Parts.GetOrAdd(name, _ => draw());
}
