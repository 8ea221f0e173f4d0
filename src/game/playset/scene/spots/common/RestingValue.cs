namespace DezoPlayset.Spots.Common;

/// <summary>
/// The value about which a motion goes: what its body has when the motion begins. What the motion itself has left there, when it was
/// switched off halfway, isn't taken for it.
/// </summary>
struct RestingValue<T> where T : struct, IEquatable<T>
{
    T? m_Left;

    public T Value { get; set; }

    /// <summary>The motion begins, and the body has this.</summary>
    public void Find(T present)
    {
        if (m_Left is not { } left || !present.Equals(left))
            Value = present;
    }

    /// <summary>The motion has brought the body to this.</summary>
    public void Leave(T present) => m_Left = present;
}
