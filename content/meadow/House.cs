namespace Content.Meadow;

/// <summary>The hut under an old boat.</summary>
static class House
{
    public static void AddTo(Materials materials)
    {
        Site site = new(materials, "house");
        site.Draw("hut");
    }
}
