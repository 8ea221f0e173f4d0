using System.ComponentModel;

namespace Stagehand;

/// <summary>
/// A piece of behaviour on a scene object. The engine calls the protected methods that a class overrides; one that it doesn't override
/// costs nothing. All of them run on the main thread, and an exception in one is logged and ends only that call.
/// </summary>
public abstract partial class Component : EngineObject
{
    readonly ComponentType m_Type;
    SceneObject? m_Object;
    bool m_IsEnabled = true;
    bool m_IsWaking;
    bool m_HasWoken;
    bool m_HasStarted;
    bool m_IsOn;
    int m_FixedPlace, m_UpdatePlace, m_LatePlace, m_RenderPlace;

    protected Component() => m_Type = ComponentType.Of(GetType());

    public SceneObject SceneObject => m_Object ?? throw new EngineException($"This {GetType().Name} belongs to no object yet; add it with SceneObject.Add.");

    public Transform Transform => SceneObject.Transform;

    /// <summary>The name of the object.</summary>
    public override string Name
    {
        get => m_Object?.Name ?? "";
        set => SceneObject.Name = value;
    }

    /// <summary>The component's own switch. It runs only while its object is active too: see <see cref="IsOn"/>.</summary>
    public bool IsEnabled
    {
        get => m_IsEnabled;
        set
        {
            MainThread.Ensure(this);
            m_IsEnabled = value;
            RefreshLife();
        }
    }

    /// <summary>Whether the component runs: it is enabled on an active object, and has been told so.</summary>
    public bool IsOn => m_IsOn;

    /// <summary>Whether the component is on, or about to be told so: whoever comes on stage a moment earlier may already begin it.</summary>
    public bool CanBegin => m_IsEnabled && SceneObject.IsActiveInTree;

    /// <summary>Called once, when the object is first active in the tree; also for a component that is switched off.</summary>
    protected virtual void Wake() { }

    /// <summary>Begins or ends to hear others. The code behind <see cref="ListensToAttribute"/> overrides it; asking again changes nothing.</summary>
    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual void Listen(bool isOn) { }

    /// <summary>Called whenever the component begins to run.</summary>
    protected virtual void Enabled() { }

    /// <summary>Called once, before the first frame in which the component runs.</summary>
    protected virtual void Start() { }

    /// <summary>Called in every fixed step; there can be none or several in a frame.</summary>
    protected virtual void FixedStep() { }

    /// <summary>Called once a frame.</summary>
    protected virtual void Update() { }

    /// <summary>Called once a frame, after every <see cref="Update"/>, routine and clip.</summary>
    protected virtual void LateUpdate() { }

    /// <summary>Called whenever the component stops running, also before it is destroyed.</summary>
    protected virtual void Disabled() { }

    /// <summary>Called once, after <see cref="Disabled"/>; only for a component that has woken.</summary>
    protected virtual void Destroyed() { }

    /// <summary>Called when a camera has seen the renderer of this object in this frame, and none had in the one before.</summary>
    protected virtual void BecameVisible() { }

    protected virtual void BecameInvisible() { }

    /// <summary>Called whenever a camera has drawn the scene, with that camera. What is drawn now lies on top of it, in the same target.</summary>
    protected virtual void AfterRender(Camera camera) { }

    /// <summary>
    /// Called when a collider has come into a trigger. The components of both objects are told in the same fixed step, with the other's
    /// collider; also those that are switched off, so that every enter has its exit.
    /// </summary>
    protected virtual void TriggerEntered(Collider other) { }

    /// <summary>Called when a collider has gone out of a trigger again, or one of the two was switched off or destroyed.</summary>
    protected virtual void TriggerExited(Collider other) { }

    /// <summary>Called when the app has gone to the background, or has come back.</summary>
    protected virtual void Paused(bool isPaused) { }

    protected virtual void FocusChanged(bool hasFocus) { }

    /// <summary>Called when the app is about to end; everything still stands.</summary>
    protected virtual void Quitting() { }

    /// <summary>
    /// Called on a copy, once everything that was copied with it has its marked fields. Here it takes over, or makes anew, what isn't
    /// marked: the place where the original rests, or a mesh that goes when the original does.
    /// </summary>
    protected virtual void Copied(Component original) { }

    /// <summary>Sets the values that an author starts from. Runs when content is made, not when code adds a component.</summary>
    protected virtual void Reset() { }

    /// <summary>Where the component stands in the list of that callback, from 1; 0 is nowhere.</summary>
    internal ref int PlaceIn(Callbacks callback)
    {
        switch (callback)
        {
            case Callbacks.FixedStep: return ref m_FixedPlace;
            case Callbacks.Update: return ref m_UpdatePlace;
            case Callbacks.LateUpdate: return ref m_LatePlace;
            default: return ref m_RenderPlace;
        }
    }

    // The engine's ways in: only the class itself may call what its heirs override.
    internal static readonly Action<Component> CallFixedStep = static component => component.FixedStep();
    internal static readonly Action<Component> CallUpdate = static component => component.Update();
    internal static readonly Action<Component> CallLateUpdate = static component => component.LateUpdate();
    internal static readonly Action<Component> CallQuitting = static component => component.Quitting();
    internal static readonly Action<Component> CallBecameVisible = static component => component.BecameVisible();
    internal static readonly Action<Component> CallBecameInvisible = static component => component.BecameInvisible();
    internal static readonly Action<Component> CallAfterRender = static component => component.AfterRender(Camera.Current!);
    internal void CallPaused(bool isPaused) => Paused(isPaused);
    internal void CallFocusChanged(bool hasFocus) => FocusChanged(hasFocus);
    internal void CallTriggerEntered(Collider other) => Guard(component => component.TriggerEntered(other));
    internal void CallTriggerExited(Collider other) => Guard(component => component.TriggerExited(other));
    internal void CallCopied(Component original)
    {
        if (m_Type.Has(Callbacks.Copied))
            Guard(component => component.Copied(original));
    }

    internal void CallReset() => Guard(static component => component.Reset());

    internal bool Overrides(Callbacks callback) => m_Type.Has(callback);

    internal void JoinObject(SceneObject to)
    {
        if (m_Object is not null)
            throw new EngineException($"This {GetType().Name} already belongs to '{m_Object.Name}'; '{to.Name}' needs one of its own.");
        m_Object = to;
    }

    internal void RefreshLife()
    {
        if (IsGone || m_IsWaking || m_Object is null)
            return;
        if (!m_HasWoken && m_Object.m_IsLive)
        {
            m_HasWoken = m_IsWaking = true;
            if (m_Type.Has(Callbacks.Wake))
                Guard(static component => component.Wake());
            m_IsWaking = false;
        }
        // Asked again after each callback: it may have switched its own component back.
        while (!IsGone && m_IsOn != (m_IsEnabled && m_Object.m_IsLive && !IsLeaving))
        {
            m_IsOn = !m_IsOn;
            if (m_IsOn)
                TurnOn();
            else
                TurnOff();
        }
    }

    void TurnOn()
    {
        if (m_HasStarted || !m_Type.HasAny(Callbacks.Start | Callbacks.EveryFrame))
            Session.Current.Join(this, m_Type);
        else
            Session.Current.StartBeforeNextFrame(this);
        if (m_Type.Has(Callbacks.Listen))
            Guard(static component => component.Listen(true));
        if (m_Type.Has(Callbacks.Enabled))
            Guard(static component => component.Enabled());
    }

    void TurnOff()
    {
        Session.Current.Leave(this, m_Type);
        if (m_Type.Has(Callbacks.Disabled))
            Guard(static component => component.Disabled());
        // That may have switched it on again.
        if (m_Type.Has(Callbacks.Listen))
            Guard(static component => component.Listen(component.m_IsOn));
    }

    /// <summary>Starts the component before its first frame. If it was switched off by then, it starts the next time it is on.</summary>
    internal void StartIfOn()
    {
        if (!m_IsOn || m_HasStarted)
            return;
        m_HasStarted = true;
        if (m_Type.Has(Callbacks.Start))
            Guard(static component => component.Start());
        if (m_IsOn)
            Session.Current.Join(this, m_Type);
    }

    /// <summary>Makes the last callbacks, when the whole object goes.</summary>
    internal void LeaveWithObject()
    {
        if (BeginLeaving())
            End();
    }

    internal void MarkGoneWithObject() => MarkGone();

    private protected override void Remove()
    {
        End();
        m_Object?.m_Components.Remove(this);
    }

    void End()
    {
        // Somebody may be switching the object off right now, and not have come to this one yet.
        RefreshLife();
        EndRoutines();
        if (m_HasWoken && m_Type.Has(Callbacks.Destroyed))
            Guard(static component => component.Destroyed());
    }

    internal void Guard(Action<Component> call)
    {
        try
        {
            call(this);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }
}
