using System.Collections;
using System.Text.Json;
using DezoPhoto;

namespace PaperTheatre.Painting;

/// <summary>
/// A line with pictures above the table. New photos take the place of what hung there from the beginning, and then of the oldest. What hangs
/// there is remembered, and hangs there again in the next game, as long as it lies among the user's pictures.
/// </summary>
public sealed partial class PhotoLine : Component
{
    /// <summary>In bytes. Among the user's pictures anything can have the name of a photo.</summary>
    const int LargestPhoto = 64 << 20;

    const string Key = "Painting.Line";

    static readonly PerSession<List<HungPhoto>?> s_Photos = new();

    /// <summary>What is to be seen in each place.</summary>
    static readonly PerSession<Dictionary<int, Texture>> s_Pictures = new(static () => []);

    /// <summary>The places for photos, in the order in which they are taken.</summary>
    [SceneData] public List<PhotoPlace> Places { get; set; } = [];

    /// <summary>The photos that have a place, the oldest first.</summary>
    List<HungPhoto> Photos => s_Photos.Value ??= Remember();

    /// <param name="File">Its name among the user's pictures.</param>
    /// <param name="Painting">When the painting was begun whose next photo takes the place of this one; none when a child has wanted this one.</param>
    sealed record HungPhoto(int Place, string File, DateTime? Painting);

    /// <summary>Gives the latest photo of a painting the place of the one before, unless a child has wanted that one, or else the next.</summary>
    internal PhotoPlace TakePlace(in Artwork artwork, bool isWanted)
    {
        (string? file, DateTime begun) = (artwork.Photo, artwork.Begun);
        int place = Photos.Find(photo => photo.File == file || photo.Painting == begun)?.Place ?? FindNextPlace();
        Photos.RemoveAll(photo => photo.Place == place);
        Photos.Add(new(place, file ?? "", isWanted ? null : begun));
        Keep(Photos);
        return Places[place];
    }

    /// <summary>Hangs a photo in its place. It belongs to the line from now on.</summary>
    internal void Hang(Texture photo, PhotoPlace place)
    {
        place.Show(photo);
        int number = Places.IndexOf(place);
        if (s_Pictures.Value.TryGetValue(number, out Texture? before))
            before.DestroyNow();
        s_Pictures.Value[number] = photo;
    }

    protected override void Start()
    {
        foreach ((int place, Texture photo) in s_Pictures.Value)
            Places[place].Show(photo);
        StartRoutine(BringBack());
    }

    int FindNextPlace()
    {
        for (int place = 0; place < Places.Count; place++)
        {
            if (!Photos.Exists(photo => photo.Place == place))
                return place;
        }
        return Photos[0].Place;
    }

    List<HungPhoto> Remember()
    {
        try
        {
            if (Preferences.Has(Key) && JsonSerializer.Deserialize<HungPhoto?[]>(Preferences.GetText(Key)) is { } photos)
                return [.. photos.OfType<HungPhoto>().Where(photo => photo is { File: not null, Place: >= 0 } && photo.Place < Places.Count)];
        }
        catch (JsonException exception)
        {
            Log.Warning($"What hung on the line is forgotten, and the latest photos hang there: {exception.Message}", this);
        }
        List<HungPhoto> earlier =
            [.. EarlierLine.Find(Places.Count).Select(static photo => new HungPhoto(photo.Place, photo.File, photo.File == EarlierLine.Draft ? default(DateTime) : null))];
        // Not all photos hang there from now on.
        Keep(earlier);
        return earlier;
    }

    static void Keep(List<HungPhoto> photos) => Preferences.SetText(Key, JsonSerializer.Serialize(photos));

    /// <summary>Hangs up the photos of the last game, the latest first. One that can't be read any more leaves its place to others.</summary>
    IEnumerator BringBack()
    {
        foreach (HungPhoto photo in Photos.AsEnumerable().Reverse().Where(static photo => !s_Pictures.Value.ContainsKey(photo.Place)).ToArray())
        {
            string file = Path.Combine(CameraRoll.Folder ?? "", Path.GetFileName(photo.File));
            BackgroundWork<Texture?> reading = new(_ => Task.FromResult(ImageFile.Read(ForeignFile.Read(file, LargestPhoto), "photo", PhotoCorner.Width, halvings: PhotoCorner.Halvings)));
            yield return reading;
            if (reading.Result is not { } picture)
                Photos.Remove(photo);
            // A new one may have taken its place meanwhile.
            else if (Photos.Contains(photo))
                Hang(picture, Places[photo.Place]);
            else
                picture.DestroyNow();
        }
    }
}
