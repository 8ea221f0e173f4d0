namespace DezoUtils;

/// <summary>
/// A bag of the numbers from 0 to count - 1, drawn one after the other in a random order. When the bag is empty it is filled
/// and shuffled again, and never starts with the number that came last.
/// </summary>
public class RandomArrayIndex
{
    /// <summary>Where numbers go that join a bag from which some have been drawn.</summary>
    public enum ResizeExtrasMode
    {
        /// <summary>New numbers join those already drawn: they come after the next shuffle.</summary>
        Used = 1,
        /// <summary>New numbers join those still to come.</summary>
        Unused = 2,
        /// <summary>Each new number joins either side by chance, in proportion to how much of the bag has been drawn.</summary>
        Random = 3,
    }

    /// <summary>The bag as it is stored.</summary>
    public record struct Json
    {
        public int current;
        public int[]? indices;
    }

    public RandomArrayIndex(int count)
    {
        Indices = [.. Enumerable.Range(0, count)];
        Shuffle();
    }

    public event Action<RandomArrayIndex>? DidShuffle;

    /// <summary>The number that is served now.</summary>
    public int Current => Indices[CurrentIndex];

    /// <summary>All numbers in the order in which they are served.</summary>
    protected List<int> Indices { get; set; }

    protected int CurrentIndex { get; set; }

    protected int Count => Indices.Count;

    public static implicit operator int(RandomArrayIndex index) => index.Current;

    /// <summary>Reads a stored bag. What is missing or doubled in it is mended, so it can always be drawn from.</summary>
    public static RandomArrayIndex FromJson(string text) => FromJson(JsonConvert.DeserializeObject<Json>(text));

    public static RandomArrayIndex FromJson(Json json)
    {
        RandomArrayIndex bag = new(0);
        if (json.indices is null)
            return bag;
        bag.Indices = [.. json.indices];
        bag.CurrentIndex = json.current;
        bag.Validate();
        return bag;
    }

    public Json ToJson() => new() { current = CurrentIndex, indices = [.. Indices] };

    public string ToJsonString(bool prettyPrint) =>
        JsonConvert.SerializeObject(ToJson(), prettyPrint ? JsonConvert.Formatting.Indented : JsonConvert.Formatting.None);

    public void Increment()
    {
        int last = Current;
        CurrentIndex++;
        if (CurrentIndex < Count)
            return;
        CurrentIndex = 0;
        Shuffle();
        if (Count > 1 && Current == last)
            Swap(0, Count - 1);
    }

    /// <summary>Gives the number that is served now, and moves on.</summary>
    public int Advance()
    {
        int current = Current;
        Increment();
        return current;
    }

    /// <summary>Moves on, and gives the number that is served then.</summary>
    public int Next()
    {
        Increment();
        return Current;
    }

    /// <summary>Takes out the numbers that are too large, or puts in those that are missing, without disturbing the rest.</summary>
    public void Resize(int newCount, ResizeExtrasMode extrasHandling)
    {
        newCount = Math.Max(0, newCount);
        if (newCount < Count)
            Shrink(newCount);
        else if (newCount > Count)
            Grow(newCount, extrasHandling);
    }

    void Shrink(int newCount)
    {
        int drawn = Indices.Take(CurrentIndex).Count(value => value < newCount);
        Indices.RemoveAll(value => value >= newCount);
        CurrentIndex = drawn < Count ? drawn : 0;
    }

    void Grow(int newCount, ResizeExtrasMode extrasHandling)
    {
        if (Count == 0)
        {
            // Nothing has been drawn and nothing is to come, so the bag starts as a new one.
            Indices.AddRange(Enumerable.Range(0, newCount));
            CurrentIndex = 0;
            Shuffle();
            return;
        }
        float drawnShare = (2 * CurrentIndex + 1) / (2f * Count);
        for (int value = Count; value < newCount; value++)
        {
            bool isDrawn = extrasHandling == ResizeExtrasMode.Used || extrasHandling == ResizeExtrasMode.Random && Chance.Value <= drawnShare;
            Indices.Insert(isDrawn ? 0 : Chance.Range(CurrentIndex + 1, Count), value);
            if (isDrawn)
                CurrentIndex++;
        }
    }

    void Shuffle()
    {
        for (int i = 0; i < Count; i++)
            Swap(i, Chance.Range(0, Count));
        DidShuffle?.Invoke(this);
    }

    void Swap(int i, int j) => (Indices[i], Indices[j]) = (Indices[j], Indices[i]);

    void Validate()
    {
        HashSet<int> seen = [];
        List<int> wrong = [];
        for (int i = 0; i < Count; i++)
        {
            if (Indices[i] < 0 || Indices[i] >= Count || !seen.Add(Indices[i]))
                wrong.Add(i);
        }
        int next = 0;
        foreach (int i in wrong)
        {
            while (!seen.Add(next))
                next++;
            Indices[i] = next;
        }
        CurrentIndex = Math.Clamp(CurrentIndex, 0, Math.Max(0, Count - 1));
    }
}
