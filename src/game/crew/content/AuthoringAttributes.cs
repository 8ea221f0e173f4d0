// What a text that content sets stands for. They tell authors and their tools; the game never asks.

namespace DezoCrew.Identifiers
{
    /// <summary>Marks a text that is the GUID of an asset, or follows from it.</summary>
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
