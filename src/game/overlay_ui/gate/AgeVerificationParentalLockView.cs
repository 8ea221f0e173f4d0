using System.Collections;
using DezoAudio;
using DezoUI;
using Stagehand.UI;

namespace DezoStore;

public enum AgeVerificationStatus { Unknown, Pass, Fail }

/// <summary>Asks for the year of birth on a keypad. The keys have the colour of the digit that comes next.</summary>
public sealed partial class AgeVerificationParentalLockView : ParentalLockView
{
    const int Digits = 4;
    const float ShakeWidth = 10, ShakeSeconds = 0.05f;
    const string EmptyPlace = "·";

    readonly List<int> m_Values = [];
    Color[]? m_HighlightedColors;

    [SceneData] public Transform? ShakeContainer { get => field.OrNull(); internal set; }
    [SceneData] public Button? BackspaceButton { get => field.OrNull(); internal set; }
    [SceneData] public Button? CancelButton { get => field.OrNull(); internal set; }
    [SceneData] public Label? TitleText { get => field.OrNull(); internal set; }
    [SceneData] public Label? InstructionText { get => field.OrNull(); internal set; }
    [SceneData] public Label? PrivacyText { get => field.OrNull(); internal set; }

    /// <summary>The keys of the digits, from 0 to 9.</summary>
    [SceneData] internal List<Button> KeypadButtons { get; set; } = [];

    /// <summary>The texts that show the year, one for each digit.</summary>
    [SceneData] internal List<Label> YearTexts { get; set; } = [];

    /// <summary>What is seen behind each digit that has been typed.</summary>
    [SceneData] internal List<SceneObject> FilledPlaces { get; set; } = [];

    /// <summary>The colour of a digit that has been typed.</summary>
    [SceneData] public Color UnhighlightedColor { get; internal set; }

    /// <summary>The sound for a year that opens the gate.</summary>
    [SceneData] public partial SoundClip? RightAudio { get; internal set; }
    [SceneData] public partial SoundClip? WrongAudio { get; internal set; }

    /// <summary>
    /// The colours that the digits' places had at first. The first repaint comes before the view's start, and needs them already.
    /// </summary>
    public IReadOnlyList<Color> HighlightedColors => m_HighlightedColors ??= [.. YearTexts.Select(static text => text.Color)];

    public IReadOnlyList<int> Values => m_Values;
    public int Year { get; private set; } = -1;
    public int Age { get; private set; } = -1;
    public AgeVerificationStatus Status { get; private set; }

    public static int MinAge => Prefs?.MinAge ?? 18;
    public static int MaxAge => Prefs?.MaxAge ?? 130;

    static StoreParentalLockPrefs? Prefs => StorePrefs.Find()?.StoreParentalLockPrefs;
    static bool IsRangeValid => MinAge >= 0 && MaxAge >= MinAge;

    public Label? YearTextAt(int index) => YearTexts.ElementAtOrDefault(index).OrNull();
    public Button? KeypadButtonAt(int index) => KeypadButtons.ElementAtOrDefault(index).OrNull();

    /// <summary>The digit in a place of the year; -1 where nothing has been typed yet.</summary>
    public int ValueAt(int index) => index >= 0 && index < m_Values.Count ? m_Values[index] : -1;

    /// <summary>Does what the keys do: adds a digit or, with -1, takes away the last one.</summary>
    public void Add(int value)
    {
        if (Group is { IsInteractable: false })
            return;
        if (value is < -1 or > 9)
        {
            StoreContext.Store.Error($"Invalid value: {value}");
            return;
        }
        if (value >= 0)
            AddDigit(value);
        else if (m_Values.Count > 0)
            Change(static values => values.RemoveAt(values.Count - 1));
        if (SceneObject.IsActiveInTree)
            StartRoutine(PaintKeypad());
    }

    public override void Repaint()
    {
        base.Repaint();
        for (int i = 0; i < YearTexts.Count; i++)
        {
            bool isTyped = i < m_Values.Count;
            if (YearTextAt(i) is { } text)
                (text.Text, text.Color) = isTyped ? (((char)('0' + m_Values[i])).ToString(), UnhighlightedColor) : (EmptyPlace, HighlightedColors[i]);
            FilledPlaces.ElementAtOrDefault(i).OrNull()?.IsActive = isTyped;
        }
        TitleText?.Text = Translate("Title", "Parents");
        InstructionText?.Text = Translate("Instructions", "Please enter your year of birth.");
        PrivacyText?.Text = Translate("Privacy", "This information is not stored and is only used for age verification.");
    }

    protected override void Start()
    {
        for (int i = 0; i < KeypadButtons.Count; i++)
        {
            int digit = i;
            KeypadButtonAt(i)?.Clicked = () => Add(digit);
        }
        BackspaceButton?.Clicked = () => Add(-1);
        CancelButton?.Clicked = Cancel;
        if (!IsRangeValid)
            StoreContext.Store.Error("Invalid MinAge or MaxAge");
        Repaint();
    }

    protected override void Enabled()
    {
        // It was closed while it shook its head.
        if (Status == AgeVerificationStatus.Fail)
            Clear();
        else
            StartRoutine(PaintKeypad());
    }

    protected override void Fail()
    {
        base.Fail();
        Clear();
    }

    protected override void Clear()
    {
        base.Clear();
        // A key that is still held looks pressed until it is let go.
        foreach (Button key in KeypadButtons)
            (key.IsEnabled, key.IsEnabled) = (false, true);
        Change(static values => values.Clear());
        StartRoutine(PaintKeypad());
    }

    static string Translate(string part, string value) => DezoLocalization.LocalizationUtil.GetString($"AgeVerificationParentalLockView.{part}.Text", value);

    void AddDigit(int digit)
    {
        if (m_Values.Count == Digits)
            return;
        Change(values => values.Add(digit));
        if (Status == AgeVerificationStatus.Fail)
        {
            AudioManager.Instance?.Play(WrongAudio);
            StartRoutine(Shake(Fail));
        }
        else if (Status == AgeVerificationStatus.Pass)
        {
            AudioManager.Instance?.Play(RightAudio);
            Pass();
        }
    }

    void Change(Action<List<int>> change)
    {
        change(m_Values);
        Year = -1;
        Age = -1;
        Status = AgeVerificationStatus.Unknown;
        if (m_Values.Count == Digits && IsRangeValid)
        {
            Year = m_Values.Aggregate(0, static (year, digit) => year * 10 + digit);
            Age = Clock.LocalNow.Year - Year;
            Status = Age < MinAge || Age > MaxAge ? AgeVerificationStatus.Fail : AgeVerificationStatus.Pass;
        }
        Repaint();
    }

    /// <summary>Gives the keys the colour of the digit that comes next, one frame later: by then all else has been painted.</summary>
    IEnumerator PaintKeypad()
    {
        yield return null;
        if (YearTextAt(m_Values.Count) is not { } next)
            yield break;
        foreach (Button key in KeypadButtons)
            key.FindBelow<EllipseGraphic>()?.Color = next.Color;
    }

    /// <summary>Shakes the year, like a head that says no. Meanwhile the keys do nothing.</summary>
    IEnumerator Shake(Action onComplete)
    {
        bool wasInteractable = Group?.IsInteractable ?? true;
        Group?.IsInteractable = false;
        Transform? container = ShakeContainer;
        // Around its own place: that of the view is another one.
        float home = container?.LocalPosition.X ?? 0;
        try
        {
            for (int i = 0; i < 6 && container is not null; i++)
                yield return Move(container, home + (i == 5 ? 0 : i % 2 == 0 ? -ShakeWidth : ShakeWidth));
        }
        finally
        {
            // Also when the page is closed meanwhile, or the way on fails.
            if (container.Exists())
                container.LocalPosition = container.LocalPosition with { X = home };
            Group?.IsInteractable = wasInteractable;
        }
        onComplete();
    }

    static IEnumerator Move(Transform container, float to)
    {
        float from = container.LocalPosition.X;
        for (float elapsed = 0; elapsed < ShakeSeconds; elapsed += Clock.Delta)
        {
            container.LocalPosition = container.LocalPosition with { X = float.Lerp(from, to, Smoothing.Step(elapsed / ShakeSeconds)) };
            yield return null;
        }
        container.LocalPosition = container.LocalPosition with { X = to };
    }
}
