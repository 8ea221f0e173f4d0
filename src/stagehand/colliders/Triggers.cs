namespace Stagehand;

/// <summary>
/// Tells triggers what comes in and goes out, once in each fixed step. While nothing moves that costs one comparison for
/// each collider.
/// </summary>
public sealed class Triggers
{
    readonly List<Collider> m_On = [];
    readonly List<Meeting> m_Meetings = [];
    readonly List<(Meeting Meeting, bool IsEnter)> m_News = [];
    bool m_HasLost;

    internal Triggers() { }

    public static Triggers Current => Session.Current.Triggers;

    /// <summary>Pairs of layers whose objects take no notice of each other.</summary>
    public LayerPairs IgnoredLayers { get; } = new();

    internal void Join(Collider collider)
    {
        m_On.Add(collider);
        collider.ForgetPlace();
    }

    internal void Leave(Collider collider)
    {
        m_On.Remove(collider);
        m_HasLost = true;
    }

    /// <summary>Forgets the meetings of two colliders that are both gone: there is nobody to be told. Not every frame has a step, and until the next one a whole scene would be held.</summary>
    internal void ForgetGone()
    {
        if (m_HasLost)
            m_Meetings.RemoveAll(static meeting => meeting.Trigger.IsGone && meeting.Visitor.IsGone);
    }

    internal void Step()
    {
        bool isChanged = m_HasLost;
        foreach (Collider collider in m_On)
            isChanged |= collider.NoticeMove();
        if (!isChanged)
            return;
        m_HasLost = false;
        EndMeetings();
        BeginMeetings();
        // Callbacks can switch and destroy whatever they like; what they change is noticed in the next step.
        foreach ((Meeting meeting, bool isEnter) in m_News)
        {
            Tell(meeting.Trigger.SceneObject, isEnter, meeting.Visitor);
            Tell(meeting.Visitor.SceneObject, isEnter, meeting.Trigger);
        }
        m_News.Clear();
    }

    void EndMeetings()
    {
        int kept = 0;
        for (int i = 0; i < m_Meetings.Count; i++)
        {
            Meeting meeting = m_Meetings[i];
            if (meeting.Trigger.IsOn && meeting.Visitor.IsOn && (!meeting.HasMoved || IsMeeting(meeting)))
                m_Meetings[kept++] = meeting;
            else
                m_News.Add((meeting, false));
        }
        m_Meetings.RemoveRange(kept, m_Meetings.Count - kept);
    }

    void BeginMeetings()
    {
        foreach (Collider visitor in m_On)
        {
            if (visitor.IsTrigger)
                continue;
            foreach (Collider trigger in m_On)
            {
                Meeting meeting = new(trigger, visitor);
                if (!meeting.HasMoved || !IsMeeting(meeting) || m_Meetings.Contains(meeting))
                    continue;
                m_Meetings.Add(meeting);
                m_News.Add((meeting, true));
            }
        }
    }

    bool IsMeeting(in Meeting meeting)
    {
        (Collider trigger, Collider visitor) = meeting;
        return trigger.IsTrigger && !visitor.IsTrigger && trigger.SceneObject != visitor.SceneObject
            && !IgnoredLayers[trigger.SceneObject.Layer, visitor.SceneObject.Layer] && trigger.Overlaps(visitor);
    }

    static void Tell(SceneObject target, bool isEnter, Collider other)
    {
        for (int i = 0; i < target.m_Components.Count; i++)
        {
            Component component = target.m_Components[i];
            if (component.IsGone || !component.Overrides(isEnter ? Callbacks.TriggerEntered : Callbacks.TriggerExited))
                continue;
            if (isEnter)
                component.CallTriggerEntered(other);
            else
                component.CallTriggerExited(other);
        }
    }

    readonly record struct Meeting(Collider Trigger, Collider Visitor)
    {
        public bool HasMoved => Trigger.HasMoved || Visitor.HasMoved;
    }
}
