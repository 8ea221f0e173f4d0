namespace DezoLocalization;

/// <summary>
/// Where the player lives and which languages to try for them, best first. Two locales that were built apart are never
/// equal, so that setting a fresh one always counts as a change.
/// </summary>
public readonly record struct Locale
{
    static readonly PerSession<State> s_State = new(static () => new State());
    readonly Data m_Data;
    readonly Language[]? m_PreferredLanguages;

    public Locale(string identifier, Language[]? preferredLanguages = null) : this(new Data(identifier), preferredLanguages) { }

    public Locale(string languageCode, string? scriptCode, string? countryCode, Language[]? preferredLanguages = null)
        : this(new Data(languageCode, scriptCode, countryCode), preferredLanguages) { }

    Locale(Data data, Language[]? preferredLanguages)
    {
        m_Data = data;
        m_PreferredLanguages = NormalizePreferredLanguages(data, preferredLanguages);
    }

    /// <summary>Raised with the old locale and the new one, after <see cref="Current"/> has changed.</summary>
    public static event Action<Locale, Locale>? OnLocaleDidChange
    {
        add => s_State.Value.DidChange += value;
        remove => s_State.Value.DidChange -= value;
    }

    /// <summary>The game's locale. It is the device's when first asked for, and stays until another is set.</summary>
    public static Locale Current
    {
        get
        {
            State state = s_State.Value;
            if (state.Current == default)
                state.Current = LocaleProvider.GetLocale();
            return state.Current;
        }
        set
        {
            State state = s_State.Value;
            Locale previous = state.Current;
            if (value == previous)
                return;
            state.Current = value;
            state.Tell(previous, value);
        }
    }

    public string Identifier => m_Data.Identifier;
    public string LanguageCode => m_Data.LanguageCode;
    public string? ScriptCode => m_Data.ScriptCode;
    public string? CountryCode => m_Data.CountryCode;

    /// <summary>The languages to try, best first. Each is followed by its wider forms, and English is always among them.</summary>
    public Language[] PreferredLanguages => m_PreferredLanguages ?? [];

    public static string? GetParentIdentifier(string identifier) => Data.GetParentIdentifier(identifier);
    public static bool IsValid(string? identifier) => Data.IsValid(identifier);
    public static bool IsValid(string? languageCode, string? scriptCode, string? countryCode) => Data.IsValid(languageCode, scriptCode, countryCode);

    /// <summary>
    /// Adds its wider forms to each language, and English: zh-Hant-TW, en-GB becomes zh-Hant-TW, zh-Hant, en-GB, en. A wider form that the
    /// player listed keeps its place.
    /// </summary>
    public static Language[] NormalizePreferredLanguages(Data data, Language[]? preferredLanguages)
    {
        List<string> chain = preferredLanguages is { Length: > 0 } ? [.. preferredLanguages.Select(language => language.Identifier)] : [data.Identifier];
        for (int i = 0; i < chain.Count; i++)
        {
            while (Data.GetParentIdentifier(chain[i]) is { } parent && !chain.Contains(parent))
                chain.Insert(++i, parent);
        }
        return [.. chain.Append("en").Distinct().Select(identifier => new Language(identifier))];
    }

    public override string ToString() => Identifier;

    sealed class State
    {
        public Locale Current;

        public event Action<Locale, Locale>? DidChange;

        public void Tell(Locale previous, Locale current) => Log.GuardEach(DidChange, handler => handler(previous, current));
    }
}
