/*
 * Brings a promotion from its address to a tile that is ready to slide in. Load starts Run, which
 * waits for LoadImage, then for PrepareWebView, and ends by raising either OnComplete or OnError.
 * The steps report failure through Fail, which sets State, and Run looks at State after each of
 * them. Clear leads back to Unknown, the only state from which Load starts, so a failed load also
 * needs Clear before another try.
 */
using System.Collections;

namespace DezoBiz;

public enum PromoState { Unknown, Loading, Complete, Error }

/// <summary>The promotion itself: fetches the picture that the <see cref="Service"/> has named, and gives it to the tile.</summary>
public sealed partial class Promo : Component
{
    public delegate void PromoCallback(Promo promo);

    const float Patience = 30;
    const long LongestPicture = 2 << 20;
    const int LongestSide = 1024;

    public event PromoCallback? OnComplete;
    public event PromoCallback? OnError;

    /// <summary>The tile. It is switched off while it isn't seen.</summary>
    [FindAnyBelow] public partial Content? Content { get; }

    public string? Error { get; private set; }

    /// <summary>The picture of the promotion, which <see cref="Clear"/> destroys.</summary>
    public Texture? Image { get; private set; }

    public Sprite? Sprite { get; private set; }
    public PromoState State { get; private set; }

    public static string? ImageUrl => Controller.Instance?.Service?.PromoData?.ImageUrl;

    /// <summary>Loads the promotion, once: only after <see cref="Clear"/> does it do so again.</summary>
    public void Load()
    {
        if (State == PromoState.Unknown)
            StartRoutine(Run());
    }

    public void Clear()
    {
        // Routines stop first, or a load under way could set Image and State again after they have
        // been reset. The tile lets go of the sprite before its texture is destroyed.
        StopAllRoutines();
        Content?.Clear();
        Content?.Picture?.Sprite = null;
        Image?.Destroy();
        Error = null;
        Image = null;
        Sprite = null;
        State = PromoState.Unknown;
    }

    public void TurnContentOn(bool animated) => Content?.TurnOn(animated);
    public void TurnContentOff(bool animated) => Content?.TurnOff(animated);

    IEnumerator Run()
    {
        State = PromoState.Loading;
        yield return LoadImage();
        if (State != PromoState.Error)
            yield return PrepareWebView();
        if (State == PromoState.Error)
        {
            OnError?.Invoke(this);
            yield break;
        }
        State = PromoState.Complete;
        OnComplete?.Invoke(this);
    }

    IEnumerator LoadImage()
    {
        using Download download = new(ImageUrl ?? "", LongestPicture, Patience);
        yield return download;
        if (download.Bytes is not { } file)
        {
            Fail($"Could not download image: {download.Error}");
            yield break;
        }
        PictureReading reading = new(file, LongestSide);
        yield return reading;
        if (reading.Picture is not { } picture)
        {
            Fail($"Could not load image into texture: {reading.Error}");
            yield break;
        }
        Image = picture;
        // The pivot is the lower right corner, and a pixel is one unit: without a frame, a picture
        // of 600 by 400 reaches from -600 to 0 across and from 0 to 400 up.
        Sprite = new(picture, Pivot: new(1, 0), PixelsPerUnit: 1);
        // Having no tile is no error: State stays Loading, and Run goes on.
        if (Content is not { } content)
            yield break;
        content.Picture?.Sprite = Sprite;
        // Lays out the tile with its new picture, still out of sight.
        if (content.State is ContentState.Unknown or ContentState.TurnOff or ContentState.Off)
            content.TurnOff(false);
    }

    IEnumerator PrepareWebView()
    {
        // Asks again in each frame until the web view is ready, fails or proves unsupported.
        // Native is read anew each time, so the wait also ends, without an error, when there is
        // none.
        while (Controller.Instance?.Native is { } native)
        {
            native.PreLoadPromoWebView();
            if (!string.IsNullOrEmpty(native.PromoWebViewError))
                Fail(native.PromoWebViewError);
            else if (native is { PromoWebViewReady: false, PromoWebViewSupported: true })
            {
                yield return null;
                continue;
            }
            yield break;
        }
    }

    void Fail(string error) => (Error, State) = (error, PromoState.Error);
}
