namespace Content.Sky;

/// <summary>All of a season that only stands there.</summary>
static class Scenery
{
    public static void AddTo(Land land)
    {
        foreach (string part in land.Parts.Where(part => !land.IsTaken(part)).ToArray())
            land.Whole(part);
    }
}
