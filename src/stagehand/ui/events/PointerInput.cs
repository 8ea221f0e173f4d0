namespace Stagehand.UI;

/// <summary>
/// Beside an <see cref="EventSystem"/>: turns fingers and the mouse into presses, clicks and drags. It comes before everything
/// else of the frame, since a finger that lands on a canvas is the canvas's alone.
/// </summary>
[FrameOrder(-1100)]
public sealed class PointerInput : Component
{
    const int MouseNumber = -1;
    readonly List<PointerEvent> m_Down = [];
    readonly Stack<PointerEvent> m_Spare = [];

    protected override void Update()
    {
        if (Find<EventSystem>() is not { IsOn: true } system)
        {
            CancelAll();
            return;
        }
        foreach (ref readonly Finger finger in Input.Fingers)
            Follow(system, finger.Number, finger.Position, finger.Phase);
        Mouse mouse = Input.Mouse;
        if (mouse.WentDown)
            Follow(system, MouseNumber, mouse.Position, FingerPhase.Began);
        else if (mouse.IsHeld || mouse.WentUp)
            Follow(system, MouseNumber, mouse.Position, mouse.WentUp ? FingerPhase.Ended : FingerPhase.Moved);
    }

    protected override void Disabled() => CancelAll();

    void CancelAll()
    {
        while (m_Down.Count > 0)
            End(m_Down[^1], isClick: false);
    }

    void Follow(EventSystem system, int number, Vector2 position, FingerPhase phase)
    {
        if (phase == FingerPhase.Began)
        {
            Press(system, number, position);
            return;
        }
        if (Find(number) is not { } pointer)
            return;
        pointer.Delta = position - pointer.Position;
        pointer.Position = position;
        pointer.IsUsed = false;
        if (pointer.Delta != default)
            Move(system, pointer);
        if (phase is FingerPhase.Ended or FingerPhase.Cancelled)
            End(pointer, isClick: phase == FingerPhase.Ended);
    }

    PointerEvent? Find(int number)
    {
        foreach (PointerEvent pointer in m_Down)
        {
            if (pointer.Number == number)
                return pointer;
        }
        return null;
    }

    void Press(EventSystem system, int number, Vector2 position)
    {
        PointerEvent pointer = m_Spare.Count > 0 ? m_Spare.Pop() : new();
        m_Down.Add(pointer);
        pointer.Begin(number, position, FindAt(number, position));
        SceneObject? target = pointer.Target?.SceneObject;
        if (target is not null)
            Input.TakeFinger(number);
        // Whoever is typed into loses the keys to a press elsewhere.
        if (PointerHandlers.FindAbove<Control>(target) != system.Focused)
            system.Focused = null;
        pointer.Clickable = PointerHandlers.FindAbove<IPointerClick>(target);
        pointer.Pressed = PointerHandlers.FindAbove<IPointerDown>(target);
        pointer.Dragged = PointerHandlers.FindAbove<IDrag>(target);
        PointerHandlers.Call<IPointerDown>(pointer.Pressed, pointer, static (handler, pointer) => handler.PointerDown(pointer));
        PointerHandlers.Call<IPrepareDrag>(pointer.Dragged, pointer, static (handler, pointer) => handler.PrepareDrag(pointer));
    }

    /// <summary>The graphic that a finger or the mouse means. Only the mouse is exact.</summary>
    static Graphic? FindAt(int number, Vector2 position) => number == MouseNumber ? EventSystem.GraphicAt(position) : FingerReach.Find(position);

    static void Move(EventSystem system, PointerEvent pointer)
    {
        pointer.Target = FindAt(pointer.Number, pointer.Position);
        if (pointer.Dragged is null)
            return;
        if (!pointer.IsDragging)
        {
            float distance = system.DragDistance * DeviceProfile.Current.Screen.Dpi;
            if (Vector2.Distance(pointer.Position, pointer.PressPosition) < distance)
                return;
            pointer.IsDragging = true;
            // What is dragged isn't pressed any more, unless it is the same thing.
            if (pointer.Pressed != pointer.Dragged)
                Release(pointer);
            pointer.Clickable = null;
            PointerHandlers.Call<IBeginDrag>(pointer.Dragged, pointer, static (handler, pointer) => handler.BeginDrag(pointer));
        }
        PointerHandlers.Call<IDrag>(pointer.Dragged, pointer, static (handler, pointer) => handler.Drag(pointer));
    }

    void End(PointerEvent pointer, bool isClick)
    {
        m_Down.Remove(pointer);
        Release(pointer);
        if (isClick && pointer.Clickable is { } clicked && IsStillOn(clicked, pointer))
            PointerHandlers.Call<IPointerClick>(clicked, pointer, static (handler, pointer) => handler.PointerClick(pointer));
        if (pointer.IsDragging)
            PointerHandlers.Call<IEndDrag>(pointer.Dragged, pointer, static (handler, pointer) => handler.EndDrag(pointer));
        pointer.Forget();
        m_Spare.Push(pointer);
    }

    /// <summary>Whether the finger is still on the control that it pressed. That may have shrunk under it; a finger that didn't move still means it.</summary>
    static bool IsStillOn(SceneObject clicked, PointerEvent pointer) =>
        pointer.Position == pointer.PressPosition || PointerHandlers.FindAbove<IPointerClick>(FindAt(pointer.Number, pointer.Position)?.SceneObject) == clicked;

    static void Release(PointerEvent pointer)
    {
        SceneObject? pressed = pointer.Pressed;
        pointer.Pressed = null;
        PointerHandlers.Call<IPointerUp>(pressed, pointer, static (handler, pointer) => handler.PointerUp(pointer));
    }
}
