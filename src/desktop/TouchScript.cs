using System.Globalization;

namespace Desktop;

/// <summary>
/// Fingers that a file moves, and keys that it presses. Each line has a frame, a finger, what it does, and where, in pixels from the
/// top left: <c>30 1 down 640 400</c>; or a frame and a key, or words to write: <c>60 key Tab</c>, <c>61 type Anna</c>. Empty lines and those that begin with # say nothing.
/// </summary>
public sealed class TouchScript
{
    public static readonly TouchScript Empty = new([]);

    readonly Step[] m_Steps;
    int m_Next;

    TouchScript(Step[] steps) => m_Steps = steps;

    readonly record struct Step(int Frame, FingerInput Touch, KeyCode Key = KeyCode.None, string? Text = null);

    /// <exception cref="CommandLineException">The file can't be read, or a line in it can't be played.</exception>
    public static TouchScript Load(string path)
    {
        try
        {
            return Parse(File.ReadAllLines(path), path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new CommandLineException($"--touches: '{path}' can't be read. {exception.Message}");
        }
    }

    public static TouchScript Parse(string[] lines, string name)
    {
        List<Step> steps = [];
        HashSet<long> down = [];
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].Trim();
            if (line.Length == 0 || line[0] == '#')
                continue;
            string? fault = Read(line, out Step step);
            if (fault is null && steps.Count > 0 && step.Frame < steps[^1].Frame)
                fault = $"the line before is for frame {steps[^1].Frame}; time only goes on";
            if (fault is null && step is not { Key: KeyCode.None, Text: null })
            {
                steps.Add(step);
                continue;
            }
            if (fault is null && (step.Touch.Phase == FingerPhase.Began) == down.Contains(step.Touch.Source))
                fault = $"finger {step.Touch.Source} is {(step.Touch.Phase == FingerPhase.Began ? "down already" : "not down")}";
            if (fault is not null)
                throw new CommandLineException($"{name}, line {i + 1}: '{line}': {fault}.");

            if (step.Touch.Phase == FingerPhase.Began)
                down.Add(step.Touch.Source);
            else if (step.Touch.Phase == FingerPhase.Ended)
                down.Remove(step.Touch.Source);
            steps.Add(step);
        }
        return new TouchScript([.. steps]);
    }

    /// <summary>Posts what the fingers do in this frame, on a picture of this height.</summary>
    public void Play(int frame, int height)
    {
        for (; m_Next < m_Steps.Length && m_Steps[m_Next].Frame <= frame; m_Next++)
        {
            (_, FingerInput touch, KeyCode key, string? text) = m_Steps[m_Next];
            if (key != KeyCode.None)
            {
                Input.Post(new KeyInput(key, true));
                Input.Post(new KeyInput(key, false));
                continue;
            }
            if (text is not null)
            {
                Input.Post(new TextInput(text));
                continue;
            }
            Input.Post(touch with { Position = new Vector2(touch.Position.X, height - touch.Position.Y) });
        }
    }

    /// <summary>Returns what is wrong with the line, or null.</summary>
    static string? Read(string line, out Step step)
    {
        step = default;
        string[] parts = line.Split([' ', '\t', ','], StringSplitOptions.RemoveEmptyEntries);
        bool isKey = parts is [_, "key" or "type", _, ..];
        if (parts.Length != 5 && !isKey)
            return "a line has five parts: frame, finger, down, move or up, x, y";
        if (!int.TryParse(parts[0], NumberStyles.None, CultureInfo.InvariantCulture, out int frame) || frame < 1)
            return $"'{parts[0]}' is no frame; the first is 1";
        if (isKey)
        {
            string rest = line[(line.IndexOf(parts[1], StringComparison.Ordinal) + parts[1].Length)..].Trim();
            KeyCode key = KeyCode.None;
            // A number would be taken for the place of a key in the list.
            if (parts[1] == "key" && !(Enum.IsDefined(typeof(KeyCode), rest) && Enum.TryParse(rest, out key)))
                return $"'{rest}' is no key; there are {string.Join(", ", Enum.GetNames<KeyCode>().Skip(1))}";
            step = new(frame, default, key, key == KeyCode.None ? rest : null);
            return null;
        }
        if (!int.TryParse(parts[1], NumberStyles.None, CultureInfo.InvariantCulture, out int finger))
            return $"'{parts[1]}' is no finger; they are numbers";
        FingerPhase? phase = parts[2] switch { "down" => FingerPhase.Began, "move" => FingerPhase.Moved, "up" => FingerPhase.Ended, _ => null };
        if (phase is null)
            return $"'{parts[2]}' is neither down, move nor up";
        if (!TryParsePixels(parts[3], out float x) || !TryParsePixels(parts[4], out float y))
            return $"'{parts[3]} {parts[4]}' is no place on the picture";
        step = new(frame, new(finger, phase.Value, new Vector2(x, y)));
        return null;
    }

    static bool TryParsePixels(string text, out float pixels) =>
        float.TryParse(text, NumberStyles.AllowDecimalPoint | NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out pixels)
        && float.IsFinite(pixels);
}
