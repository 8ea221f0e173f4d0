namespace Stagehand.UI;

// A component that has one of these gets the event for every graphic on or below its object, unless one nearer to the
// graphic wants it.

public interface IPointerDown { void PointerDown(PointerEvent pointer); }

/// <summary>Told when a finger is lifted, wherever that is: it goes to the one that got the press.</summary>
public interface IPointerUp { void PointerUp(PointerEvent pointer); }

/// <summary>Told of a click: press and release on the same object, without a drag between them.</summary>
public interface IPointerClick { void PointerClick(PointerEvent pointer); }

/// <summary>Told at the press: a drag may come of it. Time to stop whatever is moving.</summary>
public interface IPrepareDrag { void PrepareDrag(PointerEvent pointer); }

/// <summary>Told when a drag begins: the finger has gone far enough to mean it.</summary>
public interface IBeginDrag { void BeginDrag(PointerEvent pointer); }

/// <summary>Told of each movement of a drag. Whoever wants to be dragged has this one.</summary>
public interface IDrag { void Drag(PointerEvent pointer); }

public interface IEndDrag { void EndDrag(PointerEvent pointer); }

static class PointerHandlers
{
    /// <summary>The nearest object, from this one upwards, that handles this kind of event.</summary>
    public static SceneObject? FindAbove<T>(SceneObject? from) where T : class
    {
        for (SceneObject? at = from; at is not null; at = at.Parent)
        {
            foreach (Component component in at.m_Components)
            {
                if (component is T && component.IsOn)
                    return at;
            }
        }
        return null;
    }

    /// <summary>Tells every component of the object that handles this kind of event.</summary>
    public static void Call<T>(SceneObject? to, PointerEvent pointer, Action<T, PointerEvent> call) where T : class
    {
        if (to is null || to.IsGone)
            return;
        for (int i = 0; i < to.m_Components.Count; i++)
        {
            if (to.m_Components[i] is not T handler || !to.m_Components[i].IsOn)
                continue;
            try
            {
                call(handler, pointer);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, handler);
            }
        }
    }
}
