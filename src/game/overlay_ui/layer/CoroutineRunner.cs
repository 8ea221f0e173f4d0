namespace DezoStore;

/// <summary>Carries the routines of the layer over the scenes, so that they outlive every scene and every view.</summary>
public sealed class CoroutineRunner : PersistentRunner<CoroutineRunner>;
