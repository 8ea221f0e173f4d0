namespace DezoLocalization;

/// <summary>The texts of one language by their keys. Of two with the same key, the later one counts.</summary>
public sealed class LocalizedStringDictionary : Dictionary<string, LocalizedString>
{
    /// <summary>A whole file of texts.</summary>
    public sealed class Json
    {
        public LocalizedString.Json[]? localizedStrings = [];
    }

    public LocalizedStringDictionary() { }

    public LocalizedStringDictionary(IEnumerable<LocalizedString.Json> entries) : this(entries.Select(entry => new LocalizedString(entry))) { }

    public LocalizedStringDictionary(IEnumerable<LocalizedString> entries)
    {
        foreach (LocalizedString entry in entries)
        {
            if (!string.IsNullOrEmpty(entry.Key))
                this[entry.Key] = entry;
        }
    }
}
