using System.Reflection;

namespace DezoCore.Menu;

/// <summary>One entry in a tree of menus.</summary>
public sealed class Node
{
    public string Name { get; set; } = "";
    public Node? Parent { get; set; }
    public List<Node> Children { get; } = [];
    public string? AssetName { get; set; }
    public Type? AssetType { get; set; }
    public string? HotKey { get; set; }
    public MethodInfo? ItemMethod { get; set; }
    public MethodInfo? ValidationMethod { get; set; }
    public int Separator { get; set; }
    public int Sort { get; set; }

    /// <summary>The names from below the root down to this entry, joined by "/".</summary>
    public string Path => Parent switch
    {
        null => "",
        { Parent: null } => Name,
        _ => $"{Parent.Path}/{Name}",
    };

    public string PathWithHotKey => string.IsNullOrEmpty(HotKey) ? Path : $"{Path} {HotKey}";

    public static Node? Find(Node? node, string? path) => Walk(node, path, static (_, _) => null);

    /// <summary>Finds the entry at that path, and adds those that are missing on the way.</summary>
    public static Node? FindOrCreate(Node? node, string? path) => Walk(node, path, static (parent, name) =>
    {
        Node child = new() { Name = name, Parent = parent };
        parent.Children.Add(child);
        return child;
    });

    static Node? Walk(Node? node, string? path, Func<Node, string, Node?> onMissing)
    {
        if (string.IsNullOrEmpty(path))
            return node;
        foreach (string name in path.Split('/'))
        {
            if (node is null)
                return null;
            node = node.Children.Find(child => child.Name == name) ?? onMissing(node, name);
        }
        return node;
    }
}
