using DezoCrew.UI;
using DezoNavigation;
using DezoPlayset.Pieces;
using DezoPlayset.Scene.Restoring;
using DezoPlayset.Sockets;
using DezoPlayset.Stagings;

namespace DezoCrew.Playset;

/// <summary>
/// Lets a child's own friends live in a playset. It begins when they are there. A button leads to their home; whoever comes back
/// finds everything as it was, with the friends as they are now, and those who are new come in one after the other.
/// </summary>
public sealed partial class CrewPlaysetSceneCoordinator : Component
{
    static readonly PerSession<bool> s_IsCrewStagingForced = new();

    /// <summary>The roster's way to find a friend's piece. It is kept, since the roster may be gone before this is.</summary>
    Func<string, IPiece?>? m_GetPiece;

    /// <summary>Whether the next playset begins with the view of the friends.</summary>
    public static bool IsCrewStagingForced { get => s_IsCrewStagingForced.Value; set => s_IsCrewStagingForced.Value = value; }

    [SceneData, FindAbove] public partial IDelayableSceneController? SceneController { get; set; }
    [SceneData] public partial PlaysetSceneRestorer? SceneRestorer { get; set; }
    [SceneData] public partial StagingController? StagingController { get; set; }

    /// <summary>The staging whose mappings put the friends in place.</summary>
    [SceneData] public partial Staging? CrewStaging { get; set; }
    [SceneData] public partial PlaysetCrewRoster? Roster { get; set; }
    [SceneData] public partial PlaysetCrewPresenter? Presenter { get; set; }
    [SceneData] public partial BouncyScalingButton? CrewButton { get; set; }
    [SceneData] public partial SceneObject? StagingPrefab { get; set; }

    bool HasStateToRestore => SceneRestorer is { HasStateToRestore: true };
    bool IsRosterAssembled => Roster is null or { IsAssembled: true };

    /// <summary>The friends who have come and stand in no place of the playset yet, by their places in the roster.</summary>
    HashSet<int> IndexesToPresent => [.. Enumerable.Range(0, Roster?.Size ?? 0)
        .Where(index => Roster?.GetPiece(Roster.GetMemberSKUAt(index)) is { } piece && SocketableUtil.GetSocketable(piece)?.Socket is null)];

    protected override void Wake()
    {
        SceneController?.IsReadyCheck += IsSceneReady;
        RestorableRootSocket.GlobalExcludeFromSaveCheck -= IsCrewAccessory;
        RestorableRootSocket.GlobalExcludeFromSaveCheck += IsCrewAccessory;
        if (HasStateToRestore)
        {
            StagingController?.DisablePieceAttaching();
            StagingController?.DisablePanning();
        }
        if (IsCrewStagingForced)
        {
            IsCrewStagingForced = false;
            StagingController?.DidAttachStagedPieces += ShowOnlyCrew;
        }
        if (Roster is { } roster)
            PieceAttacherUtil.OverrideGetPiece += m_GetPiece = roster.GetPiece;
    }

    protected override void Start()
    {
        CrewButton?.Hide(immediate: true);
        Roster?.Assemble(OnRosterAssembled);
    }

    /// <summary>Removes its handlers from what outlives the scene, or everybody in it would be kept in memory.</summary>
    protected override void Destroyed()
    {
        RestorableRootSocket.GlobalExcludeFromSaveCheck -= IsCrewAccessory;
        PieceAttacherUtil.OverrideGetPiece -= m_GetPiece;
    }

    /// <summary>Whether the friends are there, and all is as the child left it. Without friends to wait for, the playset restores itself.</summary>
    bool IsSceneReady() => Roster is null || !HasStateToRestore && IsRosterAssembled;

    /// <summary>Whether a piece is something that a friend brings along. Then it isn't saved: it comes back with its friend.</summary>
    bool IsCrewAccessory(IPiece piece) => Roster?.IsAccessorySKU(piece.SKU) == true;

    void ShowOnlyCrew(StagingController stagings)
    {
        if (CrewStaging is { } staging)
            stagings.Stagings = [staging];
    }

    void OnRosterAssembled(PlaysetCrewRoster roster)
    {
        if (!HasStateToRestore)
        {
            HandOutPlaces(roster);
            ShowCrewButton();
            return;
        }
        SceneRestorer!.RestoreState();
        if (Presenter is { } presenter)
            presenter.Present(roster, IndexesToPresent, ShowCrewButton);
        else
            ShowCrewButton();
    }

    /// <summary>
    /// Gives each place of the staging that is nobody's own to the next friend without one, so that whoever comes alone gets the first. Few
    /// children have made all of them: a place that stays empty is nothing to warn about.
    /// </summary>
    void HandOutPlaces(PlaysetCrewRoster roster)
    {
        PieceSocketMapping[] places = CrewStaging?.FindAllBelow<PieceSocketMapping>() ?? [];
        Queue<string> homeless = new(Enumerable.Range(0, roster.Size).Select(index => roster.GetMemberSKUAt(index)!)
            .Where(member => roster.GetPiece(member) is not null && !places.Any(place => place.SKU == member)));
        foreach (PieceSocketMapping place in places)
        {
            if (place.SKU == "" && homeless.TryDequeue(out string? member))
                place.SKU = member;
            if (place.SKU == "" || roster.IsMemberSKU(place.SKU) && roster.GetPiece(place.SKU) is null)
                place.SceneObject.IsActive = false;
        }
    }

    void ShowCrewButton()
    {
        if (CrewButton is not { } button || CrewProjectConfig.NavigateToCrewScene is null)
            return;
        button.SetButtonAction(OnButtonPress);
        button.Show(1, immediate: false);
    }

    void OnButtonPress()
    {
        CrewButton?.Bounce();
        SceneRestorer?.SaveState();
        if (CrewProjectConfig.NavigateToCrewScene?.Invoke() == true)
            CrewButton?.SetButtonAction(null);
    }
}
