using DezoPlayset.Rigs;
using Packer;
using Packer.Art;

namespace Content.Playset;

/// <summary>The faces that an animal makes, with the voice that goes with each.</summary>
sealed class Faces(Workbench bench, string animal)
{
    /// <summary>How each is drawn, and how it sounds; what has no takes goes on without end.</summary>
    static readonly Dictionary<string, (string Eyes, string Mouth, string? Voice, int Takes)> s_Expressions = new()
    {
        ["rest"] = ("neutral", "neutral", null, 0), ["looking"] = ("looking", "looking", null, 0), ["hungry"] = ("hungry", "hungry", "hungry", 3),
        ["chewing"] = ("chewing", "chewing", null, 0), ["yum"] = ("happy", "happy", "yum", 3), ["giggle"] = ("happy", "happy", "giggle", 3),
        ["surprised"] = ("surprised", "surprised", "surprise", 3), ["blink"] = ("blink", "blink", null, 0), ["yawning"] = ("blink", "surprised", "yawn", 1),
        ["purring"] = ("happy", "neutral", "purr", 0), ["asleep"] = ("asleep", "asleep", "snore", 0),
    };

    /// <summary>The cat speaks in its own way.</summary>
    static readonly Dictionary<string, string> s_Cat = new()
    {
        ["hungry"] = "cat-hungry", ["yum"] = "cat-friendly", ["giggle"] = "cat-friendly", ["surprise"] = "cat-cross", ["yawn"] = "cat-hungry-2", ["snore"] = "cat-purr", ["purr"] = "cat-purr",
    };

    readonly FaceShapes m_Shapes = new(bench.Drawing("faces"), animal);

    /// <summary>From the middle of the face to that of an eye.</summary>
    public float EyeDistance => m_Shapes.EyeDistance;

    /// <summary>The eyes as they close.</summary>
    public Mesh?[] Lids => [Shape("blinking-0", "lid", m_Shapes.Lid), Shape("blinking-1", "lid", m_Shapes.Lid), Shape("blink", "lid", m_Shapes.Lid)];

    public FaceExpression this[string name]
    {
        get
        {
            string path = PathOf($"{name}.asset");
            if (bench.Find(path) is null)
                bench.Data(path, () => Build(name));
            return Author.Asset<FaceExpression>(path);
        }
    }

    FaceExpression Build(string name)
    {
        (string eyes, string mouth, string? voice, int takes) = s_Expressions[name];
        FaceExpression expression = Author.Data<FaceExpression>($"{animal}-{name}");
        expression.Meshes = [Shape(eyes, "eye", m_Shapes.Eye), Shape(eyes, "pupil", m_Shapes.Pupil), Shape(mouth, "mouth", m_Shapes.Mouth)];
        if (voice is not null)
        {
            string sound = animal == "cat" ? s_Cat[voice] : $"voice-{animal}-{voice}";
            expression.IsLoop = takes == 0;
            expression.Voiceovers = takes < 2 ? [Take(sound)] : [.. Enumerable.Range(1, takes).Select(take => Take($"{sound}-{take}"))];
        }
        return expression;
    }

    static AudioClipWithVolume Take(string sound) => new(Author.Asset<SoundClip>($"content/sounds/{sound}.ogg"));

    Mesh? Shape(string drawn, string part, Func<string, Mesh?> cut)
    {
        string path = PathOf($"{drawn}-{part}.mesh");
        if (bench.Find(path) is null)
        {
            if (cut(drawn) is not { } mesh)
                return null;
            bench.Mesh(path, () => mesh);
        }
        return Author.Asset<Mesh>(path);
    }

    string PathOf(string name) => $"content/playset/faces/{animal}-{name}";
}

/// <summary>
/// Cuts the drawn faces into what moves by itself. Both eyes are drawn as one part, but each has to move its own pupil: so the left
/// one serves for both, and the right one is its mirror image. Brows go with the mouth, since they are no part of the eyes' edge.
/// </summary>
sealed class FaceShapes(ArtSheet drawing, string animal)
{
    /// <summary>Above it lie the whites of eyes, below it lines and pupils.</summary>
    const int White = 128;

    delegate bool Belongs(Vector3 vertex, Color32 color);

    public float EyeDistance => -(Cut(Drawn("neutral", "eyes"), IsLeft)?.Bounds.Center.X ?? 0);

    public Mesh? Eye(string face) => Moved(EyeWithoutBrow(face), new(EyeDistance, 0));

    /// <summary>Around its own middle: whoever looks puts it into the middle of the eye.</summary>
    public Mesh? Pupil(string face) => Cut(Drawn(face, "pupils"), IsLeft) is { } pupil ? Moved(pupil, -pupil.Bounds.Center.AsVector2()) : null;

    /// <summary>An eye in one piece.</summary>
    public Mesh? Lid(string face) =>
        Moved(Joined(Cut(Drawn(face, "eyes"), IsLeft), Cut(Drawn(face, "pupils"), IsLeft)), new(EyeDistance, 0));

    public Mesh? Mouth(string face) =>
        Joined(Drawn(face, "mouth"), HasWhite(face) ? Cut(Drawn(face, "eyes"), static (_, color) => color.R < White) : null);

    static bool IsLeft(Vector3 vertex, Color32 color) => vertex.X < 0;

    Mesh? EyeWithoutBrow(string face) => HasWhite(face)
        ? Cut(Drawn(face, "eyes"), static (vertex, color) => vertex.X < 0 && color.R >= White)
        : Cut(Drawn(face, "eyes"), IsLeft);

    bool HasWhite(string face) => Drawn(face, "eyes") is { } eyes && eyes.Colors.ToArray().Any(static color => color.R >= White);

    Mesh? Drawn(string face, string part) => drawing[$"face-{animal}-{face}-{part}"].Mesh;

    /// <summary>The triangles whose corners all belong. None when there aren't any.</summary>
    static Mesh? Cut(Mesh? mesh, Belongs belongs)
    {
        if (mesh is null)
            return null;
        int[] kept = [.. Enumerable.Range(0, mesh.Vertices.Length).Where(i => belongs(mesh.Vertices[i], mesh.Colors[i]))];
        if (kept.Length == 0)
            return null;
        Dictionary<int, int> places = kept.Index().ToDictionary(static pair => pair.Item, static pair => pair.Index);
        Mesh cut = new();
        cut.SetVertices([.. kept.Select(i => mesh.Vertices[i])]);
        cut.SetColors([.. kept.Select(i => mesh.Colors[i])]);
        cut.SetEdges(mesh.Edges.IsEmpty ? [] : [.. kept.Select(i => mesh.Edges[i])]);
        cut.SetIndices([.. mesh.Indices.ToArray().Chunk(3).Where(corners => Array.TrueForAll(corners, places.ContainsKey)).SelectMany(static corners => corners).Select(corner => places[corner])]);
        return cut;
    }

    static Mesh? Moved(Mesh? mesh, Vector2 way)
    {
        mesh?.SetVertices([.. mesh.Vertices.ToArray().Select(vertex => vertex + way.AsVector3())]);
        return mesh;
    }

    static Mesh? Joined(params Mesh?[] meshes) => DezoPolygon.Meshes.Triangulator.CombineMeshes([.. meshes.OfType<Mesh>()]);
}
