// Attributes that tell authors and their tools what a text in the content stands for. The game never asks for them.

namespace DezoCrew.Identifiers
{
    /// <summary>Marks the identifier of an asset. Authoring tools may take the asset's GUID for it; to the game it is any text.</summary>
    [AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
    public sealed class AssetGuidAttribute : Attribute;
}

namespace DezoCrew.Utils.Resource
{
    /// <summary>Marks a text that is the GUID of something that is loaded by it.</summary>
    [AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
    public sealed class ResourceReferenceGuidAttribute(Type type, bool useCustomDrawer = true) : Attribute
    {
        public Type Type { get; } = type;
        public bool UseCustomDrawer { get; } = useCustomDrawer;
    }
}

namespace DezoCrew.Utils
{
    /// <summary>Marks a text that is a date between two years, which may be given in any order.</summary>
    [AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
    public sealed class DateTimeAttribute(int minYear, int maxYear, bool showTime) : Attribute
    {
        public int MinYear { get; } = Math.Min(minYear, maxYear);
        public int MaxYear { get; } = Math.Max(minYear, maxYear);
        public bool IsTimeVisible { get; } = showTime;
    }
}
