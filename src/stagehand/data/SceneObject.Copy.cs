namespace Stagehand;

partial class SceneObject
{
    /// <summary>
    /// Copies this object and all below it as they are now, whether they are a template or live on a stage: names, tags,
    /// layers, flags, places and marked fields. References inside the tree point at the copy, others stay; caches, events
    /// and routines are left behind. The copy stands below the parent or at the root of the active scene, with the same
    /// local place, and has woken when the call returns. What components have made for themselves stays behind, if they
    /// say so: see <see cref="IsLeftOutOfCopies"/>.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null) => CopyOffStage().PutOnStage(parent);

    /// <summary>A copy that sleeps until it is given a parent or a scene, so that it can be changed first.</summary>
    public SceneObject CopyOffStage() => IsGone
        ? throw new EngineException($"'{Name}' is gone; copy it while it exists, or keep a template of it.")
        : new Copier().CopyTree(this);

    internal SceneObject PutOnStage(SceneObject? parent)
    {
        if (parent is null)
            Scene.Active.Add(this);
        else
            Transform.SetParent(parent.Transform, keepScenePosition: false);
        return this;
    }

    /// <summary>A new object with the same name, tag, layer and flag, without components or children.</summary>
    internal SceneObject MakeAlike() => new() { Name = Name, Tag = Tag, Layer = Layer, m_IsActive = m_IsActive };
}

public static class CopyExtensions
{
    /// <summary>Copies the component's whole object and answers with the copy's counterpart: <c>m_AppleTemplate.Copy(basket)</c>.</summary>
    public static T Copy<T>(this T component, SceneObject? parent = null) where T : Component
    {
        T copy = component.CopyOffStage();
        copy.SceneObject.PutOnStage(parent);
        return copy;
    }

    /// <summary>
    /// Copies the component's whole object and answers with the copy's counterpart, which sleeps until it is given a parent or a scene.
    /// </summary>
    public static T CopyOffStage<T>(this T component) where T : Component
    {
        if (component.IsMarkedForRemoval)
            throw new EngineException($"The {component.GetType().Name} of '{component.Name}' is gone or about to be; copy it while it exists.");
        Copier copier = new();
        copier.CopyTree(component.SceneObject);
        return copier.Redirect(component)!;
    }

    /// <summary>Another asset with the same values; it belongs to whoever asked for it.</summary>
    public static T CopyAsset<T>(this T asset) where T : DataAsset => (T)new Copier().CopyAsset(asset);
}
