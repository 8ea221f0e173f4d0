namespace DezoApp.ContentDownloader;

/// <summary>A queue of what waits for its turn. Nothing waits twice.</summary>
public sealed class DownloadQueue<T> where T : class
{
    public List<T> Items { get; } = [];
    public bool IsEmpty => Items.Count == 0;

    public void AddFirst(T item)
    {
        if (!Items.Contains(item))
            Items.Insert(0, item);
    }

    public void AddLast(T item)
    {
        if (!Items.Contains(item))
            Items.Add(item);
    }

    public T? GetFirst() => Items.FirstOrDefault();
    public T? GetLast() => Items.LastOrDefault();
    public T? RemoveFirst() => Take(GetFirst());
    public T? RemoveLast() => Take(GetLast());

    /// <summary>Takes an item out of the queue. False when it wasn't waiting.</summary>
    public bool Remove(T item) => Items.Remove(item);

    public void Clear() => Items.Clear();
    public T[] ToArray() => [.. Items];

    T? Take(T? item)
    {
        if (item is not null)
            Items.Remove(item);
        return item;
    }
}
