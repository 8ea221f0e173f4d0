using System.Globalization;
using System.Text;
using Packer.Art;

namespace Content.Sky.Pictures;

/// <summary>
/// A drawing as it looks in one moment. Its parts turn in their joints, and are called without what their names share with that of the
/// whole: "flyer-turn-0-wing-left" is "wing-left", and the whole is "". Each change gives a new pose, so one can serve for many.
/// <code>
/// Pose.Of(flyer["flyer-ride-0"]).Turn("wing-left", 20).At(new(1, 0.5f), size: 0.66f)
/// </code>
/// </summary>
sealed class Pose
{
    readonly string m_Name;
    Mesh? m_Mesh;
    Vector2 m_Place;
    float m_Angle;
    Vector2 m_Scale = Vector2.One;
    float m_Light = 1;
    Pose[] m_Parts = [];

    Pose(string name) => m_Name = name;

    /// <summary>A pose in which nothing is seen.</summary>
    public static Pose Empty { get; } = new("empty");

    /// <summary>The part around its own joint, with the angle and the size that it has on the sheet.</summary>
    public static Pose Of(ArtPart part) => Copy(part, part.Name, default);

    /// <summary>Several poses, one over the other, from the back to the front.</summary>
    public static Pose Together(params Pose[] poses) => new("together") { m_Parts = poses };

    /// <summary>
    /// The pose on the way from one to the other, from 0 to 1. What both have eases from place to place; shapes that only one has are those
    /// of the nearer one.
    /// </summary>
    public static Pose Between(Pose from, Pose to, float part)
    {
        if (part <= 0 || ReferenceEquals(from, to))
            return from;
        if (part >= 1)
            return to;
        Pose near = part < 0.5f ? from : to;
        Pose between = near.Clone();
        between.m_Place = Vector2.Lerp(from.m_Place, to.m_Place, part);
        between.m_Angle = from.m_Angle + Angles.Difference(from.m_Angle, to.m_Angle) * part;
        between.m_Scale = Vector2.Lerp(from.m_Scale, to.m_Scale, part);
        between.m_Parts = Array.ConvertAll(near.m_Parts, inner =>
        {
            Pose? first = Array.Find(from.m_Parts, other => other.m_Name == inner.m_Name), second = Array.Find(to.m_Parts, other => other.m_Name == inner.m_Name);
            return first is null || second is null ? inner : Between(first, second, part);
        });
        return between;
    }

    /// <summary>The whole pose, moved to a place in scene units.</summary>
    public Pose At(Vector2 place, float size = 1, float angle = 0) => new("at") { m_Place = place, m_Scale = new(size), m_Angle = angle, m_Parts = [this] };

    /// <summary>The pose seen in a mirror that stands at its joint.</summary>
    public Pose Mirrored() => new("at") { m_Scale = new(-1, 1), m_Parts = [this] };

    /// <summary>Turns a part by that many degrees, counter-clockwise, from how it is.</summary>
    public Pose Turn(string part, float degrees) => Change(part, pose => pose.m_Angle += degrees);

    /// <summary>Moves a part, in scene units.</summary>
    public Pose Shift(string part, float x, float y) => Change(part, pose => pose.m_Place += new Vector2(x, y));

    public Pose Stretch(string part, float x, float y) => Change(part, pose => pose.m_Scale *= new Vector2(x, y));

    /// <summary>The whole pose as in the shadow: 1 is full light.</summary>
    public Pose Shaded(float light)
    {
        Pose shaded = Clone();
        shaded.m_Light *= light;
        shaded.m_Parts = Array.ConvertAll(m_Parts, part => part.Shaded(light));
        return shaded;
    }

    public Pose Without(params ReadOnlySpan<string> parts)
    {
        Pose without = this;
        foreach (string part in parts)
            without = without.Change(part, static pose => (pose.m_Mesh, pose.m_Parts) = (null, []));
        return without;
    }

    /// <summary>Puts another pose in the place of a part, with the angle and the size that the part had.</summary>
    public Pose Exchange(string part, Pose by) => Change(part, pose => (pose.m_Mesh, pose.m_Parts) = (null, [by]));

    /// <summary>Puts a pose before the other parts of a part, in its joint: a rider on a seat.</summary>
    public Pose PutOn(string part, Pose on) => Change(part, pose => pose.m_Parts = [.. pose.m_Parts, on]);

    /// <summary>The pose as a part of a drawing, which can be made into a mesh. The name has to be its own among those of the file.</summary>
    public ArtPart ToPart(string file, string name)
    {
        ArtPart whole = new(name) { File = file };
        whole.Add(ToPart(file));
        return whole;
    }

    /// <summary>A text that is the same for all poses that look the same.</summary>
    public string Look()
    {
        StringBuilder look = new();
        Describe(look);
        return look.ToString();
    }

    static Pose Copy(ArtPart part, string whole, Vector2 place) => new(PartNames.Own(part.Name, whole))
    {
        m_Mesh = part.Mesh,
        m_Place = place,
        m_Angle = part.Angle,
        m_Scale = part.Scale,
        m_Parts = [.. part.Parts.Select(inner => Copy(inner, whole, inner.Position))],
    };

    Pose Clone() => (Pose)MemberwiseClone();

    Pose Change(string part, Action<Pose> change) =>
        TryChange(part, change) ?? throw new BadDataException($"'{part}' is no part of this drawing; it has {string.Join(", ", Names().Where(static name => name != ""))}");

    /// <summary>The pose with a part changed, or null when it has no such part. Only what leads down to the part is copied, all else is shared.</summary>
    Pose? TryChange(string part, Action<Pose> change)
    {
        if (m_Name == part)
        {
            Pose changed = Clone();
            change(changed);
            return changed;
        }
        for (int i = 0; i < m_Parts.Length; i++)
        {
            if (m_Parts[i].TryChange(part, change) is not { } inner)
                continue;
            Pose around = Clone();
            around.m_Parts = [.. m_Parts];
            around.m_Parts[i] = inner;
            return around;
        }
        return null;
    }

    IEnumerable<string> Names() => m_Parts.SelectMany(static part => part.Names()).Prepend(m_Name);

    ArtPart ToPart(string file)
    {
        ArtPart part = new(m_Name) { File = file, Position = m_Place, Angle = m_Angle, Scale = m_Scale, Mesh = m_Light < 1 && m_Mesh is not null ? Darken(m_Mesh) : m_Mesh };
        foreach (Pose inner in m_Parts)
            part.Add(inner.ToPart(file));
        return part;
    }

    /// <summary>A copy of the mesh as it looks in the shadow, where blue is the last colour to go.</summary>
    Mesh Darken(Mesh mesh)
    {
        Mesh dark = new();
        dark.SetVertices(mesh.Vertices);
        dark.SetEdges(mesh.Edges);
        dark.SetIndices(mesh.Indices);
        float blue = MathF.Sqrt(m_Light);
        dark.SetColors([.. mesh.Colors.ToArray().Select(color => new Color32((byte)(color.R * m_Light), (byte)(color.G * m_Light), (byte)(color.B * blue), color.A))]);
        return dark;
    }

    void Describe(StringBuilder look)
    {
        look.Append(CultureInfo.InvariantCulture,
            $"({(m_Mesh is null ? "" : Assets.GuidOf(m_Mesh))} {m_Place.X:0.###} {m_Place.Y:0.###} {m_Angle:0.##} {m_Scale.X:0.###} {m_Scale.Y:0.###} {m_Light:0.##}");
        foreach (Pose part in m_Parts)
            part.Describe(look);
        look.Append(')');
    }
}

static class PartNames
{
    /// <summary>
    /// The name of a part without the words with which the name of the whole begins, too, so that the same parts of two drawings are called
    /// the same.
    /// </summary>
    public static string Own(string part, string whole)
    {
        string[] words = part.Split('-'), known = whole.Split('-');
        int same = 0;
        while (same < words.Length && same < known.Length && words[same] == known[same])
            same++;
        return string.Join('-', words[same..]);
    }
}
