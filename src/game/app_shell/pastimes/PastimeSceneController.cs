using DezoNavigation;

namespace DezoApp.Pastimes;

/// <summary>Speaks for a small content that needs nobody to step it.</summary>
public sealed class PastimeSceneController : SceneController;
