namespace DezoPlayset.Pieces;

/// <summary>
/// Searches through a piece that end where another one begins: a bear with a rabbit on its head has two eyes, not four. As
/// always, objects that are switched off are left out.
/// </summary>
public static class OwnParts
{
    extension(Component from)
    {
        public T? FindOwn<T>() where T : class => FindFirst<T>(from.SceneObject);

        public T[] FindAllOwn<T>() where T : class
        {
            List<T> found = [];
            FindAll(from.SceneObject, found);
            return [.. found];
        }
    }

    static T? FindFirst<T>(SceneObject at) where T : class
    {
        if (!at.IsActive)
            return null;
        if (at.Find<T>() is { } own)
            return own;
        foreach (Transform child in at.Transform.Children)
        {
            if (!IsPiece(child) && FindFirst<T>(child.SceneObject) is { } found)
                return found;
        }
        return null;
    }

    static void FindAll<T>(SceneObject at, List<T> found) where T : class
    {
        if (!at.IsActive)
            return;
        found.AddRange(at.FindAll<T>());
        foreach (Transform child in at.Transform.Children)
        {
            if (!IsPiece(child))
                FindAll(child.SceneObject, found);
        }
    }

    static bool IsPiece(Transform child) => child.Find<IPiece>() is not null;
}
