namespace Content.Meadow;

/// <summary>Water between reeds, and a jetty.</summary>
static class Pond
{
    public static void AddTo(Materials materials)
    {
        Site site = new(materials, "pond");
        site.Draw("pond");
        site.AddFloor("jetty", (1395, 655), (1590, 655));
    }
}
