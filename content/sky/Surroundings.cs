namespace Content.Sky;

/// <summary>The weather, and all that moves by itself, kind by kind. Each has a file of its own in surroundings/.</summary>
static class Surroundings
{
    public static void AddTo(Land land)
    {
    }
}
