namespace Stagehand;

/// <summary>The engine was used in a way that can't work. The text says who, what and what to do instead.</summary>
public sealed class EngineException(string message, Exception? inner = null) : InvalidOperationException(message, inner);
