namespace Content.Meadow;

/// <summary>A cart full of hay.</summary>
static class Cart
{
    public static void AddTo(Materials materials)
    {
        Site site = new(materials, "cart");
        site.Draw("cart");
        site.AddFloor("hay", (3182, 586), (3360, 586));
    }
}
