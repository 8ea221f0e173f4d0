namespace Talvy;

public sealed partial class ContentInfo : DezoApp.Content.ContentInfo;

public sealed class SkinnyAppSceneController : DezoApp.Titles.AbstractMainSceneController;

public sealed partial class IntroSceneController : DezoApp.Titles.AbstractIntroSceneController;
