using System.Collections;
using DezoPhoto;
using DezoPhoto.Presets;
using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>
/// The camera beside the paper. Out of it comes a photo of the painting, which is hung on the line; a large one lies among the user's
/// pictures from then on.
/// </summary>
public sealed partial class PhotoCorner : Component, ITouchAreaObserver
{
    /// <summary>The size of a photo, in pixels. It has the shape of the paper.</summary>
    internal const int Width = 1600, Height = 1000;
    const int Samples = 4;

    /// <summary>How often the photo for the line is halved.</summary>
    internal const int Halvings = 3;

    /// <summary>How far before the camera the flash is: in front of all that stands on the table.</summary>
    const float FlashDepth = 1;

    /// <summary>The width of the stamp, as a part of the photo's width, and how far it stays from the edges, as parts of the photo's width and height.</summary>
    internal const float StampSize = 0.14f;
    internal static readonly Vector2 StampPadding = new(0.025f, 0.04f);

    /// <summary>The corners where the stamp can be, and which way each lies from the middle of the photo: the usual one first.</summary>
    static readonly (TextAlignment Name, Vector2 Way)[] s_Corners =
    [
        (TextAlignment.LowerRight, new(1, -1)), (TextAlignment.LowerLeft, new(-1, -1)), (TextAlignment.UpperRight, new(1, 1)), (TextAlignment.UpperLeft, new(-1, 1)),
    ];

    /// <summary>How soon a hand wipes again that wipes on and on, in seconds. What it leaves in between is no picture.</summary>
    const float Soon = 5;

    /// <summary>The photos on their way to the line, each with its place there and the way to the corner of its stamp.</summary>
    readonly Queue<(Texture Photo, PhotoPlace Place, Vector2 Stamp, bool IsWanted)> m_Photos = [];

    /// <summary>
    /// The photo of a painting that a hand has begun to wipe, what was on the paper then, and the way to the corner of its stamp. Until no more than a
    /// scrap is left, the hand may only have corrected a mistake, and the photo waits with its way to the line.
    /// </summary>
    (Texture Photo, Artwork Artwork, Coverage Look, Vector2 Stamp)? m_Waiting;

    /// <summary>
    /// What was on the paper when there was last nothing new for the line, if that is known. All that came later is a mistake when a hand wipes it off.
    /// </summary>
    Coverage? m_Known;

    /// <summary>How much paint was on the paper when somebody last took the sponge or a photo.</summary>
    float m_Paint;

    /// <summary>When a hand last wiped, in game time.</summary>
    float m_Wiped = float.NegativeInfinity;

    /// <summary>The camera that sees only what is painted.</summary>
    [SceneData] public partial PhotoCamera? Camera { get; set; }
    [SceneData] public partial PhotoCard? Card { get; set; }
    [SceneData] public partial PhotoLine? Line { get; set; }

    [Find] partial CameraWink? Face { get; }
    [FindAbove] partial Easel? Easel { get; }

    /// <summary>Whether a photo is on its way to the line.</summary>
    public bool IsBusy { get; private set; }

    public void OnTouchDown(TouchArea touchArea, Touch touch)
    {
        Face?.Wink();
        // Nobody needs the same picture ten times.
        if (IsBusy && Easel is { IsPhotographed: true })
            return;
        TakePhoto(isWanted: true);
        if (Stagehand.Camera.Main is { } view)
            PhotoFlash.Create(view, FlashDepth);
    }

    public void OnTouchUp(TouchArea touchArea, Touch touch) { }
    public void OnTouchEnter(TouchArea touchArea, Touch touch) { }
    public void OnTouchExit(TouchArea touchArea, Touch touch) { }
    public void OnTouchCancelled(TouchArea touchArea, Touch touch) { }

    /// <summary>Photographs the paper before the sponge wipes it, unless a photo shows it as it is. The photo covers nothing.</summary>
    /// <param name="isByHand">Whether a hand leads the sponge. Otherwise that wipes all of the paper by itself.</param>
    /// <param name="isHalf">Whether the sponge has begun already, and somebody has painted meanwhile. Half a picture doesn't hang on the line.</param>
    public void OnWillWipe(bool isByHand, bool isHalf) => TakePhoto(isWanted: false, isByHand, isHalf);

    /// <summary>Looks at what the sponge has left.</summary>
    /// <param name="isByHand">As in <see cref="OnWillWipe"/>.</param>
    /// <param name="isDone">Whether it has wiped all of the paper. Whatever is there now was painted behind it.</param>
    public void OnDidWipe(bool isByHand, bool isDone)
    {
        if (Easel is not { } easel)
            return;
        Coverage left = easel.Look();
        bool isLess = left.Paint < m_Paint;
        Artwork before = easel.Artwork;
        if (left.IsBlank)
            easel.Artwork = new(Clock.UtcNow);
        else if (isDone)
            easel.Artwork = new(Clock.UtcNow, Photo: null);
        // Whoever stops it in time may still wipe a little off. What needed no photo needs none when there is less of it.
        else if (isLess || !isByHand)
            easel.Artwork = before.Wiped(left.Paint, isByHand) with { Photo = isLess && before.Photo is not "" ? null : before.Photo };
        if (isByHand)
            m_Wiped = Clock.Now;
        if (easel.Artwork.Begun != before.Begun)
        {
            SendWaiting();
            m_Known = null;
        }
        // Another hand has painted on meanwhile.
        else if (easel.Fresh is not null)
        {
            easel.Artwork = easel.Artwork with { News = ArtworkNews.Painted };
        }
        else if (easel.Artwork.IsCorrected(left.Paint) && IsMistakeGone(left))
        {
            easel.Artwork = easel.Artwork with { News = ArtworkNews.None };
        }
        if (easel.Artwork.News == ArtworkNews.None)
            m_Known = left;
    }

    protected override void Start()
    {
        if (Easel is { Artwork.News: ArtworkNews.None } easel)
            m_Known = easel.Look();
    }

    protected override void Disabled()
    {
        // Nobody knows whether the child will paint on or wipe the rest. A photo that shows no more than a mistake doesn't hang there.
        if (Easel is { Artwork.News: ArtworkNews.None })
            DropWaiting();
        SendWaiting();
        // Those that were still on their way hang there when the child comes back.
        while (m_Photos.TryDequeue(out (Texture Photo, PhotoPlace Place, Vector2, bool) next))
            Line?.Hang(next.Photo, next.Place);
        IsBusy = false;
    }

    /// <summary>Takes a photo of the paper, which may change as soon as the call returns.</summary>
    /// <param name="isWanted">Whether a child has pressed the camera. Everybody sees such a photo, and it keeps its place on the line.</param>
    void TakePhoto(bool isWanted, bool isByHand = false, bool isHalf = false)
    {
        Album.Instance?.SaveWaiting();
        if (Easel is not { } easel)
            return;
        Coverage coverage = easel.Look();
        m_Paint = coverage.Paint;
        bool isWipedOn = isByHand && easel.Fresh is null && Clock.Now - m_Wiped < Soon;
        // Blank paper would only push a picture off the line.
        if (coverage.IsBlank || isWipedOn || !isWanted && easel.IsPhotographed)
            return;
        if (!isWanted)
            Face?.Wink();
        bool hangs = isWanted || !isHalf && easel.Artwork.IsWorthHanging(m_Paint, isByHand);
        if (isWanted)
            m_Known = coverage;
        // Without the mistake, it is no longer the painting of that photo.
        if (hangs || !isByHand && !isHalf && easel.Artwork.IsCorrected(m_Paint))
            DropWaiting();
        (TextAlignment Name, Vector2 Way) corner = s_Corners.MinBy(corner => CountPaintBelowStamp(coverage, corner.Way));
        CameraRollPhotoPreset stamp = new() { PhotoWidth = Width, PhotoHeight = Height, LogoAlignment = corner.Name, LogoScale = StampSize, LogoPadding = StampPadding };
        Camera?.TakePhoto(Width, Height, Samples, (photo, eye) =>
        {
            stamp.OnPostRender(photo, eye);
            if (string.IsNullOrEmpty(easel.Artwork.Photo))
                easel.OnPhotographed(Album.Instance?.Add(photo));
            if (hangs && isByHand)
                m_Waiting = (MakeSmall(photo), easel.Artwork, coverage, corner.Way);
            else if (hangs)
                Send(MakeSmall(photo), easel.Artwork, corner.Way, isWanted);
            if (!isHalf)
                easel.Artwork = easel.Artwork.Photographed(m_Paint, isWanted);
        }, onComplete: null);
    }

    bool IsMistakeGone(Coverage left) => m_Waiting is { } waiting && m_Known is { } known && !left.Keeps(waiting.Look, known);

    void DropWaiting()
    {
        m_Waiting?.Photo.DestroyNow();
        m_Waiting = null;
    }

    void SendWaiting()
    {
        if (m_Waiting is not { } waiting)
            return;
        m_Waiting = null;
        Send(waiting.Photo, waiting.Artwork, waiting.Stamp, isWanted: false);
    }

    void Send(Texture photo, in Artwork artwork, Vector2 stamp, bool isWanted)
    {
        if (Line is not { } line)
            return;
        m_Photos.Enqueue((photo, line.TakePlace(artwork, isWanted), stamp, isWanted));
        // Where the child is just leaving, it doesn't go there before everybody's eyes.
        if (!IsBusy && SceneObject.IsActiveInTree)
            StartRoutine(ShowPhotos());
    }

    /// <summary>Counts what the stamp would cover in a corner. Children write their names in one, and when the paper is wiped, there is only the photo.</summary>
    static int CountPaintBelowStamp(Coverage coverage, Vector2 corner)
    {
        Vector2 size = StampPadding + new Vector2(StampSize, StampSize * Width / Height), middle = (Vector2.One + corner * (Vector2.One - size)) / 2;
        return coverage.Count(middle - size / 2, middle + size / 2);
    }

    /// <summary>Makes the small photo that hangs on the line. It shrinks step by step, so that no line gets lost between the pixels.</summary>
    internal static RenderTexture MakeSmall(RenderTexture photo)
    {
        RenderTexture small = photo;
        for (int halving = 1; halving <= Halvings; halving++)
        {
            RenderTexture half = new(Math.Max(photo.Width >> halving, 1), Math.Max(photo.Height >> halving, 1), name: "photo");
            Pen.Copy(small, half);
            if (small != photo)
                small.DestroyNow();
            small = half;
        }
        return small;
    }

    IEnumerator ShowPhotos()
    {
        IsBusy = true;
        while (m_Photos.TryPeek(out (Texture Photo, PhotoPlace Place, Vector2 Stamp, bool IsWanted) next))
        {
            if (Card is { } card)
                yield return card.Show(next.Photo, next.Place.Transform, next.Stamp, next.IsWanted);
            m_Photos.Dequeue();
            Line?.Hang(next.Photo, next.Place);
        }
        IsBusy = false;
    }
}
