using System.Collections;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Effects;
using DezoPlayset.Sockets;

namespace DezoCrew.Playset;

/// <summary>Lets friends who are new to a playset come into it one after the other, once in the life of the scene.</summary>
public sealed partial class PlaysetCrewPresenter : Component
{
    bool m_HasBegun;

    /// <summary>Raised after each new friend that has come in.</summary>
    public event Action<PlaysetCrewPresenter, ISocketable>? DidPresent;

    /// <summary>Where the new friends end up.</summary>
    [SceneData] public partial Socket? PresentingSocket { get; set; }

    /// <summary>Where the new friends wait, unseen.</summary>
    [SceneData] public partial Socket? HoldingSocket { get; set; }

    // In seconds: how long the new friends wait before the first comes in, and from one to the next.
    [SceneData] public float HoldDuration { get; set; }
    [SceneData] public float StaggerDuration { get; set; }

    /// <summary>The distance from one new friend to the next, in scene units.</summary>
    [SceneData] public float SpacingDistance { get; set; }

    /// <param name="selection">The new friends, by their places in the roster.</param>
    public void Present(PlaysetCrewRoster? roster, IReadOnlyCollection<int>? selection, Action? completion)
    {
        if (m_HasBegun || selection is null || !roster.Exists() || HoldingSocket is not { } holding || PresentingSocket is not { } presenting)
            return;
        m_HasBegun = true;
        StartRoutine(Present(roster!, selection, holding, presenting, completion));
    }

    IEnumerator Present(PlaysetCrewRoster roster, IReadOnlyCollection<int> selection, Socket holding, Socket presenting, Action? completion)
    {
        float x = -SpacingDistance * (selection.Count - 1) / 2;
        foreach (int index in selection)
        {
            if (roster.GetPiece(roster.GetMemberSKUAt(index)) is { } piece)
            {
                holding.Attach(piece);
                MoveableUtil.GetMoveable(piece)?.Position = new(x, 0);
            }
            x += SpacingDistance;
        }
        holding.SceneObject.IsActive = false;
        yield return Wait.Seconds(HoldDuration);
        foreach (ISocketable member in holding.GetContents())
        {
            presenting.Attach(member);
            DidPresent?.Invoke(this, member);
            yield return Wait.Seconds(StaggerDuration);
        }
        completion?.Invoke();
    }
}

/// <summary>Whoever comes in is greeted with a burst of small things and a sound.</summary>
public sealed partial class ParticlesOnPresentCrewMember : Component
{
    [SceneData] public partial SceneObject? Audio { get; set; }

    /// <summary>The template of the burst.</summary>
    [SceneData] public partial ParticleSystem? ParticleSystem { get; set; }
    [SceneData] public partial PlaysetCrewPresenter? Presenter { get; set; }

    [ListensTo(nameof(Presenter))]
    void DidPresent(PlaysetCrewPresenter presenter, ISocketable member)
    {
        if (ParticleSystem is { } template && SocketableUtil.GetSocketable(member)?.Layer is { } layer)
        {
            ParticleSystem burst = template.CopyOffStage();
            if (burst.Find<WaitAndDestroyParticleSystem>() is null)
                burst.SceneObject.Add<WaitAndDestroyParticleSystem>();
            burst.Transform.SetParent(Transform, keepScenePosition: false);
            burst.Transform.Position = layer.Transform.Position - new Vector3(0, 0, layer.Thickness);
            burst.Play();
        }
        AudioUtil.PlayAudio(Audio);
    }
}
