using DezoNavigation;

namespace DezoStore;

/// <summary>Speaks for the scene in which pages are looked at.</summary>
public sealed class StoreLocalizationSceneController : SceneController;
