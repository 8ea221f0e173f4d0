using DezoUtils;

namespace DezoPlayset.Effects.Rain;

/// <summary>The pool in which drops wait, switched off with it.</summary>
public sealed class RaindropPool : AbstractComponentPool<Raindrop>
{
    protected override void Start() => SceneObject.IsActive = false;
}
