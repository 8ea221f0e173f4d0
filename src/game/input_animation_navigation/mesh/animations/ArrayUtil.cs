using System.Diagnostics.CodeAnalysis;

namespace DezoMesh.Internal;

public static class ArrayUtil
{
    /// <summary>Each item once, where it first stood. An array that needs no change is returned itself.</summary>
    [return: NotNullIfNotNull(nameof(array))]
    public static T[]? Unique<T>(T[]? array) => Reduce(array, static _ => true);

    /// <summary>Each item once, where it first stood, without the empty ones. An array that needs no change is returned itself.</summary>
    [return: NotNullIfNotNull(nameof(array))]
    public static T[]? UniqueAndNotNull<T>(T[]? array) => Reduce(array, static item => item is not (null or EngineObject { IsGone: true }));

    /// <summary>Whether both hold equal items in the same order; engine objects are equal only to themselves.</summary>
    public static bool Equal<T>(T[]? a, T[]? b) => a == b || a is not null && b is not null && a.AsSpan().SequenceEqual(b);

    [return: NotNullIfNotNull(nameof(array))]
    static T[]? Reduce<T>(T[]? array, Func<T, bool> keeps)
    {
        if (array is null)
            return null;
        T[] unique = [.. array.Where(keeps).Distinct()];
        return unique.Length < array.Length ? unique : array;
    }
}
