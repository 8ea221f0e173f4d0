namespace DezoUI;

/// <summary>Lists for a moment's work. They are empty when they are handed out.</summary>
public static class ListPool<T>
{
    static readonly PerSession<ObjectPool<List<T>>> s_Pool = new(static () => new(null, static list => list.Clear()));

    public static List<T> Get() => s_Pool.Value.Get();
    public static void Put(List<T> list) => s_Pool.Value.Put(list);
}
