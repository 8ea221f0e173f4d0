namespace DezoUtils;

/// <summary>Shows a number to authors as a row of switches, one for each bit.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class BitMaskAttribute(int bitDepth) : Attribute
{
    public enum Depth { StencilBuffer = 8, Eight = 8, Sixteen = 16, ThirtyTwo = 32 }

    public BitMaskAttribute(Depth depth) : this((int)depth) { }

    public int BitDepth { get; } = Math.Clamp(bitDepth, 1, 32);
}
