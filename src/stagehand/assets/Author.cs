namespace Stagehand;

/// <summary>
/// Makes objects, components and data for the code that builds content. They stay off stage and start with the author's defaults,
/// which a component that the game adds doesn't get.
/// <code>
/// SceneObject lion = Author.Object("Lion");
/// Author.Add&lt;MeshFilter&gt;(lion).SharedMesh = Author.Asset&lt;Mesh&gt;("art/lion/body");
/// </code>
/// </summary>
public static class Author
{
    public static SceneObject Object(string name, SceneObject? parent = null)
    {
        SceneObject made = SceneObject.OffStage(name);
        if (parent is not null)
            made.Transform.SetParent(parent.Transform, keepScenePosition: false);
        return made;
    }

    public static T Add<T>(SceneObject to) where T : Component, new()
    {
        T made = new();
        to.Add(made);
        made.CallReset();
        return made;
    }

    public static T Data<T>(string name = "") where T : DataAsset, new()
    {
        T made = new() { Name = name };
        made.CallReset();
        return made;
    }

    /// <summary>An asset that the content needs. Without it the content can't be built, so whatever is wrong is thrown.</summary>
    public static T Asset<T>(string guidOrPath) where T : class
    {
        StoredAsset stored = Assets.Find(guidOrPath) ?? throw new BadDataException($"there is no asset '{guidOrPath}'");
        return Assets.As(new AssetBuild(allMustBeGood: true).Load(stored), typeof(T)) as T ?? throw new BadDataException($"'{stored.Path}' is no {typeof(T).Name}, and has none");
    }
}
