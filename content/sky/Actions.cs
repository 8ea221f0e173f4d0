namespace Content.Sky;

/// <summary>What plays with the flyer, place by place. Each has a file of its own in places/.</summary>
static class Actions
{
    public static void AddTo(Land land)
    {
    }
}
