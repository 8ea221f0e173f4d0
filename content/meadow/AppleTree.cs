namespace Content.Meadow;

/// <summary>The tree with the apples.</summary>
static class AppleTree
{
    public static void AddTo(Materials materials)
    {
        Site site = new(materials, "apple tree");
        site.Draw("fruit-tree");
    }
}
