namespace DezoDebug;

/// <summary>What one wants to say or to see while searching for a fault.</summary>
public static class Debug
{
    /// <summary>Whether the panel is open.</summary>
    public static bool developerConsoleVisible
    {
        get => DevUI.Current?.State == DevUI.DevUIState.Visible;
        set => DevUI.Current?.State = value ? DevUI.DevUIState.Visible : DevUI.DevUIState.Hidden;
    }

    public static bool isDebugBuild { get; } =
#if DEBUG
        true;
#else
        false;
#endif

    /// <summary>Stops in a debugger, if one is there.</summary>
    public static void Break()
    {
        if (System.Diagnostics.Debugger.IsAttached)
            System.Diagnostics.Debugger.Break();
    }

    public static void ClearDeveloperConsole() => DevUI.Current?.ConsoleMessages.Clear();

    public static void Log(object? message, object? context = null) => Stagehand.Log.Info($"{message}", context);
    public static void LogWarning(object? message, object? context = null) => Stagehand.Log.Warning($"{message}", context);
    public static void LogError(object? message, object? context = null) => Stagehand.Log.Error($"{message}", context);
    public static void LogException(Exception exception, object? context = null) => Stagehand.Log.Exception(exception, context);

    /// <summary>Logs a message, coloured where consoles understand marks.</summary>
    public static void Log(object? message, Color color, object? context = null) => Log($"<color=#{ColorToHex(color)}>{message}</color>", context);

    public static void LogFormat(string message, params object?[] args) => Log(DebugUtils.Format(message, args));
    public static void LogFormat(EngineObject context, string message, params object?[] args) => Log(DebugUtils.Format(message, args), context);
    public static void LogWarningFormat(string message, params object?[] args) => LogWarning(DebugUtils.Format(message, args));
    public static void LogWarningFormat(EngineObject context, string message, params object?[] args) =>
        LogWarning(DebugUtils.Format(message, args), context);
    public static void LogErrorFormat(string message, params object?[] args) => LogError(DebugUtils.Format(message, args));
    public static void LogErrorFormat(EngineObject context, string message, params object?[] args) =>
        LogError(DebugUtils.Format(message, args), context);

    // What is not as it should be is told, and the game goes on.

    public static void Assert(bool condition)
    {
        if (!condition)
            LogError("Failed assertion");
    }

    public static void Assert(bool condition, string message)
    {
        if (!condition)
            LogError($"Failed assertion: {message}");
    }

    public static void AssertFormat(bool condition, string message, params object?[] args)
    {
        if (!condition)
            LogError($"Failed assertion: {DebugUtils.Format(message, args)}");
    }

    public static void AssertFormat(bool condition, EngineObject context, string message, params object?[] args)
    {
        if (!condition)
            LogError($"Failed assertion: {DebugUtils.Format(message, args)}", context);
    }

    /// <summary>The colour in eight hexadecimal digits.</summary>
    public static string ColorToHex(Color color) => $"{ToByte(color.R):x2}{ToByte(color.G):x2}{ToByte(color.B):x2}{ToByte(color.A):x2}";

    public static void DrawLine(Vector3 start, Vector3 end, Color color = default, float duration = 0) =>
        Persistent<SceneLines>.Instance?.Add(start, end, color, duration);

    public static void DrawRay(Vector3 start, Vector3 dir, Color color = default, float duration = 0) =>
        DrawLine(start, start + dir, color, duration);

    public static void DrawCross(Vector3 center, Color color, float size = 0.1f, float duration = 0)
    {
        DrawLine(center + size * Vector3.UnitY, center - size * Vector3.UnitY, color, duration);
        DrawLine(center + size * Vector3.UnitX, center - size * Vector3.UnitX, color, duration);
    }

    /// <summary>Draws the edges of a box.</summary>
    public static void DrawBounds(Bounds b, Color color, float duration = 0)
    {
        for (int i = 0; i < 4; i++)
        {
            Vector3 near = Corner(b, i, b.Min.Z), far = near with { Z = b.Max.Z };
            DrawLine(near, Corner(b, i + 1, b.Min.Z), color, duration);
            DrawLine(far, Corner(b, i + 1, b.Max.Z), color, duration);
            DrawLine(near, far, color, duration);
        }
    }

    static Vector3 Corner(in Bounds b, int number, float z) => (number % 4) switch
    {
        0 => new(b.Min.X, b.Min.Y, z),
        1 => new(b.Min.X, b.Max.Y, z),
        2 => new(b.Max.X, b.Max.Y, z),
        _ => new(b.Max.X, b.Min.Y, z),
    };

    static int ToByte(float part) => (int)MathF.Floor(part * 255);
}
