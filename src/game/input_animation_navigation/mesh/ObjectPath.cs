namespace DezoMesh.Internal;

static class ObjectPath
{
    /// <summary>The names from just below one object down to another; empty for the object itself.</summary>
    public static string Between(SceneObject above, SceneObject below, char separator)
    {
        Stack<string> names = [];
        for (SceneObject? at = below; at is not null && at != above; at = at.Parent)
            names.Push(at.Name);
        return string.Join(separator, names);
    }
}
