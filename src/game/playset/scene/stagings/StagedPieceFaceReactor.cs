using System.Collections;
using DezoPlayset.Core;
using DezoPlayset.Pieces;

namespace DezoPlayset.Stagings;

/// <summary>Lets the character that its mapping puts in place make a face a while after the staging is presented.</summary>
public sealed partial class StagedPieceFaceReactor : Component
{
    /// <summary>How long after the presentation the character makes a face, in seconds.</summary>
    [SceneData] public float Delay { get; set; }
    [SceneData, FindAbove] public partial PieceAttacher? Attacher { get; set; }
    [SceneData, Find] public partial PieceSocketMapping? Mapping { get; set; }

    /// <summary>The character that has been put in place; none before that.</summary>
    public IPiece? Piece { get => field.OrNull(); private set; }

    public void StartReactor() => StartRoutine(React());

    [ListensTo(nameof(Attacher))]
    void OnDidAttach(IPieceSocketMapping mapping, IPiece piece)
    {
        if (mapping == Mapping)
            Piece = piece;
    }

    IEnumerator React()
    {
        // Who stands on the piece has feelings of its own.
        if (MoveableUtil.GetMoveable(Piece)?.FindAllOwn<TriggerRigReaction>() is not { Length: > 0 } triggers)
            yield break;
        yield return Wait.Seconds(Delay);
        foreach (TriggerRigReaction trigger in triggers)
            trigger.OrNull()?.TriggerFaceReaction();
    }
}
