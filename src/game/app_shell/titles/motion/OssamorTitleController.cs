/// <summary>The animation of Ossamor's title.</summary>
public sealed partial class OssamorTitleController : DezoApp.Titles.AbstractTitleAnimation;
