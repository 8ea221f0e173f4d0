using DezoUtils;

namespace DezoPlayset.Effects.Rain;

/// <summary>Drops wait in it, switched off with it.</summary>
public sealed class RaindropPool : AbstractComponentPool<Raindrop>
{
    protected override void Start() => SceneObject.IsActive = false;
}
