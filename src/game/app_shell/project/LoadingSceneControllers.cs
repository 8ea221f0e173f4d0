using DezoNavigation;

namespace DezoApp.Project;

/// <summary>Controls the scene that is seen on the way into a content.</summary>
public sealed class NavigateToContentSceneController : SceneController;

/// <summary>Controls the scene that is seen on the way back to the project.</summary>
public sealed class NavigateToProjectSceneController : SceneController;
