namespace Stagehand.UI;

/// <summary>
/// A finger or the mouse on its way from press to release. Handlers of all its events get the same object, so they can leave
/// word for each other; it is reused afterwards.
/// </summary>
public sealed class PointerEvent
{
    /// <summary>The number of the finger; -1 is the mouse, and -2 a key that presses a control.</summary>
    public int Number { get; internal set; }

    /// <summary>Where the finger or mouse is, in pixels of the screen from the lower left corner.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>How far the finger or mouse has moved since the event before.</summary>
    public Vector2 Delta { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>The graphic in front at this moment, whoever the event goes to.</summary>
    public Graphic? Target { get; internal set; }

    /// <summary>The object that gets the drag. Known from the press on, if anybody wants it.</summary>
    public SceneObject? Dragged { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>Whether a handler has acted on the event, for others that would act as well.</summary>
    public bool IsUsed { get; set; }

    internal SceneObject? Pressed { get; set; }
    internal SceneObject? Clickable { get; set; }

    internal void Begin(int number, Vector2 position, Graphic? target)
    {
        Number = number;
        Position = position;
        PressPosition = position;
        Target = target;
        Delta = default;
        Dragged = null;
        Pressed = null;
        Clickable = null;
        IsDragging = false;
        IsUsed = false;
    }

    /// <summary>Lets go of all objects when the event is over, since their page may go as well.</summary>
    internal void Forget()
    {
        Target = null;
        Dragged = null;
        Pressed = null;
        Clickable = null;
    }

    /// <summary>Leaves the drag to the next one above who wants it, as when a list is dragged across its own direction.</summary>
    public void PassDragOn()
    {
        Dragged = PointerHandlers.FindAbove<IDrag>(Dragged?.Parent);
        if (Dragged is not null)
            PointerHandlers.Call<IBeginDrag>(Dragged, this, static (handler, pointer) => handler.BeginDrag(pointer));
    }
}
