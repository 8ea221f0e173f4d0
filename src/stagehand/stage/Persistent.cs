namespace Stagehand;

/// <summary>
/// A service of which there is one: it is made on first use, on an object named after it, and outlives every scene. None is
/// made once the game quits.
/// <code>public static MeshLoader? Instance => Persistent&lt;MeshLoader&gt;.Instance;</code>
/// </summary>
public static class Persistent<T> where T : Component, new()
{
    static readonly PerSession<T?> s_Instance = new();

    public static T? Instance
    {
        get
        {
            if (!s_Instance.Value.Exists() && !Session.Current.IsQuitting)
            {
                // Known before it wakes, so that it can call others that ask for it.
                SceneObject home = SceneObject.OffStage(typeof(T).Name);
                s_Instance.Value = home.Add<T>();
                Scene.Kept.Add(home);
            }
            return s_Instance.Value.OrNull();
        }
    }
}
