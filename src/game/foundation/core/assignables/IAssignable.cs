namespace DezoCore.Assignables;

/// <summary>A component that can make use of such a value, whoever makes it.</summary>
public interface IAssignable<in T>
{
    void Assign(T value);
}
