using System.Collections;
using DezoPlayset.Sockets;

namespace DezoPlayset.Pieces;

/// <summary>Makes a face for every single thing that comes onto its character's head, as soon as the character has looked enough at it.</summary>
public sealed partial class LaughAboutHats : Component
{
    /// <summary>How long hats don't count as new once the character has come on stage, in seconds: who is put there with hats on has had them for long.</summary>
    const float Arrival = 0.1f;

    /// <summary>How often it tries, a tenth of a second apart.</summary>
    const int Tries = 20;

    readonly Wait m_Moment = Wait.Seconds(0.1f);

    [SceneData] public partial Socket? Hats { get; set; }

    [Find] partial TriggerRigReaction? Reaction { get; }

    [ListensTo(nameof(Hats))]
    void OnDidAttachInChildren(Socket socket, ISocketable piece)
    {
        StopAllRoutines();
        if (Reaction is { TimeSinceEnabled: > Arrival })
            StartRoutine(Laugh());
    }

    IEnumerator Laugh()
    {
        for (int i = 0; i < Tries && Reaction?.TriggerFaceReaction() == false; i++)
            yield return m_Moment;
    }
}
