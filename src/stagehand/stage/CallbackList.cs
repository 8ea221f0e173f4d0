namespace Stagehand;

/// <summary>
/// The components that want one of the frame's callbacks, in order. Members come and go while the list runs: who leaves
/// is not called any more, who joins is called from the next run on. A run can begin inside another one.
/// </summary>
sealed class CallbackList(Callbacks callback, Action<Component> call)
{
    readonly List<Group> m_Groups = [];

    public void Add(Component component, ComponentType type)
    {
        if (!type.Has(callback))
            return;
        int at = 0;
        while (at < m_Groups.Count && m_Groups[at].Order < type.Order)
            at++;
        if (at == m_Groups.Count || m_Groups[at].Order != type.Order)
            m_Groups.Insert(at, new Group(type.Order, callback));
        m_Groups[at].Add(component);
    }

    public void Remove(Component component, ComponentType type)
    {
        if (!type.Has(callback))
            return;
        foreach (Group group in m_Groups)
        {
            if (group.Order == type.Order)
                group.Remove(component);
        }
    }

    public void Run()
    {
        for (int i = 0; i < m_Groups.Count; i++)
            m_Groups[i].Run(call);
    }

    /// <summary>Components of one order. Each remembers its own place in the list, so that leaving needs no search.</summary>
    sealed class Group(int order, Callbacks callback)
    {
        public readonly int Order = order;
        Component?[] m_Items = new Component?[16];
        int m_Count;
        int m_Holes;
        bool m_IsRunning;

        public void Add(Component component)
        {
            ref int place = ref component.PlaceIn(callback);
            if (place != 0)
                return;
            if (m_Count == m_Items.Length)
                Array.Resize(ref m_Items, m_Count * 2);
            m_Items[m_Count++] = component;
            place = m_Count;
        }

        public void Remove(Component component)
        {
            ref int place = ref component.PlaceIn(callback);
            if (place == 0)
                return;
            m_Items[place - 1] = null;
            m_Holes++;
            place = 0;
        }

        public void Run(Action<Component> call)
        {
            if (m_Holes * 4 > m_Count && !m_IsRunning)
                CloseHoles();
            bool isInside = m_IsRunning;
            m_IsRunning = true;
            int count = m_Count;
            for (int i = 0; i < count; i++)
            {
                // One guard serves the whole walk; after a failure it goes on with the next.
                try
                {
                    for (; i < count; i++)
                    {
                        if (m_Items[i] is { } component)
                            call(component);
                    }
                }
                catch (Exception exception)
                {
                    Log.Exception(exception, m_Items[i]);
                }
            }
            m_IsRunning = isInside;
        }

        void CloseHoles()
        {
            int to = 0;
            for (int i = 0; i < m_Count; i++)
            {
                if (m_Items[i] is not { } component)
                    continue;
                m_Items[to++] = component;
                component.PlaceIn(callback) = to;
            }
            Array.Clear(m_Items, to, m_Count - to);
            m_Count = to;
            m_Holes = 0;
        }
    }
}
