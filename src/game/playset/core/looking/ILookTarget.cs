using DezoPlayset.Proximity;

namespace DezoPlayset.Looking;

/// <summary>Something to look at: the point that draws the eyes of characters.</summary>
public interface ILookTarget : IProximityPoint
{
    bool IsActive { get; }
}
