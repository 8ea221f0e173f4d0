using System.Runtime.CompilerServices;

namespace Stagehand;

/// <summary>Counts faults that come again within a second, so that sixty of them don't bury what else the log has to say.</summary>
sealed class RepeatedFaults
{
    const int QuietFrames = 60;
    readonly Lock m_Lock = new();
    readonly Dictionary<(string Text, string? Trace, int Context), Fault> m_Faults = [];

    sealed class Fault(LogMessage message)
    {
        public readonly LogMessage Message = message;
        public int More;
        public int LastFrame;
    }

    /// <summary>
    /// Takes in a fault, and tells whether it is a new one. It is the same only if it comes from the same place and the same object.
    /// </summary>
    public bool IsNew(in LogMessage message)
    {
        (string, string?, int) key = (message.Text, message.Trace, RuntimeHelpers.GetHashCode(message.Context));
        lock (m_Lock)
        {
            bool isNew = !m_Faults.TryGetValue(key, out Fault? fault);
            if (isNew)
                m_Faults[key] = fault = new(message);
            else
                fault!.More++;
            fault.LastFrame = Clock.Frame;
            return isNew;
        }
    }

    /// <summary>Forgets the faults that are over, up to the next that came more than once, and returns the message that says how often.</summary>
    public LogMessage? TakeEnded(bool all)
    {
        // Without the lock: in nearly every frame of nearly every game there is nothing.
        if (m_Faults.Count == 0)
            return null;
        lock (m_Lock)
        {
            foreach ((var key, Fault fault) in m_Faults)
            {
                if (!all && Clock.Frame - fault.LastFrame < QuietFrames)
                    continue;
                m_Faults.Remove(key);
                if (fault.More > 0)
                    return fault.Message with { Text = $"{fault.Message.Text} (and {fault.More} more like it)" };
            }
            return null;
        }
    }
}
