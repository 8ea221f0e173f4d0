namespace DezoCore.Menu;

/// <summary>Where a menu entry stands among its neighbours.</summary>
public enum Sort { Above = -1, Default = 0, Below = 1 }

/// <summary>How the keys that are held with a menu's hot key are written.</summary>
public static class Key
{
    public const string Alt = "&";
    public const string Command = "%";
    public const string Ctrl = "%";
    public const string Option = "&";
    public const string Shift = "#";
}

/// <summary>Offers something in the menus of the authoring tools. The game only carries the mark.</summary>
public abstract class MenuAttribute(Type? context, string? path, int sort) : Attribute
{
    public Type? Context { get; } = context;

    /// <summary>The names of the menus down to the entry, joined by "/".</summary>
    public string? Path { get; } = path;

    public int Sort { get; } = sort;
}
