using System.Collections;
using DezoEngine;

namespace Quillory.Audio;

/// <summary>Plays the sounds of an animation's pictures, softer the farther away the flyer is, also while they sound.</summary>
public sealed partial class PlayerProximityMeshAudioPlayer : Component, IMeshAnimatorDelegate
{
    readonly List<SoundSource> m_Sounding = [];

    /// <summary>Up to this distance from the flyer, in metres, the sounds have their full volume.</summary>
    [SceneData] internal float m_InsideRadius;

    /// <summary>Beyond this distance from the flyer, in metres, the sounds aren't heard.</summary>
    [SceneData] internal float m_OutsideRadius;

    [FindAbove] public partial GameController? GameController { get; }

    /// <summary>How far away the flyer is, from 0, near, to 1, far.</summary>
    public float Proximity
    {
        get
        {
            if (GameController?.PlayerController is not { } player)
                return 1;
            float distance = Vector2.Distance(Transform.Position.AsVector2(), player.Transform.Position.AsVector2());
            return m_OutsideRadius > m_InsideRadius
                ? Math.Clamp((distance - m_InsideRadius) / (m_OutsideRadius - m_InsideRadius), 0, 1)
                : distance > m_InsideRadius ? 1 : 0;
        }
    }

    public void OnMeshAnimatorFrame(MeshAnimator animator)
    {
        GameController?.AudioController?.Play(animator, Transform);
        StopRoutines(nameof(ChangeVolumeAsync));
        StartRoutine(ChangeVolumeAsync());
    }

    public void OnMeshAnimatorPlay(MeshAnimator animator) { }
    public void OnMeshAnimatorStop(MeshAnimator animator) { }

    protected override void Reset() => (m_InsideRadius, m_OutsideRadius) = (1, 2.5f);

    /// <summary>Makes the sounds softer or louder as the flyer moves, until the last one has ended. Their sources leave by themselves.</summary>
    IEnumerator ChangeVolumeAsync()
    {
        while (true)
        {
            m_Sounding.Clear();
            SceneObject.FindAllBelow(m_Sounding);
            if (m_Sounding.Count == 0)
                yield break;
            float volume = 1 - Proximity;
            foreach (SoundSource source in m_Sounding)
                source.Volume = volume;
            yield return null;
        }
    }
}
