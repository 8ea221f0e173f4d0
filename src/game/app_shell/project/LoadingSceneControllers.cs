using DezoNavigation;

namespace DezoApp.Project;

/// <summary>Speaks for the scene that is seen on the way into a content.</summary>
public sealed class NavigateToContentSceneController : SceneController;

/// <summary>Speaks for the scene that is seen on the way back to the project.</summary>
public sealed class NavigateToProjectSceneController : SceneController;
