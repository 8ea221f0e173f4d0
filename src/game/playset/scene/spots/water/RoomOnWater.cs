namespace DezoPlayset.Spots.Water;

/// <summary>Knows what floats beside what on a stretch of water, and finds room for whatever hides others. All lengths are those of its scene.</summary>
sealed class RoomOnWater
{
    /// <summary>The part of their width by which things have to be apart: at their edges nothing is lost.</summary>
    const float Share = 0.75f;

    /// <summary>So little can be hidden that nobody moves for it. It is a square, like all that <see cref="HiddenAt"/> returns.</summary>
    const float Allowed = 0.01f;

    /// <summary>So much is hidden where hardly anything is seen of one of two.</summary>
    const float Most = 0.2f;

    /// <summary>How far something goes so as to hide less, for each unit.</summary>
    const float Worth = 10;

    /// <summary>From one place that is looked at to the next.</summary>
    const float Step = 0.1f;

    readonly List<(float X, float HalfWidth)> m_Things = [];

    public void Clear() => m_Things.Clear();

    /// <param name="halfWidth">0 if nothing is there.</param>
    public void Add(float x, float halfWidth) => m_Things.Add((x, halfWidth));

    /// <summary>Moves one of the things to where it hides less, if there is such a place.</summary>
    /// <param name="index">In the order in which they were added.</param>
    /// <returns>Where it is then.</returns>
    public float MakeRoom(int index, float left, float right)
    {
        (float x, float halfWidth) = m_Things[index];
        float hidden = HiddenAt(x, index);
        if (hidden < Allowed)
            return x;
        float best = x, least = hidden * Worth;
        for (float place = left; place <= right; place += Step)
        {
            if (HiddenAt(place, index) * Worth + Math.Abs(place - x) is var cost && cost < least)
                (best, least) = (place, cost);
        }
        // In a crowd they would go on changing places.
        if (HiddenAt(best, index) > 0.8f * hidden)
            return x;
        m_Things[index] = (best, halfWidth);
        return best;
    }

    /// <summary>Whether there is a place for one of the things where something is seen of all of them.</summary>
    /// <param name="index">In the order in which they were added.</param>
    public bool HasRoom(int index, float left, float right)
    {
        for (float place = left; place <= right; place += Step)
        {
            if (HiddenAt(place, index) < Most)
                return true;
        }
        return false;
    }

    /// <summary>How much is hidden by a thing, or of it, if it lies there. A little of several is better than all of one.</summary>
    float HiddenAt(float x, int index)
    {
        float hidden = 0;
        for (int i = 0; i < m_Things.Count; i++)
        {
            float missing = Share * (m_Things[index].HalfWidth + m_Things[i].HalfWidth) - Math.Abs(x - m_Things[i].X);
            if (i != index && m_Things[i].HalfWidth > 0 && missing > 0)
                hidden += missing * missing;
        }
        return hidden;
    }
}
