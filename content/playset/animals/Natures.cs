namespace Content.Playset;

/// <summary>How a body shakes by itself: how hard all that hangs on it is pushed to the side, and the body up, and how many times a second.</summary>
readonly record struct Shake(float Aside, float Up, float Frequency);

/// <summary>A part that stirs now and then while its animal has nothing to do.</summary>
/// <param name="Strength">Of each push.</param>
/// <param name="Angle">The direction of the pushes in degrees, 0 to the right and 90 up.</param>
/// <param name="Frequency">How often a second it goes to and fro.</param>
/// <param name="Share">How much of that time it is pushed.</param>
readonly record struct Stir(string Part, float Strength, float Angle, float Frequency, float Share);

/// <summary>What makes an animal itself. Everything else they have in common.</summary>
sealed record Nature
{
    public Shake Breath { get; init; } = new(0, 0.006f, 0.33f);
    public Shake Laugh { get; init; }

    /// <summary>The faces that the animal makes in turn when it is tapped, or wears something new.</summary>
    public string[] Answers { get; init; } = ["giggle"];

    /// <summary>How likely the animal says something to a new hat; 1 is to every single one.</summary>
    public float LovesHats { get; init; } = 0.5f;

    /// <summary>The face that the animal makes while it is carried.</summary>
    public string Carried { get; init; } = "looking";
    public bool IsHeardWhenCarried { get; init; }

    /// <summary>How the animal trembles while it is carried.</summary>
    public Shake Fear { get; init; }

    /// <summary>How long the animal is silent while it is carried, in seconds, before it complains again; 0 is once.</summary>
    public float Complains { get; init; }

    /// <summary>What else is heard while the animal is carried.</summary>
    public string? Struggle { get; init; }

    /// <summary>The faces that the animal makes in turn when it is put down, for as long as <see cref="Relief"/> says.</summary>
    public string[] PutDown { get; init; } = [];
    public float Relief { get; init; } = 1.2f;
    public Stir[] Stirs { get; init; } = [];

    /// <summary>How long the animal stays awake without anybody to play with, in seconds.</summary>
    public float Patience { get; init; } = 40;

    public static Nature Of(string animal) => s_Natures[animal];

    /// <summary>The names of all animals that there are.</summary>
    public static IEnumerable<string> All => s_Natures.Keys;

    static readonly Dictionary<string, Nature> s_Natures = new()
    {
        // Big and calm. It laughs with its belly, loves hats and fears nothing.
        ["bear"] = new()
        {
            Breath = new(0, 0.007f, 0.27f), Laugh = new(0.004f, 0.014f, 2.6f), LovesHats = 1,
            Stirs = [new("head", 0.0012f, 0, 0.11f, 0.2f), new("ear-left", 0.01f, 0, 0.13f, 0.02f)],
        },
        // Fears every bump, and then loves it.
        ["rabbit"] = new()
        {
            Breath = new(0, 0.006f, 0.5f), Laugh = new(0.012f, 0.026f, 4.2f), Answers = ["surprised", "giggle"], Carried = "surprised", Fear = new(0.02f, 0, 7),
            PutDown = ["surprised", "giggle"], Patience = 46, Stirs = [new("ear-left", 0.02f, 0, 0.31f, 0.03f), new("ear-right", 0.02f, 180, 0.23f, 0.03f), new("tail", 0.02f, 90, 0.7f, 0.05f)],
        },
        // Afraid of heights. Its head never moves softly.
        ["bird"] = new()
        {
            Breath = new(0, 0.005f, 0.45f), Laugh = new(0.01f, 0.016f, 5), Carried = "surprised", IsHeardWhenCarried = true, Struggle = "wing-flap", Patience = 52,
            Stirs = [new("head", 0.02f, 0, 0.37f, 0.03f), new("crest", 0.015f, 0, 0.37f, 0.04f)],
        },
        // Shy, with big eyes for every toy.
        ["hedgehog"] = new()
        {
            Breath = new(0, 0.005f, 0.4f), Laugh = new(0.006f, 0.01f, 4.6f), Answers = ["surprised", "giggle", "giggle"], Carried = "surprised", Fear = new(0.025f, 0, 9),
            LovesHats = 0.7f, Patience = 30, Stirs = [new("ear-left", 0.01f, 0, 0.4f, 0.04f), new("ear-right", 0.01f, 180, 0.4f, 0.04f)],
        },
        // Never quite stands still.
        ["pony"] = new()
        {
            Breath = new(0, 0.006f, 0.33f), Laugh = new(0.016f, 0.016f, 2), Patience = 60,
            Stirs = [new("tail", 0.0025f, 0, 0.6f, 0.3f), new("head", 0.012f, 0, 0.17f, 0.06f), new("ear-right", 0.015f, 0, 0.29f, 0.03f)],
        },
        // Refuses to be carried, and forgives at once.
        ["cat"] = new()
        {
            Breath = new(0, 0.005f, 0.3f), Laugh = new(0.008f, 0.008f, 1.4f), Carried = "grumbling", IsHeardWhenCarried = true, Complains = 1.2f, PutDown = ["purring"], Relief = 4, LovesHats = 0.2f,
            Patience = 24, Stirs = [new("tail", 0.003f, 0, 0.35f, 0.5f), new("tail-tip", 0.0012f, 0, 0.9f, 0.2f), new("ear-left", 0.015f, 0, 0.21f, 0.03f)],
        },
    };
}
