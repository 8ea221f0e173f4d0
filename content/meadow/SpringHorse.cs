namespace Content.Meadow;

/// <summary>It rocks on its spring.</summary>
static class SpringHorse
{
    public static void AddTo(Materials materials)
    {
        Site site = new(materials, "spring horse");
        site.Draw("spring-horse", 2660, 668);
    }
}
