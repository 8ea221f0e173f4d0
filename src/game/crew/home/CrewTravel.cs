using DezoApp.Content;
using DezoApp.Project;
using DezoCore.Scenes;
using DezoNavigation;

namespace DezoCrew.Home;

/// <summary>The ways to the friends' home, to the dressing room beside it, and back to where a child came from.</summary>
static class CrewTravel
{
    static readonly PerSession<ContentInfo?> s_CameFrom = new();

    static ContentInfo? Crew => ProjectInfo.Instance?.GetContentInfo<PaperTheatre.Friends.ContentInfo>();

    /// <summary>Opens the ways between playsets, the friends' home and the dressing room. A step of the game's beginning.</summary>
    public static void Init()
    {
        // In an edition where the friends have no home, no button leads there.
        if (Crew is null)
            return;
        CrewProjectConfig.NavigateToCrewScene = LeavePlayset;
        CrewProjectConfig.ExitCreator = LeaveDressingRoom;
        // Whoever has been at the title since comes from there.
        ProjectNavigator.Instance?.WillNavigateToProject += static _ => s_CameFrom.Value = null;
    }

    /// <summary>Goes back to the playset that a child came from, or else to the title. Returns whether it has set out.</summary>
    public static bool LeaveHome() => s_CameFrom.Value is { } playset
        ? ProjectNavigator.Instance?.TryNavigateToContent(playset, isNavigationFromContentAuthorized: true) == true
        : ProjectNavigator.Instance?.TryNavigateToProject() == true;

    /// <param name="index">The number of the cabin whose friend is dressed. Nobody has to live there yet.</param>
    public static bool EnterDressingRoom(SceneReference dressingRoom, int index)
    {
        if (SceneNavigator.Instance?.CanNavigateToScene(dressingRoom) != true)
            return false;
        CrewProjectConfig.CreatorConfig.SelectedCharacterIndex = index;
        GoTo(dressingRoom);
        return true;
    }

    static bool LeavePlayset()
    {
        ContentInfo? playset = ProjectNavigator.Instance?.ContentInfo;
        if (ProjectNavigator.Instance?.TryNavigateToContent(Crew, isNavigationFromContentAuthorized: true) != true)
            return false;
        s_CameFrom.Value = playset;
        return true;
    }

    static bool LeaveDressingRoom()
    {
        if (Crew is not { } crew || SceneNavigator.Instance?.CanNavigateToScene(crew.MainScene) != true)
            return false;
        GoTo(crew.MainScene);
        return true;
    }

    /// <summary>Goes to a scene, through a circle that closes round the friend and opens again. Neither scene is kept: each begins with the friends as they are on the disk.</summary>
    static void GoTo(SceneReference scene)
    {
        CircleWipeTransition? closing = CircleWipeTransition.Create(), opening = CircleWipeTransition.Create();
        closing?.WillTransitionOut += (from, _) => closing.Focus = FocusOf(from);
        opening?.WillTransitionIn += (to, _) => opening.Focus = FocusOf(to);
        SceneNavigator.Instance?.NavigateToScene(scene, closing, opening, null, unloadCurrentScene: true, unloadUnusedAssets: false);
    }

    /// <summary>Where on the screen the circle closes or opens: the last and the first that is seen of a scene is the friend.</summary>
    static Vector2 FocusOf(SceneController? scene) => scene?.FindBelow<ITransitionFocus>()?.GetTransitionFocus() ?? new(0.5f);
}
