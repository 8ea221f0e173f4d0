namespace DezoStore;

/// <summary>Carries the layer's routines, so that they outlive every scene and every view.</summary>
public sealed class CoroutineRunner : PersistentRunner<CoroutineRunner>;
