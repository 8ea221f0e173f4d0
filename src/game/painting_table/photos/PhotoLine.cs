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

    /// <summary>The names of the photos that hang there no more, though they are among the latest, and how many are remembered.</summary>
    const string LeftOutKey = "Painting.LeftOut", DraftKey = "Painting.Draft";
    const int MostLeftOut = 100;

    static readonly PerSession<HungPhotos> s_Photos = new(static () => new HungPhotos());

    /// <summary>The places for photos, in the order in which they are taken.</summary>
    [SceneData] public List<PhotoPlace> Places { get; set; } = [];

    public Transform NextPlace => Places[s_Photos.Value.Next % Places.Count].Transform;

    /// <summary>The name of the photo that shows the painting on the table as the sponge found it last; empty when another painting has begun.</summary>
    public static string DraftFile { get => Preferences.GetText(DraftKey); set => Preferences.SetText(DraftKey, Path.GetFileName(value)); }

    /// <summary>That photo, when it is of an earlier game and hangs there again.</summary>
    public Texture? EarlierDraft => DraftFile == "" ? null : s_Photos.Value.EarlierDraft;

    /// <summary>Whether no photo of this game hangs there yet.</summary>
    public static bool HasOnlyEarlier => s_Photos.Value.Next == s_Photos.Value.FirstNew;

    static string[] LeftOut => Preferences.GetText(LeftOutKey).Split('/', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Has a photo stay among the user's pictures only, in the next games, too.</summary>
    public static void LeaveOut(string file) => Preferences.SetText(LeftOutKey, string.Join('/', LeftOut.Append(Path.GetFileName(file)).TakeLast(MostLeftOut)));

    /// <summary>Finds a photo of the same picture that hangs there already.</summary>
    public Texture? Find(Texture photo)
    {
        Color32[] pixels = photo.GetPixels();
        return s_Photos.Value.ByPlace.Values.FirstOrDefault(hanging =>
            (hanging.Width, hanging.Height) == (photo.Width, photo.Height) && hanging.GetPixels().Zip(pixels).All(static pair => AreAlike(pair.First, pair.Second)));
    }

    /// <summary>The place where a photo hangs; null when another has taken it.</summary>
    public PhotoPlace? PlaceOf(Texture? photo)
    {
        foreach ((int place, Texture hanging) in s_Photos.Value.ByPlace)
        {
            if (hanging == photo)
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
            {
                Hang(photo, place);
                if (Path.GetFileName(file) == DraftFile)
                    hung.EarlierDraft = photo;
            }
        }
    }

    sealed class HungPhotos
    {
        public readonly Dictionary<int, Texture> ByPlace = [];

        /// <summary>The files with photos of earlier games that nobody has looked at yet.</summary>
        public readonly Stack<string> Earlier = new(CameraRoll.FindPhotos().ExceptBy(LeftOut, Path.GetFileName));
        public readonly int FirstNew;
        public Texture? EarlierDraft;
        public int Next;

        public HungPhotos() => Next = FirstNew = Earlier.Count;
    }
}
