namespace PaperTheatre.Painting;

/// <summary>
/// A line with pictures above the table. New photos take the place of what hung there from the beginning, and then of the oldest. They
/// hang there as long as the game runs.
/// </summary>
public sealed partial class PhotoLine : Component
{
    static readonly PerSession<HungPhotos> s_Photos = new(static () => new HungPhotos());

    /// <summary>In the order in which they are taken.</summary>
    [SceneData] public List<PhotoPlace> Places { get; set; } = [];

    public Transform NextPlace => Places[s_Photos.Value.Next % Places.Count].Transform;

    /// <summary>The photo belongs to the line from now on.</summary>
    public void Hang(Texture photo)
    {
        HungPhotos hung = s_Photos.Value;
        int place = hung.Next++ % Places.Count;
        Places[place].Show(photo);
        if (hung.ByPlace.TryGetValue(place, out Texture? oldest))
            oldest.DestroyNow();
        hung.ByPlace[place] = photo;
    }

    protected override void Start()
    {
        foreach ((int place, Texture photo) in s_Photos.Value.ByPlace)
            Places[place].Show(photo);
    }

    sealed class HungPhotos
    {
        public readonly Dictionary<int, Texture> ByPlace = [];
        public int Next;
    }
}
