namespace Drumbel;

public sealed partial class ContentInfo : DezoApp.Content.ContentInfo;

public sealed class SkinnyAppSceneController : DezoApp.Titles.AbstractMainSceneController;
