namespace Quillory.Audio;

/// <summary>One source of the <see cref="AudioController"/>, to which it goes back when its sound has ended.</summary>
public sealed class AudioSourceController : Component
{
    Cached<SoundSource> m_Source;
    Cached<AudioController> m_Home;

    public SoundSource Source => m_Source.Get(this, static self => self.Find<SoundSource>() ?? self.SceneObject.Add<SoundSource>())!;

    /// <summary>The controller that the source goes back to. It is known from the beginning: where the source plays, there may be no game above it.</summary>
    internal AudioController? Home
    {
        get => m_Home.Get(this, static self => self.FindAbove<GameController>()?.AudioController);
        set => m_Home.Get(value, static home => home);
    }

    internal void GoTo(Transform? parent)
    {
        Transform.SetParent(parent.OrNull(), keepScenePosition: false);
        Transform.LocalPosition = Vector3.Zero;
        Transform.LocalRotation = Quaternion.Identity;
        Transform.LocalScale = Vector3.One;
    }

    protected override void Wake() => (Source.SpatialBlend, Source.PlaysOnWake) = (0.5f, false);

    protected override void Update()
    {
        if (Source.IsPlaying || Source.Clip is null)
            return;
        Source.Clip = null;
        if (Home is { } home)
            GoTo(home.Transform);
        Transform.Position = Vector3.Zero;
    }
}
