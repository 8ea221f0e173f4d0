namespace Stagehand;

/// <summary>The mouse in this frame, with its main button. A click between two frames is held for one frame and let go in the next.</summary>
public readonly record struct Mouse(Vector2 Position, bool IsHeld, bool WentDown, bool WentUp)
{
    /// <summary>Whether the press belongs to somebody; all others leave it alone. See <see cref="Input.TakeFinger"/>.</summary>
    public bool IsTaken { get; init; }
}

/// <summary>What a window, a script or a test tells about the mouse. The position is in pixels of the picture, from its lower left corner.</summary>
public readonly record struct MouseInput(Vector2 Position, bool IsHeld);

/// <summary>Turns what was posted about the mouse into its state in each frame.</summary>
sealed class MouseTracker
{
    readonly List<MouseInput> m_Posted = [];

    public Mouse State { get; private set; }

    public void Post(in MouseInput input) => m_Posted.Add(input);

    public void Take() => State = State with { IsTaken = true };

    public void LetGo()
    {
        m_Posted.Clear();
        m_Posted.Add(new(State.Position, false));
    }

    public void BeginFrame()
    {
        bool wasHeld = State.IsHeld;
        int used = 0;
        State = State with { WentDown = false, WentUp = false };
        foreach (MouseInput input in m_Posted)
        {
            // A press begins and ends where the button says. Where the mouse went on to is told in the next frame.
            if (State.WentDown || State.WentUp)
                break;
            bool wentDown = input.IsHeld && !wasHeld;
            State = new(input.Position, input.IsHeld, wentDown, !input.IsHeld && wasHeld) { IsTaken = State.IsTaken && !wentDown };
            used++;
        }
        m_Posted.RemoveRange(0, used);
    }
}
