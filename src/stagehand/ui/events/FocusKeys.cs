namespace Stagehand.UI;

/// <summary>
/// Beside an <see cref="EventSystem"/>: lets a keyboard do what a finger does. Tab goes from control to control in the order of
/// the tree, with Shift backwards, and so do the arrows where nobody writes; Return and Space press. Only what a finger could reach
/// takes part, so nobody leaves the page in front.
/// </summary>
[FrameOrder(-1050)]
public sealed class FocusKeys : Component
{
    const int KeyNumber = -2;
    readonly List<Control> m_Controls = [];
    readonly PointerEvent m_Press = new();
    Control? m_Last, m_Before;
    KeyCode m_Held;

    protected override void Update() => m_Before = Find<EventSystem>()?.Focused?.Find<Control>();

    /// <summary>Acts on the keys after the controls themselves: what is typed before a Tab still belongs to the field that had the keys.</summary>
    protected override void LateUpdate()
    {
        if (Find<EventSystem>() is not { IsOn: true } system)
            return;
        if (m_Held != KeyCode.None && (m_Press.Pressed is null || !Input.IsHeld(m_Held)))
            Release();
        Control? focused = system.Focused?.Find<Control>();
        // Whoever was given the keys by this very stroke doesn't take it for its own.
        bool isNew = focused != m_Before;
        m_Last = focused ?? m_Last.OrNull();
        foreach (ref readonly Keystroke stroke in Input.Typing)
        {
            bool isWriting = focused is InputField;
            int step = stroke.Key switch
            {
                KeyCode.Tab => stroke.Shift ? -1 : 1,
                KeyCode.Up or KeyCode.Left when !isWriting && focused is not null => -1,
                KeyCode.Down or KeyCode.Right when !isWriting && focused is not null => 1,
                _ => 0,
            };
            if (step != 0)
            {
                Move(step);
                m_Controls.Clear();
                return;
            }
            if (stroke.Key is KeyCode.Return or KeyCode.KeypadEnter or KeyCode.Space && focused is { CanBeUsed: true } && !isWriting && !isNew && Input.WentDown(stroke.Key))
            {
                Press(focused, stroke.Key);
                return;
            }
        }
    }

    protected override void Disabled()
    {
        m_Press.Forget();
        m_Held = KeyCode.None;
    }

    /// <summary>Gives the keys to the next control, or with -1 to the one before. It counts from the last that had them, even if that has given them up since.</summary>
    void Move(int step)
    {
        IReadOnlyList<Canvas> canvases = CanvasUpdates.Current.Canvases;
        for (int i = 0; i < canvases.Count; i++)
        {
            if (canvases[i].Root == canvases[i])
                canvases[i].FindAllBelow(m_Controls);
        }
        int at = m_Last is { } last ? m_Controls.IndexOf(last) : -1;
        if (at < 0 && step < 0)
            at = 0;
        for (int i = 0; i < m_Controls.Count; i++)
        {
            at = (at + step + m_Controls.Count) % m_Controls.Count;
            Control next = m_Controls[at];
            if (!next.TakesFocus || !next.CanBeUsed || !IsInReach(next))
                continue;
            next.Select();
            next.FindAbove<ScrollView>()?.Reveal(next.Transform);
            return;
        }
    }

    /// <summary>Whether nothing lies over the control. One that is scrolled out of sight can be reached if its list can.</summary>
    static bool IsInReach(Control control)
    {
        ScrollView? list = control.FindAbove<ScrollView>();
        Transform seen = list?.Window ?? control.Transform;
        if (control.FindAbove<Canvas>() is not { } canvas)
            return false;
        Vector2 middle = canvas.ToScreen(seen.ToScenePoint(new(seen.Rect.Center, 0)));
        for (SceneObject? at = EventSystem.GraphicAt(middle)?.SceneObject; at is not null; at = at.Parent)
        {
            if (at == (list is null ? control.SceneObject : list.SceneObject))
                return true;
        }
        return false;
    }

    void Press(Control control, KeyCode key)
    {
        Release();
        m_Held = key;
        Vector2 middle = control.FindAbove<Canvas>()?.ToScreen(control.Transform.ToScenePoint(new(control.Transform.Rect.Center, 0))) ?? default;
        m_Press.Begin(KeyNumber, middle, control.FindBelow<Graphic>());
        m_Press.Pressed = control.SceneObject;
        PointerHandlers.Call<IPointerDown>(control.SceneObject, m_Press, static (handler, pointer) => handler.PointerDown(pointer));
    }

    void Release()
    {
        SceneObject? pressed = m_Press.Pressed.OrNull();
        m_Press.Pressed = null;
        m_Held = KeyCode.None;
        PointerHandlers.Call<IPointerUp>(pressed, m_Press, static (handler, pointer) => handler.PointerUp(pointer));
        // Who has lost the keys since isn't meant any more.
        if (pressed is not null && EventSystem.Current?.Focused == pressed)
            PointerHandlers.Call<IPointerClick>(pressed, m_Press, static (handler, pointer) => handler.PointerClick(pointer));
        m_Press.Forget();
    }
}
