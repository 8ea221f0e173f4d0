namespace Content.Meadow;

/// <summary>A throne.</summary>
static class Potty
{
    public static void AddTo(Materials materials)
    {
        Site site = new(materials, "potty");
        site.Draw("potty", 415, 742);
    }
}
