namespace DezoCrew.Creator.Views.Controls;

public enum SignalType
{
    /// <summary>Nobody moves the signal.</summary>
    Unknown = 0,
    /// <summary>A wheel that comes to rest by itself moves the signal.</summary>
    Self = 1,
    /// <summary>A finger moves the signal.</summary>
    User = 2,
}

/// <summary>
/// How far wheels have been turned, in notches. Several can share one: whoever holds its lock turns it, and the others follow.
/// </summary>
public sealed class Signal : Component
{
    public event Action<Signal>? OnLock;
    public event Action<Signal>? OnUnlock;

    /// <summary>The whole notches that the wheels have been turned; <see cref="Value"/> is what is left of the way from there.</summary>
    public int Index { get; set; }
    public float Value { get; set; }

    /// <summary>Who turns the signal, if anybody does.</summary>
    public object? Context { get; private set; }
    public SignalType Type { get; private set; }

    /// <summary>Takes the signal to turn it. Returns false while somebody holds it already.</summary>
    public bool Lock(object context, SignalType type)
    {
        if (Context is not null)
            return false;
        (Context, Type) = (context, type);
        OnLock?.Invoke(this);
        return true;
    }

    public bool Unlock()
    {
        if (Context is null)
            return false;
        (Context, Type) = (null, SignalType.Unknown);
        OnUnlock?.Invoke(this);
        return true;
    }
}
