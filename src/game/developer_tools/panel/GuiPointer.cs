namespace DezoDebug;

/// <summary>The finger or the mouse that works the panel: the latest that came down, unless another one holds something there.</summary>
sealed class GuiPointer
{
    const float DragDistance = 8;
    const int Mouse = -1, Nobody = 0;

    int m_Number, m_Holder;
    Vector2 m_PressPosition;

    /// <summary>Where the pointer is, in the panel's units from the upper left corner.</summary>
    public Vector2 Position { get; private set; }

    public bool IsPressed { get; private set; }

    /// <summary>Whether the pointer is pressed, and no longer where it came down.</summary>
    public bool IsDragging { get; private set; }

    /// <param name="isHolding">The panel has something under the pointer.</param>
    public void Follow(Vector2 screen, float scale, bool isHolding)
    {
        bool wasPressed = IsPressed;
        Finger? finger = Find(m_Number);
        if ((!isHolding || finger is null) && FindNewer() is { } newer)
        {
            // The press before this one has to end first.
            finger = wasPressed ? null : newer;
            m_Number = wasPressed ? m_Number : newer.Number;
        }
        IsPressed = finger is { } own ? IsDown(own) : Input.Fingers.IsEmpty && Input.Mouse.IsHeld;
        if (finger is not null || Input.Fingers.IsEmpty)
            Position = FromTop(finger?.Position ?? Input.Mouse.Position, screen) / scale;
        if (IsPressed && !wasPressed)
            m_PressPosition = Position;
        IsDragging = IsPressed && (IsDragging || Vector2.Distance(Position, m_PressPosition) > DragDistance);
    }

    /// <summary>Whether somebody has pressed into the area and has not left it since.</summary>
    /// <param name="area">In pixels, from the upper left corner.</param>
    public bool Holds(in Rect area, Vector2 screen)
    {
        Mouse mouse = Input.Mouse;
        bool isHeld = Input.Fingers.IsEmpty && Holds(Mouse, mouse.WentDown, mouse.IsHeld && area.Contains(FromTop(mouse.Position, screen)));
        foreach (Finger finger in Input.Fingers)
            isHeld |= Holds(finger.Number, finger.Phase == FingerPhase.Began, IsDown(finger) && area.Contains(FromTop(finger.Position, screen)));
        if (!isHeld)
            m_Holder = Nobody;
        return isHeld;
    }

    bool Holds(int number, bool hasBegun, bool isInside)
    {
        if (hasBegun && isInside && m_Holder == Nobody)
            m_Holder = number;
        return m_Holder == number && isInside;
    }

    static Vector2 FromTop(Vector2 pixel, Vector2 screen) => new(pixel.X, screen.Y - pixel.Y);

    static bool IsDown(in Finger finger) => finger.Phase is not (FingerPhase.Ended or FingerPhase.Cancelled);

    static Finger? Find(int number)
    {
        foreach (Finger finger in Input.Fingers)
        {
            if (finger.Number == number)
                return finger;
        }
        return null;
    }

    Finger? FindNewer()
    {
        Finger? newest = null;
        foreach (Finger finger in Input.Fingers)
        {
            if (finger.Number > m_Number && IsDown(finger))
                newest = finger;
        }
        return newest;
    }
}
