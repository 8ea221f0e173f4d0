using System.Collections;
using DezoApp;
using DezoAudio;
using DezoCore.Depth;
using DezoCrew.Creator.Views.Controls;
using DezoCrew.Rigs;
using DezoCrew.Storage;
using DezoMesh;
using DezoPlayset.Looking;
using DezoTouch;
using DezoUtils;

namespace DezoCrew.Home;

/// <summary>
/// Where a friend lives, behind a curtain, or could live. Somebody who is at home looks out at the first tap; the next one leads into the
/// dressing room, like every tap on an empty place.
/// </summary>
public sealed partial class Cabin : Component, ITouchAreaObserver
{
    /// <summary>How long a finger has to stay until it holds the friend, in seconds.</summary>
    const float Held = 0.35f;

    /// <summary>The least width of a friend that turns round, as a part of its full width: even from the side there is something of it to be seen.</summary>
    const float Thinnest = 0.06f;

    SoundClip? m_Hum, m_Greeting;

    /// <summary>When the first finger came to the cabin; none while nobody touches it.</summary>
    float? m_Since;
    bool m_IsLoaded;
    bool m_IsHeld;

    /// <summary>The child wants to go in.</summary>
    public event Action<Cabin>? OnEntered;

    /// <summary>Somebody has just looked out.</summary>
    public event Action<Cabin>? OnLookedOut;

    /// <summary>The number of the friend who lives here, as its file has it.</summary>
    [SceneData] public int Index { get; set; }
    [SceneData] public partial CrewCharacterFactory? Factory { get; set; }

    /// <summary>The curtain, from closed to open.</summary>
    [SceneData] public partial MeshAnimator? Curtain { get; set; }

    /// <summary>Where the friend stands once it has stepped out from behind the curtain.</summary>
    [SceneData] public partial Layer? Place { get; set; }
    [SceneData] public partial CharacterPreviewBehaviour? Manners { get; set; }

    /// <summary>The sign over the cabin. While it spins, who lives here turns round like a paper figure.</summary>
    [SceneData] public partial Swing? Sign { get; set; }

    /// <summary>Seen while nobody lives here.</summary>
    [SceneData] public partial SceneObject? Invitation { get; set; }

    /// <summary>What a friend hums, one clip for each voice, called after it.</summary>
    [SceneData] public List<SoundClip> Hums { get; set; } = [];

    /// <summary>What a friend says behind the curtain, one clip for each voice, called after it.</summary>
    [SceneData] public List<SoundClip> Greetings { get; set; } = [];
    [SceneData] public partial SoundClip? CurtainSound { get; set; }

    /// <summary>Whether the cabin can be shown, also when nobody could be found there.</summary>
    public bool IsReady { get; private set; }

    public bool IsInhabited => Friend is not null;
    public bool IsOpen { get; private set; }
    public CrewCharacter? Friend { get => field.OrNull(); private set; }

    /// <summary>Looks who is at home.</summary>
    public void Load()
    {
        if (m_IsLoaded)
            return;
        m_IsLoaded = true;
        Show(isOpen: false);
        CrewCharacterStorage.Load(Index, result =>
        {
            if (result.Character.Definition is { } definition && Factory is { } factory)
                factory.Assemble(definition, (_, friend) => MoveIn(definition, friend));
            else
                StayEmpty();
        });
    }

    /// <summary>Waits no longer for a friend who can't be found in time: the others are shown without it.</summary>
    public void GiveUp() => IsReady = true;

    public void LookOut()
    {
        if (IsOpen || !IsInhabited || Place is not { } place)
            return;
        IsOpen = true;
        Curtain?.Play();
        AudioManager.Instance?.Play(CurtainSound, Transform);
        StartRoutine(StepOut(place));
    }

    /// <summary>Has the friend hop and say something. Behind the curtain, it is only heard, and the curtain moves.</summary>
    public void Answer()
    {
        if (!IsInhabited)
            return;
        if (IsOpen)
        {
            Manners?.React();
            return;
        }
        Curtain?.Find<BounceScaleBehaviour>()?.Trigger();
        Say(m_Greeting);
    }

    public void Hum()
    {
        if (IsInhabited && IsOpen)
            Say(m_Hum);
    }

    public void OnTouchDown(TouchArea touchArea, Touch touch)
    {
        m_Since ??= Clock.Now;
        SceneObject? squeezed = IsOpen ? IsInhabited ? Place?.SceneObject : Invitation : Curtain?.SceneObject;
        squeezed?.Find<TouchAnswer>()?.Answer();
    }

    public void OnTouchUp(TouchArea touchArea, Touch touch)
    {
        if (touchArea.IsHeld)
            return;
        bool wasHeld = LetGo();
        if (!IsReady || wasHeld)
            return;
        // Nobody may be behind the curtain: a friend who couldn't be found in time.
        if (!IsOpen && IsInhabited)
            LookOut();
        else
            OnEntered?.Invoke(this);
    }

    public void OnTouchCancelled(TouchArea touchArea, Touch touch)
    {
        if (!touchArea.IsHeld)
            LetGo();
    }

    public void OnTouchEnter(TouchArea touchArea, Touch touch) { }
    public void OnTouchExit(TouchArea touchArea, Touch touch) { }

    protected override void Update()
    {
        if (IsOpen)
            Turn();
        if (m_IsHeld || !IsOpen || !IsInhabited || m_Since is not { } since || Clock.Now - since < Held)
            return;
        m_IsHeld = true;
        Manners?.React();
        // All others have an eye on what is held.
        Place?.Find<GrabbedLookTarget>()?.Activate();
    }

    /// <summary>Plays what the friend says or hums, to the end, whatever a child taps meanwhile.</summary>
    void Say(SoundClip? words) => AudioManager.Instance?.Play(words, Transform)?.Source.GivesWay = false;

    void Turn()
    {
        if (Friend is not { } friend || Sign is not { } sign)
            return;
        float width = MathF.Cos(sign.Angle);
        friend.Transform.LocalScale = friend.Transform.LocalScale with { X = MathF.CopySign(Math.Max(Math.Abs(width), Thinnest), width) };
    }

    bool LetGo()
    {
        bool wasHeld = m_IsHeld;
        (m_Since, m_IsHeld) = (null, false);
        Place?.Find<GrabbedLookTarget>()?.Deactivate();
        return wasHeld;
    }

    void StayEmpty()
    {
        IsReady = true;
        Show(isOpen: true);
    }

    void Show(bool isOpen)
    {
        IsOpen = isOpen;
        Curtain?.Jump(isOpen ? Curtain.LastIndex : 0);
        Invitation?.IsActive = isOpen;
    }

    void MoveIn(CrewCharacterDefinition definition, CrewCharacter friend)
    {
        if (friend.FindBelow<CrewBehaviourCatalog>(includeInactive: true) is null)
        {
            // Stored by another game, perhaps: there is nobody to be seen.
            friend.SceneObject.Destroy();
            StayEmpty();
            return;
        }
        IsReady = true;
        if (Place is not { } place)
            return;
        Friend = friend;
        string? voice = definition.Properties?.GetValueOrDefault("voice");
        (m_Hum, m_Greeting) = (Find(Hums), Find(Greetings));
        Manners?.AddBehaviours(friend);
        Layer layer = friend.Find<Layer>() ?? friend.SceneObject.Add<Layer>();
        place.Add(layer);
        (friend.Transform.LocalPosition, friend.Transform.LocalScale) = (friend.Transform.LocalPosition with { X = 0, Y = 0 }, Vector3.One);
        place.SceneObject.IsActive = false;
        friend.SceneObject.IsActive = true;

        SoundClip? Find(List<SoundClip> clips) => clips.Find(clip => voice is not null && clip.Name.Contains(voice)) ?? clips.FirstOrDefault();
    }

    IEnumerator StepOut(Layer place)
    {
        // As soon as the curtain opens, or an empty place would be seen. Before that, the friend would stand before a closed one.
        yield return Wait.While(() => Curtain is { IsPlaying: true, CurrentIndex: 0 });
        place.SceneObject.IsActive = true;
        place.Find<BounceScaleBehaviour>()?.Trigger();
        yield return Wait.Seconds(0.25f);
        Manners?.Greet();
        OnLookedOut?.Invoke(this);
    }
}
