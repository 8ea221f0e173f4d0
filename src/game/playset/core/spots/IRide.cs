namespace DezoPlayset.Spots;

/// <summary>Something that carries others about, such as a car.</summary>
public interface IRide
{
    /// <summary>When it last went anywhere, in game time.</summary>
    float WentAt { get; }
}
