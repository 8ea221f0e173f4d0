namespace Content.Meadow;

/// <summary>A tower with a slide that ends above the jetty.</summary>
static class Slide
{
    public static void AddTo(Materials materials)
    {
        Site site = new(materials, "slide");
        site.Draw("slide", 1205, 650);
    }
}
