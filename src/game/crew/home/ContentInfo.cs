namespace PaperTheatre.Friends;

public sealed partial class ContentInfo : DezoApp.Content.ContentInfo;
