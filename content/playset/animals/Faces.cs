using DezoPlayset.Rigs;
using Packer;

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

    /// <summary>Makes the object a face that can show them all.</summary>
    public Face AddTo(SceneObject place)
    {
        Face face = Author.Add<Face>(place);
        (face.Transition, face.TransitionDuration) = (this["blink"], 0.12f);
        FaceExpression first = this["rest"];
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            SceneObject eye = Author.Object(side < 0 ? "eye-left" : "eye-right", place);
            eye.Transform.LocalPosition = new(side * EyeDistance, 0, 0);
            Eye moved = Author.Add<Eye>(eye);
            (moved.Shape, moved.Pupil) = (AddPart("shape", eye, FacePartKey.Eye, first), AddPart("pupil", eye, FacePartKey.Pupil, first));
            moved.Shape.Transform.LocalScale = new(-side, 1, 1);
        }
        AddPart("mouth", place, FacePartKey.Mouth, first);
        return face;
    }

    FacePart AddPart(string part, SceneObject below, FacePartKey key, FaceExpression first)
    {
        SceneObject made = Author.Object(part, below);
        Author.Add<MeshFilter>(made).SharedMesh = first.GetMesh(key);
        Author.Add<MeshRenderer>(made).SharedMaterial = bench.Paper;
        FacePart shown = Author.Add<FacePart>(made);
        shown.Key = key;
        return shown;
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
