namespace PaperTheatre.Painting;

public sealed partial class ContentInfo : DezoApp.Content.ContentInfo;
