using DezoPlayset.Rigs;
using Packer;

namespace Content.Playset;

/// <summary>The faces that somebody makes, with the voice that goes with each.</summary>
/// <param name="speaker">Whose voice it is.</param>
/// <param name="nearer">How far they lie before the head itself, for those who have something on their skin.</param>
sealed class Faces(Workbench bench, string name, string drawing, string speaker, float nearer = 0)
{
    /// <summary>How each feeling is drawn, and how it sounds. A voice without takes goes on without end.</summary>
    static readonly Dictionary<string, (string Eyes, string Mouth, string? Voice, int Takes)> s_Expressions = new()
    {
        ["rest"] = ("neutral", "neutral", null, 0), ["hello"] = ("happy", "happy", "hello", 3), ["looking"] = ("looking", "looking", null, 0), ["hungry"] = ("hungry", "hungry", "hungry", 3),
        ["chewing"] = ("chewing", "chewing", null, 0), ["yum"] = ("happy", "happy", "yum", 3), ["giggle"] = ("happy", "happy", "giggle", 3),
        ["surprised"] = ("surprised", "surprised", "surprise", 3), ["grumbling"] = ("looking", "looking", "surprise", 3),
        ["blink"] = ("blink", "blink", null, 0), ["yawning"] = ("blink", "surprised", "yawn", 1),
        ["purring"] = ("happy", "neutral", "purr", 0), ["asleep"] = ("asleep", "asleep", "snore", 0),
    };

    static readonly string[] s_Lids = ["blinking-0", "blinking-1", "blink"];

    /// <summary>The cat's own sounds, by the voices that they stand for.</summary>
    static readonly Dictionary<string, string> s_Cat = new()
    {
        ["hungry"] = "cat-hungry", ["yum"] = "cat-friendly", ["giggle"] = "cat-friendly", ["surprise"] = "cat-cross", ["yawn"] = "cat-hungry-2", ["snore"] = "cat-purr", ["purr"] = "cat-purr",
    };

    readonly FaceShapes m_Shapes = new(bench.Drawing(drawing), name, nearer);

    /// <summary>How far the middle of an eye is from that of the face.</summary>
    public float EyeDistance => m_Shapes.EyeDistance;

    /// <summary>The eyes as they close. Where nothing is drawn between open and shut, they stay shut for as long.</summary>
    public Mesh?[] Lids => [.. s_Lids.Select(lid => Shape(m_Shapes.Has(lid) ? lid : "blink", "lid", m_Shapes.Lid))];

    /// <summary>How long somebody has these feelings, in seconds: until they are said, whichever take is heard, and at least as long as given.</summary>
    public float SecondsOf(float least, params IEnumerable<string> feelings) => feelings.Select(feeling => this[feeling]).Where(static expression => !expression.IsLoop)
        .SelectMany(static expression => expression.Voiceovers).Select(static voice => voice.AudioClip!.Length).Append(least).Max();

    public FaceExpression this[string feeling]
    {
        get
        {
            string path = PathOf($"{feeling}.asset");
            if (bench.Find(path) is null)
                bench.Data(path, () => Build(feeling));
            return Author.Asset<FaceExpression>(path);
        }
    }

    /// <summary>Makes the object a face that can show all of these feelings.</summary>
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

    FaceExpression Build(string feeling)
    {
        (string eyes, string mouth, string? voice, int takes) = s_Expressions[feeling];
        FaceExpression expression = Author.Data<FaceExpression>($"{name}-{feeling}");
        expression.Meshes = [Shape(eyes, "eye", m_Shapes.Eye), Shape(eyes, "pupil", m_Shapes.Pupil), Shape(mouth, "mouth", m_Shapes.Mouth)];
        if (voice is not null)
        {
            string sound = speaker == "cat" ? s_Cat[voice] : $"voice-{speaker}-{voice}";
            expression.IsLoop = takes == 0;
            expression.Voiceovers = takes < 2 ? [Take(sound)] : [.. Enumerable.Range(1, takes).Select(take => Take($"{sound}-{take}"))];
        }
        return expression;
    }

    /// <summary>How these faces show what the common ones show: shape by shape, in their own drawing.</summary>
    public FaceVariant VariantOf(Faces common)
    {
        string path = PathOf("variant.asset");
        if (bench.Find(path) is null)
        {
            bench.Data(path, () =>
            {
                FaceVariant variant = Author.Data<FaceVariant>(name);
                (FaceExpression Common, FaceExpression Own)[] pairs = [.. s_Expressions.Keys.Where(HasVoice).Select(feeling => (common[feeling], this[feeling]))];
                variant.Common = [.. pairs.SelectMany(static pair => pair.Common.Meshes), .. common.Lids];
                variant.Own = [.. pairs.SelectMany(static pair => pair.Own.Meshes), .. Lids];
                return variant;
            });
        }
        return Author.Asset<FaceVariant>(path);
    }

    /// <summary>Whether somebody has the voice that a feeling needs: only cats purr.</summary>
    bool HasVoice(string feeling) => feeling != "purring" || speaker == "cat";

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

    string PathOf(string part) => $"content/playset/faces/{name}-{part}";
}
