namespace Content.Meadow;

/// <summary>It eats.</summary>
static class TrashCan
{
    public static void AddTo(Materials materials)
    {
        Site site = new(materials, "trash can");
        site.Draw("trash", 3720, 752);
    }
}
