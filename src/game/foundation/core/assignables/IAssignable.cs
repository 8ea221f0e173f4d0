namespace DezoCore.Assignables;

/// <summary>A component that can make use of a value of that type, whoever makes it.</summary>
public interface IAssignable<in T>
{
    void Assign(T value);
}
