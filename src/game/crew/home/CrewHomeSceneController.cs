using System.Collections;
using DezoApp;
using DezoApp.Pastimes;
using DezoCore.Scenes;
using DezoNavigation;
using DezoPlayset.Rigs;

namespace DezoCrew.Home;

/// <summary>Where the friends of a child live. Each has a cabin; a tap leads into the dressing room beside it.</summary>
public sealed partial class CrewHomeSceneController : PastimeSceneController, ITransitionFocus
{
    /// <summary>
    /// In seconds: how long the scene waits for the friends (Patience), how long nobody touches it until they look out (Lonely) and until
    /// they hum (Bored), from one friend to the next (Apart), the rest after all have hummed (Silence), and how long a neighbour takes to
    /// answer (Answering).
    /// </summary>
    const float Patience = 15, Lonely = 4, Bored = 9, Apart = 0.6f, Answering = 0.5f, Silence = 30;

    /// <summary>The middle of a cabin, seen from where it stands, in scene units.</summary>
    static readonly Vector3 s_CabinMiddle = new(0, 1.7f, 0);

    Cabin[]? m_Cabins;
    Cabin? m_Entered;
    float m_Begun, m_LastTouch;

    [SceneData] public SceneReference DressingRoom { get; set; }

    /// <summary>Whether everybody is at home, or has been waited for long enough. Until then the scene stays covered.</summary>
    public override bool IsReady
    {
        get
        {
            bool isReady = Array.TrueForAll(Cabins, static cabin => cabin.IsReady);
            if (isReady || Clock.Now - m_Begun < Patience)
                return isReady;
            foreach (Cabin cabin in Cabins)
                cabin.GiveUp();
            return true;
        }
    }

    [FindBelow] partial HomeButton? HomeButton { get; }
    [FindBelow] partial Camera? Camera { get; }

    /// <summary>The cabins from left to right. They sleep until the scene is shown.</summary>
    Cabin[] Cabins => m_Cabins ??= FindAllBelow<Cabin>(includeInactive: true);

    /// <summary>Where on the screen the cabin is that the child goes into, or has come out of.</summary>
    public Vector2 GetTransitionFocus()
    {
        Cabin? cabin = m_Entered ?? Array.Find(Cabins, static cabin => cabin.Index == CrewProjectConfig.CreatorConfig.SelectedCharacterIndex);
        return cabin is not null && Camera is { } camera ? camera.SceneToViewport(cabin.Transform.Position + s_CabinMiddle).AsVector2() : new(0.5f);
    }

    public override void OnSceneDidTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        HomeButton?.Action = GoHome;
        HomeButton?.ShowAfterDelay(ProjectHomeButtonHandler.HomeButtonShowDelay);
        m_LastTouch = Clock.Now;
        StartRoutine(PassTime());
    }

    protected override void Wake()
    {
        base.Wake();
        m_Begun = Clock.Now;
        foreach (Cabin cabin in Cabins)
        {
            cabin.OnEntered += Enter;
            cabin.OnLookedOut += LetNeighbourAnswer;
        }
    }

    protected override void Start()
    {
        foreach (Cabin cabin in Cabins)
            cabin.Load();
    }

    protected override void LateUpdate()
    {
        if (Input.Fingers.Length > 0)
            m_LastTouch = Clock.Now;
        RigManager.Instance?.UpdateRigs();
    }

    void GoHome()
    {
        if (!CrewTravel.LeaveHome())
            HomeButton?.Refuse();
    }

    void Enter(Cabin cabin)
    {
        if (CrewTravel.EnterDressingRoom(DressingRoom, cabin.Index))
            m_Entered = cabin;
    }

    /// <summary>Has the nearest friend answer one who has just looked out. There may be empty cabins between them.</summary>
    void LetNeighbourAnswer(Cabin cabin)
    {
        // Left alone, all look out, and each has something to say already.
        if (Clock.Now - m_LastTouch > Lonely)
            return;
        int at = Array.IndexOf(Cabins, cabin);
        if (Cabins.Where(other => other != cabin && other.IsInhabited).MinBy(other => Math.Abs(Array.IndexOf(Cabins, other) - at)) is { } neighbour)
            StartRoutine(AnswerLater(neighbour));
    }

    static IEnumerator AnswerLater(Cabin cabin)
    {
        yield return Wait.Seconds(Answering);
        cabin.Answer();
    }

    /// <summary>Has friends who are left alone look out by themselves, one after the other. Later one begins to hum, and then all do.</summary>
    IEnumerator PassTime()
    {
        while (true)
        {
            yield return Wait.Until(() => Clock.Now - m_LastTouch > Lonely);
            foreach (Cabin cabin in Cabins)
            {
                if (cabin.IsOpen || Clock.Now - m_LastTouch < Lonely)
                    continue;
                cabin.LookOut();
                yield return Wait.Seconds(Apart);
            }
            yield return Wait.Until(() => Clock.Now - m_LastTouch is < Lonely or > Bored);
            if (Clock.Now - m_LastTouch < Lonely)
                continue;
            Cabin[] singers = [.. Cabins.Where(static cabin => cabin.IsInhabited).OrderBy(static _ => Chance.Value)];
            foreach (Cabin singer in singers)
            {
                singer.Hum();
                yield return Wait.Seconds(singer == singers[0] ? Apart * 4 : Apart / 4);
            }
            yield return Wait.Seconds(Silence);
        }
    }
}
