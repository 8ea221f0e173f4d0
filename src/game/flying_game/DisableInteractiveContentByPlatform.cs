namespace Quillory;

/// <summary>Takes its object out of the game where the store doesn't want it.</summary>
public sealed partial class DisableInteractiveContentByPlatform : Component
{
    [SceneData] internal bool m_DisableOnIOS, m_DisableOnGooglePlay, m_DisableOnKindle;

    public void DisableContent() => SceneObject.IsActive = false;

    protected override void Wake()
    {
        if (m_DisableOnGooglePlay)
            DisableContent();
    }
}
