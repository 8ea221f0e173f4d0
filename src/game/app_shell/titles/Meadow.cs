namespace PaperTheatre.Meadow;

public sealed partial class ContentInfo : DezoApp.Content.ContentInfo;
