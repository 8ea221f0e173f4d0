namespace Stagehand;

/// <summary>
/// The one door for everything that a player does. Windows, scripts and tests post the same small values; the game sees them
/// all at once at the beginning of the next frame, and nothing changes until the one after.
/// </summary>
public static class Input
{
    static readonly PerSession<InputState> s_State = new(() => new InputState());

    /// <summary>Fingers on the screen and those that left it in this frame, in the order in which they came. The mouse is none of them.</summary>
    public static ReadOnlySpan<Finger> Fingers => s_State.Value.Fingers.Fingers;

    public static Mouse Mouse => s_State.Value.Mouse.State;

    /// <summary>What was typed in this frame, in order, for whoever edits text.</summary>
    public static ReadOnlySpan<Keystroke> Typing => s_State.Value.Keyboard.Strokes;

    /// <summary>Text that is still being composed, as in Japanese; empty otherwise.</summary>
    public static string Composition => s_State.Value.Keyboard.Composition;

    /// <summary>
    /// Where text is being edited, in pixels of the picture; null when nowhere. The system's input method and on-screen keyboard
    /// come and go with it, and text arrives only while it is set.
    /// </summary>
    public static Rect? TextArea { get => s_State.Value.TextArea; set => s_State.Value.TextArea = value; }

    /// <summary>The device's acceleration in multiples of gravity; one that lies on a table reads (0, 0, -1).</summary>
    public static Vector3 Acceleration => s_State.Value.Acceleration;

    public static bool IsHeld(KeyCode key) => s_State.Value.Keyboard.IsHeld(key);

    /// <summary>Whether the key went down in this frame. A key that repeats doesn't go down again.</summary>
    public static bool WentDown(KeyCode key) => s_State.Value.Keyboard.WentDown(key);

    /// <summary>
    /// Whether the key went down in this frame, for a key that only one may act on: whoever asks after this in the same frame hears no.
    /// </summary>
    public static bool Take(KeyCode key) => s_State.Value.Keyboard.Take(key);

    /// <summary>
    /// Makes a finger that has come down, or with -1 the mouse, the caller's own until it is lifted. Whoever else follows
    /// fingers passes over it: no press reaches two things.
    /// </summary>
    public static void TakeFinger(int finger)
    {
        if (finger < 0)
            s_State.Value.Mouse.Take();
        else
            s_State.Value.Fingers.Take(finger);
    }

    public static void Post(in FingerInput input) => s_State.Value.Fingers.Post(input);
    public static void Post(in MouseInput input) => s_State.Value.Mouse.Post(input);
    public static void Post(in KeyInput input) => s_State.Value.Keyboard.Post(input);
    public static void Post(in TextInput input) => s_State.Value.Keyboard.Post(input);
    public static void PostAcceleration(Vector3 acceleration) => s_State.Value.NextAcceleration = acceleration;

    /// <summary>Cancels every finger and lets go of every key: nobody can lift a finger from a game in the background.</summary>
    internal static void LetGo()
    {
        InputState state = s_State.Value;
        state.Fingers.CancelAll();
        state.Mouse.LetGo();
        state.Keyboard.LetGo();
    }

    internal static void BeginFrame()
    {
        InputState state = s_State.Value;
        state.Fingers.BeginFrame();
        state.Mouse.BeginFrame();
        state.Keyboard.BeginFrame();
        state.Acceleration = state.NextAcceleration;
    }

    sealed class InputState
    {
        public readonly FingerTracker Fingers = new();
        public readonly MouseTracker Mouse = new();
        public readonly Keyboard Keyboard = new();
        public Vector3 Acceleration = -Vector3.UnitZ;
        public Vector3 NextAcceleration = -Vector3.UnitZ;
        public Rect? TextArea;
    }
}
