namespace DezoPlayset.Spots.Common;

/// <summary>
/// The value about which a motion such as bobbing goes: the one that its body has when the motion begins. What the motion itself has left
/// there, when it was switched off halfway, doesn't count.
/// </summary>
struct RestingValue<T> where T : struct, IEquatable<T>
{
    T? m_Left;

    public T Value { get; set; }

    /// <summary>Takes the value that the body has when the motion begins, unless the motion itself has left it there.</summary>
    public void Find(T present)
    {
        if (m_Left is not { } left || !present.Equals(left))
            Value = present;
    }

    /// <summary>Notes the value to which the motion has brought the body.</summary>
    public void Leave(T present) => m_Left = present;
}
