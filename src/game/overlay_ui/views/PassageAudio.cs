using DezoAudio;

namespace DezoStore;

/// <summary>Plays a sound when its view comes, and another one when it goes.</summary>
public sealed partial class PassageAudio : Component
{
    [SceneData] public partial SoundClip? Comes { get; internal set; }
    [SceneData] public partial SoundClip? Goes { get; internal set; }

    protected override void Wake()
    {
        ViewListener listener = Find<ViewListener>() ?? SceneObject.Add<ViewListener>();
        listener.ViewWillAppearImpl += (_, _) => AudioManager.Instance?.Play(Comes);
        listener.ViewWillDisappearImpl += (_, _) => AudioManager.Instance?.Play(Goes);
    }
}
