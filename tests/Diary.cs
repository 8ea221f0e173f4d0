using System.Collections;

namespace Tests;

/// <summary>What the witnesses of a test write down, in order.</summary>
sealed class Diary : List<string>
{
    /// <summary>All that was noted since this was last asked for.</summary>
    public string Take(string separator = " ")
    {
        string taken = string.Join(separator, this);
        Clear();
        return taken;
    }

    /// <summary>Work that takes some frames, and notes each of its steps. Something else can happen within the first.</summary>
    public IEnumerator Follow(string name, int frames, Action? first = null)
    {
        for (int i = 0; i <= frames; i++)
        {
            Add(name + i);
            if (i == 0)
                first?.Invoke();
            if (i < frames)
                yield return null;
        }
    }
}
