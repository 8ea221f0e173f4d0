namespace DezoPlayset.Pieces;

/// <summary>
/// Searches through a piece that end where another one begins: a bear with a rabbit on its head has two eyes, not four. As
/// always, objects that are switched off are left out.
/// </summary>
public static class OwnParts
{
    extension(Component from)
    {
        public T? FindOwn<T>() where T : class => from.FindOwn<T, object?>(null, static (_, _) => true);

        /// <summary>
        /// Finds the first part for which the answer is yes. What it depends on is handed to the question, so that asking costs no memory.
        /// </summary>
        public T? FindOwn<T, TWith>(TWith with, Func<T, TWith, bool> isMeant) where T : class => FindFirst(from.SceneObject, with, isMeant);

        public T[] FindAllOwn<T>() where T : class
        {
            List<T> found = [];
            FindAll(from.SceneObject, found);
            return [.. found];
        }
    }

    static T? FindFirst<T, TWith>(SceneObject at, TWith with, Func<T, TWith, bool> isMeant) where T : class
    {
        if (!at.IsActive)
            return null;
        for (int i = 0; i < at.Components.Count; i++)
        {
            if (at.Components[i] is T own && isMeant(own, with))
                return own;
        }
        for (int i = 0; i < at.Transform.Children.Count; i++)
        {
            if (at.Transform.Children[i] is var child && !IsPiece(child) && FindFirst(child.SceneObject, with, isMeant) is { } found)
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
