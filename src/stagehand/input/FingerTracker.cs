using System.Runtime.InteropServices;

namespace Stagehand;

/// <summary>
/// Turns what was posted about fingers into their state in each frame. A finger that came and went between two frames is still
/// seen: it begins in one frame, exactly where it landed, and the rest waits for the next.
/// </summary>
sealed class FingerTracker
{
    readonly List<FingerInput> m_Posted = [];
    readonly List<FingerInput> m_Waiting = [];
    readonly List<Finger> m_Fingers = [];
    readonly List<long> m_Sources = [];
    int m_LastNumber;

    public ReadOnlySpan<Finger> Fingers => CollectionsMarshal.AsSpan(m_Fingers);

    public void Post(in FingerInput input) => m_Posted.Add(input);

    public void Take(int number)
    {
        foreach (ref Finger finger in CollectionsMarshal.AsSpan(m_Fingers))
        {
            if (finger.Number == number)
                finger = finger with { IsTaken = true };
        }
    }

    /// <summary>Cancels every finger that is on the screen, as when the game goes to the background.</summary>
    public void CancelAll()
    {
        m_Posted.Clear();
        for (int i = 0; i < m_Fingers.Count; i++)
        {
            if (!HasLeft(m_Fingers[i]))
                m_Posted.Add(new(m_Sources[i], FingerPhase.Cancelled, m_Fingers[i].Position));
        }
    }

    public void BeginFrame()
    {
        for (int i = m_Fingers.Count - 1; i >= 0; i--)
        {
            if (HasLeft(m_Fingers[i]))
            {
                m_Fingers.RemoveAt(i);
                m_Sources.RemoveAt(i);
            }
            else
            {
                m_Fingers[i] = m_Fingers[i] with { Phase = FingerPhase.Stationary };
            }
        }
        foreach (FingerInput input in m_Posted)
        {
            if (!Apply(input))
                m_Waiting.Add(input);
        }
        m_Posted.Clear();
        m_Posted.AddRange(m_Waiting);
        m_Waiting.Clear();
    }

    static bool HasLeft(in Finger finger) => finger.Phase is FingerPhase.Ended or FingerPhase.Cancelled;

    /// <summary>Changes the fingers as the input says; false when it has to wait for the next frame.</summary>
    bool Apply(in FingerInput input)
    {
        // The latest finger of a source is the one meant; an earlier one has ended in this very frame.
        int index = m_Sources.LastIndexOf(input.Source);
        FingerPhase? phase = index < 0 ? null : m_Fingers[index].Phase;
        if (phase == FingerPhase.Began)
            return false;
        bool isDown = phase is FingerPhase.Moved or FingerPhase.Stationary;

        if (input.Phase == FingerPhase.Began)
        {
            // A screen that lost the end of a finger must not leave it there for ever.
            if (isDown)
                m_Fingers[index] = m_Fingers[index] with { Phase = FingerPhase.Cancelled };
            m_Fingers.Add(new(++m_LastNumber, FingerPhase.Began, input.Position));
            m_Sources.Add(input.Source);
        }
        else if (isDown && input.Phase != FingerPhase.Stationary)
        {
            m_Fingers[index] = m_Fingers[index] with { Phase = input.Phase, Position = input.Position };
        }
        return true;
    }
}
