namespace DezoApp;

/// <summary>Does things a little later, for callers that may be gone by then.</summary>
public sealed class CoroutineRunner : PersistentRunner<CoroutineRunner>;
