using Quillory.Players;

namespace Quillory.Audio;

/// <summary>Lets its source be heard while the flyer is near, the louder the nearer.</summary>
public sealed partial class PlayerProximityAudioPlayer : Component
{
    const float Reach = 5, Loudest = 0.5f;

    PlayerController? m_Player;

    [Find] public partial SoundSource? Source { get; }

    protected override void Start()
    {
        m_Player = Transform.Root.FindBelow<PlayerController>();
        Source?.Volume = 0;
    }

    protected override void Update()
    {
        if (m_Player.OrNull() is not { } player || Source is not { } source)
            return;
        float distance = Vector2.Distance(Transform.Position.AsVector2(), player.Transform.Position.AsVector2());
        if (distance < Reach && !source.IsPlaying)
            source.Play();
        else if (distance < Reach)
            source.Volume = Math.Clamp(Loudest - distance / Reach, 0, Loudest);
        else if (distance > Reach)
            source.Stop();
    }
}
