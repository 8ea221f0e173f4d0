using System.Diagnostics.CodeAnalysis;

namespace Stagehand;

/// <summary>
/// Whatever the engine can destroy or release while somebody still holds it: scene objects, components, meshes, data assets.
/// Once gone it counts as none; ask with <see cref="EngineObjectExtensions.OrNull{T}"/>.
/// </summary>
public abstract class EngineObject
{
    static readonly PerSession<int> s_LastNumber = new();

    public virtual string Name { get; set; } = "";

    /// <summary>
    /// A number that no other object of the session has, now or later. It is given when it is first asked for, and the first is 1.
    /// </summary>
    public int InstanceNumber
    {
        get
        {
            if (field == 0)
            {
                MainThread.Ensure(this);
                field = ++s_LastNumber.Value;
            }
            return field;
        }
    }

    /// <summary>True for good once the object has been destroyed; its fields can still be read.</summary>
    public bool IsGone { get; private set; }

    /// <summary>True from the call of <see cref="Destroy"/>; the object itself lives on until the end of the frame.</summary>
    public bool IsMarkedForRemoval { get; private set; }

    /// <summary>Whether the object's last callbacks are running or have run: nothing can bring it back.</summary>
    internal bool IsLeaving { get; private set; }

    /// <summary>Removes the object at the end of the frame. Asking twice changes nothing.</summary>
    public void Destroy()
    {
        MainThread.Ensure(this);
        if (IsMarkedForRemoval)
            return;
        EnsureRemovable();
        IsMarkedForRemoval = true;
        Session.Current.RemoveAtEndOfFrame(this);
    }

    /// <summary>Removes the object before the call returns, for the rare caller that can't wait for the end of the frame.</summary>
    public void DestroyNow()
    {
        MainThread.Ensure(this);
        EnsureRemovable();
        if (!BeginLeaving())
            return;
        Remove();
        MarkGone();
    }

    /// <summary>Throws for an object that others can't do without.</summary>
    private protected virtual void EnsureRemovable() { }

    /// <summary>Lets go of whatever the object holds. Runs once, just before it is gone.</summary>
    private protected virtual void Remove() { }

    /// <summary>Notes that the last callbacks begin. False when they have begun before: two objects may destroy each other in theirs.</summary>
    private protected bool BeginLeaving() => !IsLeaving && (IsLeaving = IsMarkedForRemoval = true);

    private protected void MarkGone() => IsGone = IsLeaving = IsMarkedForRemoval = true;

    public override string ToString() => IsGone ? $"{Name} ({GetType().Name}, gone)" : $"{Name} ({GetType().Name})";
}

public static class EngineObjectExtensions
{
    /// <summary>
    /// The object, or null when there is none or it is gone; also for objects held as an interface:
    /// <c>target.OrNull()?.Grab()</c>.
    /// </summary>
    public static T? OrNull<T>(this T? held) where T : class => held is EngineObject { IsGone: true } ? null : held;

    /// <summary>Whether there is an object and it isn't gone; also for objects held as an interface.</summary>
    public static bool Exists<T>([NotNullWhen(true)] this T? held) where T : class => held is not (null or EngineObject { IsGone: true });
}
