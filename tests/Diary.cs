namespace Tests;

/// <summary>What the witnesses of a test write down, in order.</summary>
sealed class Diary : List<string>
{
    /// <summary>All of it since it was last asked for.</summary>
    public string Take(string separator = " ")
    {
        string taken = string.Join(separator, this);
        Clear();
        return taken;
    }
}
