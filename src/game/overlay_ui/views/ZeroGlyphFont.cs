using DezoCore.Resources;

namespace DezoStore;

/// <summary>A font without letters of its own: a text in it is written with those of the game, and where they lack some with the system's for that language.</summary>
public static class ZeroGlyphFont
{
    public const string Guid = "0f9985031a8264a85aea5050ab3feb7d";

    static readonly PerSession<Font?> s_Instance = new();

    /// <summary>The font; null in a build without it.</summary>
    public static Font? Instance => s_Instance.Value = s_Instance.Value.OrNull()
        ?? ResourceReferenceLoader.Load<Font>(new ResourceReference { Guid = Guid }).asset as Font;
}
