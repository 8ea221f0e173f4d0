using DezoPlayset.Sockets;

namespace DezoPlayset.Core;

/// <summary>A point of an object by which it can be placed. Its class tells which point it is.</summary>
public partial class AlignableAnchor : Component
{
    public Vector2 Position => Transform.Position.AsVector2();
}

/// <summary>The point on which an object stands.</summary>
public sealed class FootAnchor : AlignableAnchor;

/// <summary>The point on which an object sits.</summary>
public sealed class ButtAnchor : AlignableAnchor;

/// <summary>The point by which an object hangs: a stalk, a handle.</summary>
public sealed class HangAnchor : AlignableAnchor;

/// <summary>A point right above or below the face of a character. Toys have none.</summary>
public sealed class FaceAnchor : AlignableAnchor
{
    /// <summary>The middle of the face for as long as that is elsewhere, as on a body that lies; else null.</summary>
    public Transform? Elsewhere { get => field.OrNull(); set; }
}

/// <summary>Places its object so that one of the object's anchors comes to lie on a given point.</summary>
public sealed partial class Alignable : Component
{
    Dictionary<Type, AlignableAnchor>? m_Anchors;

    public event Action<Alignable, AlignableAnchor, Vector2>? OnWillAlign;
    public event Action<Alignable, AlignableAnchor, Vector2>? OnDidAlign;

    [FindAbove] public partial Moveable? Moveable { get; }

    /// <summary>The anchors of the object by their exact class, as they were at the first look.</summary>
    public IReadOnlyDictionary<Type, AlignableAnchor> Anchors => m_Anchors ??= FindAnchors();

    public bool HasAnchor(Type? kind) => kind is not null && Anchors.ContainsKey(kind);
    public bool HasAnchor<T>() where T : AlignableAnchor => HasAnchor(typeof(T));
    public AlignableAnchor? GetAnchor(Type? kind) => kind is null ? null : Anchors.GetValueOrDefault(kind).OrNull();
    public T? GetAnchor<T>() where T : AlignableAnchor => GetAnchor(typeof(T)) as T;

    /// <summary>Moves the object until the anchor lies on the point. Any anchor does that moves with the object.</summary>
    public void AlignAnchorWithPoint(AlignableAnchor? anchor, Vector2 point)
    {
        if (!anchor.Exists() || Moveable is not { } moveable)
            return;
        OnWillAlign?.Invoke(this, anchor, point);
        moveable.Position += point - anchor.Position;
        OnDidAlign?.Invoke(this, anchor, point);
    }

    Dictionary<Type, AlignableAnchor> FindAnchors()
    {
        Dictionary<Type, AlignableAnchor> anchors = [];
        Socketable? piece = FindAbove<Socketable>();
        foreach (AlignableAnchor anchor in FindAllBelow<AlignableAnchor>())
        {
            // What stands on a piece is below it, too, but has feet of its own.
            if (anchor.FindAbove<Socketable>() != piece)
                continue;
            if (!anchors.TryAdd(anchor.GetType(), anchor))
                Log.Warning($"'{Name}' has more than one {anchor.GetType().Name}; the one on '{anchors[anchor.GetType()].Name}' counts.", this);
        }
        return anchors;
    }
}

public static class AlignableUtil
{
    public static Alignable? GetAlignable(object? item) => (item.OrNull() as IAlignable)?.Alignable.OrNull();
    public static AlignableAnchor? GetAnchor(object? item, Type? kind) => GetAlignable(item)?.GetAnchor(kind);
    public static T? GetAnchor<T>(object? item) where T : AlignableAnchor => GetAlignable(item)?.GetAnchor<T>();
}
