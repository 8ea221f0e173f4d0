using System.Collections;
using DezoPhoto;

namespace PaperTheatre.Painting;

/// <summary>
/// A line with pictures above the table. New photos take the place of what hung there from the beginning, and then of the oldest. In the
/// next game the latest hang there again, as long as they lie among the user's pictures.
/// </summary>
public sealed partial class PhotoLine : Component
{
    /// <summary>In bytes. Among the user's pictures anything can have the name of a photo.</summary>
    const int LargestPhoto = 64 << 20;

    /// <summary>How far apart the colours of the same picture can be on two photos, one of which was made small in an earlier game: the differences in red, green and blue, added up.</summary>
    const int Rounding = 24;

    static readonly PerSession<HungPhotos> s_Photos = new(static () => new HungPhotos());

    /// <summary>The places for photos, in the order in which they are taken.</summary>
    [SceneData] public List<PhotoPlace> Places { get; set; } = [];

    public Transform NextPlace => Places[s_Photos.Value.Next % Places.Count].Transform;

    /// <summary>Finds the place where the same picture hangs already.</summary>
    public PhotoPlace? Find(Texture photo)
    {
        Color32[] pixels = photo.GetPixels();
        foreach ((int place, Texture hanging) in s_Photos.Value.ByPlace)
        {
            if ((hanging.Width, hanging.Height) == (photo.Width, photo.Height) && hanging.GetPixels().Zip(pixels).All(static pair => AreAlike(pair.First, pair.Second)))
                return Places[place];
        }
        return null;
    }

    /// <summary>Hangs a photo in a place or, without one, in the next. It belongs to the line from now on.</summary>
    public void Hang(Texture photo, PhotoPlace? place) => Hang(photo, place is null ? s_Photos.Value.Next++ % Places.Count : Places.IndexOf(place));

    protected override void Start()
    {
        foreach ((int place, Texture photo) in s_Photos.Value.ByPlace)
            Places[place].Show(photo);
        StartRoutine(BringBack(s_Photos.Value));
    }

    static bool AreAlike(Color32 a, Color32 b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B) <= Rounding;

    void Hang(Texture photo, int place)
    {
        Dictionary<int, Texture> byPlace = s_Photos.Value.ByPlace;
        Places[place].Show(photo);
        if (byPlace.TryGetValue(place, out Texture? oldest))
            oldest.DestroyNow();
        byPlace[place] = photo;
    }

    /// <summary>Hangs up the photos of earlier games, each at its old place, the latest first. One that can't be read any more leaves its place to others.</summary>
    IEnumerator BringBack(HungPhotos hung)
    {
        while (hung.Earlier.Count > Math.Max(hung.FirstNew - Places.Count, 0))
        {
            string file = hung.Earlier.Peek();
            BackgroundWork<Texture?> reading = new(_ => Task.FromResult(ImageFile.Read(ForeignFile.Read(file, LargestPhoto), "photo", PhotoCorner.Width, halvings: PhotoCorner.Halvings)));
            yield return reading;
            hung.Earlier.Pop();
            int place = hung.Earlier.Count % Places.Count;
            if (reading.Result is { } photo && !hung.ByPlace.ContainsKey(place))
                Hang(photo, place);
        }
    }

    sealed class HungPhotos
    {
        public readonly Dictionary<int, Texture> ByPlace = [];

        /// <summary>The files with photos of earlier games that nobody has looked at yet.</summary>
        public readonly Stack<string> Earlier = new(CameraRoll.FindPhotos());
        public readonly int FirstNew;
        public int Next;

        public HungPhotos() => Next = FirstNew = Earlier.Count;
    }
}
