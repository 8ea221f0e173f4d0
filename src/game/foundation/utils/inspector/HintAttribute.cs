/*
 * Carries a hint's text and padding, fixed at construction; the padding defaults to 0, and its
 * total leaves out the text's own height.
 */
namespace DezoUtils.Hints;

/// <summary>A line of advice above a field.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class HintAttribute(string hintText, int topPadding = 0, int bottomPadding = 0) : Attribute
{
    public string HintText { get; } = hintText;
    public int TopPadding { get; } = topPadding;
    public int BottomPadding { get; } = bottomPadding;
    public float TotalPadding => TopPadding + BottomPadding;
}
