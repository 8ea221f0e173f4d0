namespace DezoApp;

/// <summary>Runs routines, and does things a little later, for callers that may be gone by then.</summary>
public sealed class CoroutineRunner : PersistentRunner<CoroutineRunner>;
