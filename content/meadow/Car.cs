namespace Content.Meadow;

/// <summary>Two seats and a pipe that puffs.</summary>
static class Car
{
    public static void AddTo(Materials materials)
    {
        Site site = new(materials, "car");
        site.Draw("car", 190, 745);
    }
}
