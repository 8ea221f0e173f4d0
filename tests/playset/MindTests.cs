using DezoPlayset.Rigs.Behaviours;

namespace Tests.Playset;

/// <summary>What characters do when something happens to them.</summary>
public sealed class MindTests : TestSession
{
    const string Idle = "idle", Look = "look", Eat = "eat", Face = "face", Sleep = "sleep", None = "none";

    readonly SceneObject m_Mind;
    readonly RigBehaviourDriver m_Driver;
    readonly RigBehaviourSwitcher m_Switcher;

    public MindTests()
    {
        // Not before there is a session.
        m_Mind = new("mind");
        m_Driver = m_Mind.Add<RigBehaviourDriver>();
        m_Switcher = m_Mind.Add<RigBehaviourSwitcher>();
        new SceneObject("looks", m_Mind).Add<CompoundLookBehaviour>();
    }

    /// <summary>Writes down what it is told.</summary>
    sealed class Deed : Component, IRigBehaviour
    {
        public List<string> Told { get; set; } = [];

        public void Activate() => Told.Add($"{Name} begins");
        public void Deactivate() => Told.Add($"{Name} ends");
        public void UpdateBehaviour() => Told.Add(Name);
    }

    Deed Add(string name) => new SceneObject(name, m_Mind).Add<Deed>();

    [Theory]
    [InlineData(Look, Look, Look, Look, Look, Look)]
    [InlineData("defocus", Idle, Idle, Idle, Idle, Idle)]
    [InlineData("timeout", Idle, Idle, Idle, Idle, Idle)]
    [InlineData(Eat, Eat, Eat, Eat, Eat, Eat)]
    [InlineData(Face, Face, Look, Eat, Face, Face)]
    [InlineData(Sleep, Sleep, Sleep, Sleep, Sleep, Sleep)]
    [InlineData("wake", Idle, Look, Eat, Face, Idle)]
    [InlineData("body", Idle, Look, Eat, Face, Sleep)]
    public void What_happens_decides_what_is_done_next(string message, params string[] next)
    {
        string[] states = [Idle, Look, Eat, Face, Sleep];
        Deed[] deeds = [.. states.Select(Add)];
        (m_Switcher.IdleState, m_Switcher.LookState, m_Switcher.EatReactionState, m_Switcher.FaceReactionState, m_Switcher.SleepState) =
            (deeds[0], deeds[1], deeds[2], deeds[3], deeds[4]);
        Assert.Equal(next, states.Select((state, i) =>
        {
            m_Driver.Behaviour = deeds[i];
            RigBehaviourMessage sent = MessageOf(message);
            m_Driver.DispatchMessage(sent);
            if (sent is TriggerFaceReactionMessage reaction)
                Assert.Equal(state is Idle or Sleep, reaction.Success);
            return (m_Driver.Behaviour as Deed)!.Name;
        }));
        // What is done already isn't begun anew.
        foreach (Deed deed in deeds)
            Assert.Equal(deed.Told.Count(static told => told.EndsWith("begins")), deed.Told.Count(static told => told.EndsWith("ends")) + (m_Driver.Behaviour == deed ? 1 : 0));
    }

    static RigBehaviourMessage MessageOf(string name) => name switch
    {
        Look => new LookTargetFocusMessage(null),
        "defocus" => new LookTargetDefocusMessage(),
        "timeout" => new TimeoutMessage(),
        Eat => new TriggerEatReactionMessage(null),
        Face => new TriggerFaceReactionMessage(),
        "body" => new TriggerBodyReactionMessage(),
        _ => new TriggerSleepMessage(name == Sleep),
    };

    [Theory]
    [InlineData(Look, None)]
    [InlineData(Eat, Idle)]
    [InlineData(Face, Sleep)]
    [InlineData(Sleep, Sleep)]
    public void Who_knows_less_still_does_something_sensible(string message, string next)
    {
        m_Switcher.IdleState = Add(Idle);
        m_Driver.Behaviour = Add(Sleep);
        m_Driver.DispatchMessage(MessageOf(message));
        Assert.Equal(next, (m_Driver.Behaviour as Deed)?.Name ?? None);
    }
}
