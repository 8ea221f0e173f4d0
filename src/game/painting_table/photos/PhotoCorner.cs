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

    /// <summary>How many photos that couldn't be written wait for another try. More would fill the memory while a disk stays full.</summary>
    const int MostLost = 10;

    /// <summary>How far before the camera the flash is: in front of all that stands on the table.</summary>
    const float FlashDepth = 1;

    /// <summary>The width of the stamp, as a part of the photo's width, and how far it stays from the edges, as parts of the photo's width and height.</summary>
    internal const float StampSize = 0.14f;
    internal static readonly Vector2 StampPadding = new(0.025f, 0.04f);

    /// <summary>The latest photo of the painting on the table. It is the same one whenever somebody comes back.</summary>
    static readonly PerSession<Draft?> s_Draft = new();

    static readonly CameraRollPhotoPreset s_Stamp = new() { PhotoWidth = Width, PhotoHeight = Height, LogoScale = StampSize, LogoPadding = StampPadding };

    /// <summary>The photos on their way to the line, each with the one that shows the same there already, if any.</summary>
    readonly Queue<(Texture Photo, Texture? Same, bool IsForEyes)> m_Photos = [];

    /// <summary>What saves the photos that couldn't be written.</summary>
    readonly Queue<(Func<BackgroundWork<string?>> Save, Draft? Draft)> m_Lost = [];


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
        // Nobody needs the same picture ten times.
        if (IsBusy && Easel is { Fresh: null })
            Face?.Wink();
        else
            TakePhoto(isForEyes: true, isScrap: false);
    }

    public void OnTouchUp(TouchArea touchArea, Touch touch) { }
    public void OnTouchEnter(TouchArea touchArea, Touch touch) { }
    public void OnTouchExit(TouchArea touchArea, Touch touch) { }
    public void OnTouchCancelled(TouchArea touchArea, Touch touch) { }

    /// <summary>
    /// Photographs the paper before somebody wipes it, if there is anything on it that no photo has yet. The photo covers nothing.
    /// </summary>
    /// <param name="isLast">Whether all will be wiped. Then a painting that was only corrected counts as well.</param>
    /// <param name="isScrap">Whether the paper is half wiped. What somebody has painted meanwhile is kept, but doesn't hang on the line.</param>
    public void TakePhotoIfWorthIt(bool isLast, bool isScrap)
    {
        if (Easel is { } easel && (easel.Fresh is not null || isLast && easel.IsCorrected) && !easel.IsBlank)
            TakePhoto(isForEyes: false, isScrap);
        else
            SaveLost();
    }

    /// <summary>Tells the camera that the sponge has done its work. Where it has left nothing, another painting begins.</summary>
    public void OnDidWipe()
    {
        s_Draft.Value?.IsWiped = true;
        bool isBlank = Easel is not { IsBlank: false };
        Easel?.IsCorrected = !isBlank;
        if (isBlank)
            (s_Draft.Value, PhotoLine.DraftFile) = (null, "");
    }

    /// <summary>Takes a photo of the paper, which may change as soon as the call returns.</summary>
    void TakePhoto(bool isForEyes, bool isScrap)
    {
        SaveLost();
        Easel?.Controller?.Render();
        bool isFresh = Easel is { Fresh: not null };
        Easel?.Fresh = null;
        Easel?.IsCorrected = false;
        // Blank paper would only push a picture off the line.
        if (Easel is not { IsBlank: true })
            Camera?.TakePhoto(Width, Height, Samples, (photo, eye) => Finish(photo, eye, isFresh, isForEyes, isScrap), onComplete: null);
        Face?.Wink();
        if (isForEyes && Stagehand.Camera.Main is { } view)
            PhotoFlash.Create(view, FlashDepth);
        if (!IsBusy)
            StartRoutine(ShowPhotos());
    }

    protected override void Disabled()
    {
        // Those that were still on their way hang there when the child comes back.
        while (m_Photos.TryDequeue(out (Texture Photo, Texture? Same, bool) next))
            Line?.Hang(next.Photo, Line.PlaceOf(next.Same));
        IsBusy = false;
    }

    void Finish(RenderTexture photo, Transform eye, bool isFresh, bool isForEyes, bool isScrap)
    {
        Draft? draft = MakeDraft(photo, isForEyes);
        s_Stamp.OnPostRender(photo, eye);
        RenderTexture small = MakeSmall(photo);
        // Where nobody has painted since the last photo, the sponge may still have made another picture. What has been there since the last game may be
        // on a photo that reached the disk when that was over.
        Texture? same = isFresh && !PhotoLine.HasOnlyEarlier ? null : Line?.Find(small);
        if (same is null)
        {
            Easel?.PhotosUnderWay += 1;
            // Not a frame later: by then the game may be closed.
            StartRoutine(Save(CameraRoll.PrepareSaving(photo), draft, isRetry: false));
        }
        if (draft is not null && (s_Draft.Value ?? FindEarlierDraft(draft.Paper)) is { } last)
        {
            bool goesOn = last.IsContinuedBy(draft);
            isScrap |= !isForEyes && !goesOn && draft.IsLeftoverOf(last);
            // Where the sponge came last, nobody knows whether it has corrected a mistake or made one: both pictures hang there.
            if (!isScrap && same is null && goesOn && isFresh && last.CanGiveWayTo(draft))
            {
                last.LeaveLine();
                same = last.Photo;
            }
        }
        if (isScrap)
        {
            draft?.LeaveLine();
            small.DestroyNow();
            return;
        }
        draft?.Photo = small;
        s_Draft.Value = draft ?? s_Draft.Value;
        m_Photos.Enqueue((small, same, isForEyes));
    }

    /// <summary>Finds the draft of a painting that was begun in an earlier game.</summary>
    Draft? FindEarlierDraft(Color32 paper)
    {
        if (Line?.EarlierDraft is not { } photo)
            return null;
        Draft draft = new(photo, paper, isWanted: false, isStamped: true) { Photo = photo, IsWiped = true };
        draft.Keep(PhotoLine.DraftFile);
        return draft;
    }

    Draft? MakeDraft(RenderTexture photo, bool isWanted)
    {
        if (Easel?.Surface is not { } surface)
            return null;
        RenderTexture bare = MakeSmall(photo);
        Draft draft = new(bare, (Color32)surface.Color, isWanted, isStamped: false);
        bare.DestroyNow();
        return draft;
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

    IEnumerator Save(Func<BackgroundWork<string?>> save, Draft? draft, bool isRetry)
    {
        BackgroundWork<string?> saving = save();
        yield return saving;
        if (saving.Error is { } error)
        {
            if (!isRetry)
                Log.Warning($"The photo could not be kept: {error.Message}", this);
            m_Lost.Enqueue((save, draft));
            if (m_Lost.Count <= MostLost)
                yield break;
            m_Lost.Dequeue();
        }
        else
        {
            draft?.Keep(saving.Result);
            if (draft == s_Draft.Value)
                PhotoLine.DraftFile = draft is { IsWanted: false } ? saving.Result ?? "" : "";
        }
        Easel?.PhotosUnderWay -= 1;
    }

    /// <summary>Tries again to write the photos that were lost, since the disk may have room by now. They hang on the line already.</summary>
    void SaveLost()
    {
        while (m_Lost.TryDequeue(out (Func<BackgroundWork<string?>> Save, Draft? Draft) lost))
            StartRoutine(Save(lost.Save, lost.Draft, isRetry: true));
    }

    IEnumerator ShowPhotos()
    {
        IsBusy = true;
        while (m_Photos.TryPeek(out (Texture Photo, Texture? Same, bool IsForEyes) next) && Line is { } line)
        {
            if (Card is { } card)
                yield return card.Show(next.Photo, line.PlaceOf(next.Same)?.Transform ?? line.NextPlace, next.IsForEyes);
            m_Photos.Dequeue();
            line.Hang(next.Photo, line.PlaceOf(next.Same));
        }
        IsBusy = false;
    }
}
