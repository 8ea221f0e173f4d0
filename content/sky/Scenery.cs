namespace Content.Sky;

/// <summary>Puts up the parts of a season's drawing that nobody has asked for: they only stand there.</summary>
static class Scenery
{
    public static void AddTo(Land land)
    {
        foreach (string part in land.Parts.Where(part => !land.IsTaken(part)).ToArray())
            land.Whole(part);
    }
}
