namespace DezoUtils;

/// <summary>The range that an author can choose a pair of values from.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class MinMaxAttribute : Attribute
{
    public MinMaxAttribute(float min, float max) => Range = new(MathF.Min(min, max), MathF.Max(min, max));

    public MinMaxAttribute(int min, int max) : this((float)min, max) => IsInteger = true;

    /// <summary>The smaller limit, then the larger.</summary>
    public Vector2 Range { get; }

    public bool IsInteger { get; }
}
