namespace DezoAudio;

/// <summary>Marks a sound that authors listen to while they work. It is no part of the game.</summary>
public sealed class AudioPreview : Component
{
    protected override void Start() => SceneObject.Destroy();
}
