/*
 * Marks classes and methods with the menu entries, folders, lines and checks they stand for. The
 * attributes only store what they are given: context, path and sort go up to MenuAttribute, while
 * an asset name or hot key stays in the class that takes it. The shorter constructors pass null
 * for what they leave out and end in the primary one.
 */
namespace DezoCore.Menu;

/// <summary>Offers a menu entry that makes a new asset of the marked class.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CreateAssetAttribute(string? path = null, string? assetName = null, int sort = 0) : MenuAttribute(null, path, sort)
{
    /// <summary>
    /// The cast picks the int constructor; without it this one would call itself. Sort.Above
    /// arrives as -1 and Sort.Below as 1, on the same scale as plain numbers.
    /// </summary>
    public CreateAssetAttribute(string? path, string? assetName, Sort sort) : this(path, assetName, (int)sort) { }
    public CreateAssetAttribute(string? path, int sort) : this(path, null, sort) { }
    public CreateAssetAttribute(string? path, Sort sort) : this(path, null, (int)sort) { }

    /// <summary>
    /// Null when none was given. No default is filled in, so a reader has to deal with that.
    /// </summary>
    public string? AssetName { get; } = assetName;
}

/// <summary>A menu that holds others.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method, AllowMultiple = true)]
public sealed class FolderAttribute(Type? context, string? path, int sort = 0) : MenuAttribute(context, path, sort)
{
    /// <summary>
    /// Without a context, null goes up to the base class.
    /// </summary>
    public FolderAttribute(string? path, int sort = 0) : this(null, path, sort) { }
    public FolderAttribute(string? path, Sort sort) : this(null, path, (int)sort) { }
}

/// <summary>Offers a menu entry that calls the marked method.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class ItemAttribute(Type? context, string? path, string? hotKey = null, int sort = 0) : MenuAttribute(context, path, sort)
{
    public ItemAttribute(Type? context, string? path, string? hotKey, Sort sort) : this(context, path, hotKey, (int)sort) { }
    public ItemAttribute(Type? context, string? path, int sort) : this(context, path, null, sort) { }
    public ItemAttribute(Type? context, string? path, Sort sort) : this(context, path, null, (int)sort) { }
    public ItemAttribute(string? path, string? hotKey = null, int sort = 0) : this(null, path, hotKey, sort) { }
    public ItemAttribute(string? path, string? hotKey, Sort sort) : this(null, path, hotKey, (int)sort) { }
    /// <summary>
    /// Lets a sort follow the path directly: ("File/Open", 5) has no hot key and sort 5, while a
    /// string in second place is taken as the hot key.
    /// </summary>
    public ItemAttribute(string? path, int sort) : this(null, path, null, sort) { }
    public ItemAttribute(string? path, Sort sort) : this(null, path, null, (int)sort) { }

    /// <summary>
    /// Kept exactly as written, with no check of its form.
    /// </summary>
    public string? HotKey { get; } = hotKey;
}

/// <summary>A line between menu entries.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method, AllowMultiple = true)]
public sealed class SeparatorAttribute(Type? context, string? path, int sort = 0) : MenuAttribute(context, path, sort)
{
    public SeparatorAttribute(Type? context, string? path, Sort sort) : this(context, path, (int)sort) { }
    public SeparatorAttribute(string? path, int sort = 0) : this(null, path, sort) { }
    public SeparatorAttribute(string? path, Sort sort) : this(null, path, (int)sort) { }
}

/// <summary>Marks a method that says whether the menu entry of that path can be chosen now.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class ValidationAttribute(Type? context, string? path) : MenuAttribute(context, path, 0)
{
    /// <summary>
    /// The sort is always 0 for this attribute, and the path is what ties it to its entry, so the
    /// two must be changed together.
    /// </summary>
    public ValidationAttribute(string? path) : this(null, path) { }
}
