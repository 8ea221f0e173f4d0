using DezoAudio;

namespace DezoApp;

/// <summary>Gives the home button beside it a sound when it asks, and another one when it goes.</summary>
public sealed partial class HomeButtonVoice : Component
{
    HomeButton.States m_Heard;

    [SceneData] public partial SoundClip? Question { get; set; }
    [SceneData] public partial SoundClip? Answer { get; set; }

    [Find] partial HomeButton? Button { get; }

    protected override void Update()
    {
        if (Button is not { } button || button.State == m_Heard)
            return;
        m_Heard = button.State;
        if (m_Heard == HomeButton.States.Armed)
            AudioManager.Instance?.Play(Question);
        else if (m_Heard == HomeButton.States.Fired)
            AudioManager.Instance?.Play(Answer);
    }
}
