using DezoUtils;

namespace DezoPlayset.Effects.Rain;

/// <summary>The pool in which drops wait. Its object is switched off, so nothing in them runs.</summary>
public sealed class RaindropPool : AbstractComponentPool<Raindrop>
{
    protected override void Start() => SceneObject.IsActive = false;
}
