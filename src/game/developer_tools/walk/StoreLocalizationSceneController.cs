using DezoNavigation;

namespace DezoStore;

/// <summary>Controls the scene in which pages are looked at.</summary>
public sealed class StoreLocalizationSceneController : SceneController;
