using Clipper2Lib;

namespace DezoPolygon;

// Regions put together and cut apart. Where two outlines of one list overlap they cancel each other.
partial class DezoClipper
{
    public static PolyTree64 Union(Paths64 polys, Paths64 polysToAdd) => ToTree(ClipType.Union, polys, polysToAdd);

    public static PolyTree64 Union(Paths64 polys, Path64 polyToAdd) => Union(polys, [polyToAdd]);

    public static void Intersect(Paths64 polys, Paths64 polysToAdd, out PolyTree64 newPolyTree) =>
        newPolyTree = ToTree(ClipType.Intersection, polys, polysToAdd);

    public static void Intersect(Paths64 polys, Path64 polyToAdd, out PolyTree64 newPolyTree) => Intersect(polys, [polyToAdd], out newPolyTree);

    public static PolyTree64 Remove(Paths64 polys, Paths64 polysToRemove) => ToTree(ClipType.Difference, polys, polysToRemove);

    public static PolyTree64 Remove(Paths64 polys, Path64 polyToRemove) => Remove(polys, [polyToRemove]);

    /// <summary>Cuts a polygon out of others and adds what was cut out to the caller's list; null when the two have no area in common.</summary>
    public static PolyTree64? Remove(Paths64 polys, Path64 polyToRemove, Paths64 removedIntersection)
    {
        Clipper64 clipper = Prepare(polys, [polyToRemove]);
        clipper.Execute(ClipType.Intersection, FillRule.EvenOdd, removedIntersection);
        return removedIntersection.Count == 0 ? null : ToTree(clipper, ClipType.Difference);
    }

    /// <summary>Unites a polygon with others if it overlaps them, and returns whether it does. Sharing an edge or a corner isn't enough.</summary>
    public static bool UnionIfConnected(Paths64 polys, Path64 polyToAdd, out PolyTree64 newPolyTree)
    {
        Clipper64 clipper = Prepare(polys, [polyToAdd]);
        Paths64 common = [];
        clipper.Execute(ClipType.Intersection, FillRule.EvenOdd, common);
        newPolyTree = common.Count == 0 ? new PolyTree64() : ToTree(clipper, ClipType.Union);
        return common.Count > 0;
    }

    /// <summary>True when the two have an area in common.</summary>
    public static bool IsTouching(Paths64 polys, Path64 polyToAdd) => ToTree(ClipType.Intersection, polys, [polyToAdd]).Count > 0;

    /// <summary>Resolves an outline that crosses itself into outlines that don't. Only <paramref name="subjFillType"/> counts.</summary>
    public static Paths64 Simplify(Path64 polygon, FillRule subjFillType = FillRule.Positive, FillRule clipFillType = FillRule.Positive) =>
        Simplify([polygon], subjFillType);

    /// <summary>Resolves the outlines of one shape, which may cross, into outlines that don't.</summary>
    public static Paths64 Simplify(Paths64 polygons, FillRule rule)
    {
        Paths64 simple = [];
        Prepare(polygons, None).Execute(ClipType.Union, rule, simple);
        return simple;
    }

    static PolyTree64 ToTree(ClipType operation, Paths64 subject, Paths64 clip) => ToTree(Prepare(subject, clip), operation);

    static PolyTree64 ToTree(Clipper64 clipper, ClipType operation)
    {
        PolyTree64 tree = new();
        clipper.Execute(operation, FillRule.EvenOdd, tree);
        return tree;
    }

    static Clipper64 Prepare(Paths64 subject, Paths64 clip)
    {
        // Points in the middle of a straight edge would only make triangles for nothing.
        Clipper64 clipper = new() { PreserveCollinear = false };
        clipper.AddSubject(subject);
        clipper.AddClip(clip);
        return clipper;
    }
}
