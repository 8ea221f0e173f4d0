namespace DezoPlayset.Trashing;

public static class TrashableUtil
{
    public static bool IsTrashable(object? item) => item.OrNull() is ITrashable { IsTrashable: true };
}
