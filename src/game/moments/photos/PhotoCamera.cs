using System.Collections;

namespace DezoPhoto;

/// <summary>Takes photos of what the camera beside it sees. On the screen, that camera shows nothing.</summary>
public partial class PhotoCamera : Component
{
    const int UsualSamples = 8;

    [FindOnce] public partial Camera? Camera { get; }

    /// <summary>Gets the photo one frame later, and owns it.</summary>
    public Action<Texture>? OnCompleteAction { get; set; }

    /// <summary>May draw on the photo before it is finished. Also gets the camera's place.</summary>
    public Action<RenderTexture, Transform>? OnPostRenderAction { get; set; }

    /// <summary>The picture that the camera paints, only there while a photo is taken.</summary>
    public RenderTexture? RenderTarget { get; private set; }

    public void TakePhoto(int sizeInPixels, Action<Texture>? onComplete) => TakePhoto(sizeInPixels, sizeInPixels, null, onComplete);

    public void TakePhoto(int widthInPixels, int heightInPixels, Action<RenderTexture, Transform>? onPostRender, Action<Texture>? onComplete) =>
        TakePhoto(widthInPixels, heightInPixels, UsualSamples, onPostRender, onComplete);

    public void TakePhoto(int widthInPixels, int heightInPixels, int antiAliasing, Action<RenderTexture, Transform>? onPostRender, Action<Texture>? onComplete)
    {
        if (Camera is null)
            return;
        (OnPostRenderAction, OnCompleteAction) = (onPostRender, onComplete);
        RenderTexture target = RenderTarget = GetRenderTexture(widthInPixels, heightInPixels, antiAliasing);
        try
        {
            Render();
            OnPostRender();
        }
        finally
        {
            Camera.Target = null;
            RenderTarget = null;
            target.Release();
        }
    }

    protected virtual RenderTexture GetRenderTexture(int width, int height, int antiAliasing) => RenderTexture.Take(width, height, antiAliasing);

    protected virtual void Render()
    {
        // It comes from the pool, and a camera that clears nothing would show what others have left there.
        RenderTexture? outer = RenderTexture.Active;
        RenderTexture.Active = RenderTarget;
        Pen.Clear(Color.Clear);
        RenderTexture.Active = outer;
        Camera!.Target = RenderTarget;
        Camera.Render();
    }

    protected virtual void OnPostRender()
    {
        if (RenderTarget is not { } target)
            return;
        OnPostRenderAction?.Invoke(target, Transform);
        if (OnCompleteAction is not { } callback)
            return;
        Texture photo = new(target.Width, target.Height, "photo");
        photo.SetPixels(target.GetPixels());
        OnCompleteAction = null;
        StartRoutine(CallbackDelayed(callback, photo));
    }

    protected virtual IEnumerator CallbackDelayed(Action<Texture> callback, Texture photo)
    {
        yield return null;
        callback(photo);
    }

    protected override void Wake() => Camera?.IsEnabled = false;
}
