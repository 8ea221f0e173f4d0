using System.Xml.Linq;

namespace Content.Intro;

/// <summary>The star as a puppet: the parts of the last picture of the drawing, moved in their joints.</summary>
sealed class LittleStar
{
    /// <summary>How much larger the star is than it is drawn: the pictures have half the size of the screen.</summary>
    const float DrawnSize = 2;

    /// <summary>The thickness of its paper, which always shows below, however the star is turned.</summary>
    const float Thickness = 8;

    static readonly Color s_Paper = Color.Parse("#F6C445"), s_Edge = Color.Parse("#C79E44");
    static readonly Color s_Back = Color.Parse("#F08A4B"), s_BackEdge = Color.Parse("#C27248");

    /// <summary>Where the tip folds: a point of the line, and the way beyond it.</summary>
    static readonly Vector2 s_FoldAt = new(0, -46), s_FoldAway = Vector2.Normalize(new(0.25f, -1));

    readonly Limb m_Tip, m_ArmLeft, m_ArmRight, m_LegLeft, m_LegRight;
    readonly Sketch m_Middle, m_Cheeks, m_Smile, m_Oh, m_Eye, m_ClosedEye;
    readonly Vector2 m_EyeLeft, m_EyeRight, m_Mouth;

    /// <summary>A ray of the star: its outline, and the shaded side of its crease.</summary>
    readonly record struct Limb(Sketch Outline, Sketch Crease, Vector2 Joint);

    public LittleStar(XElement pictures)
    {
        m_Tip = Read("tip");
        m_ArmLeft = Read("arm-left");
        m_ArmRight = Read("arm-right");
        (m_LegLeft, m_LegRight) = (Read("leg-left"), Read("leg-right"));
        m_Middle = Part("5-star-middle");
        m_Cheeks = new(Part("5-star-face").Shapes[^2..]);
        (m_Eye, m_ClosedEye) = (Part("5-star-eye-left"), Part("4-star-eye-left").Turn(-7));
        (m_Smile, m_Oh) = (Part("5-star-mouth"), Part("2-star-mouth").Move(new(3, 16)));
        m_EyeLeft = Place("5-star-eye-left");
        m_EyeRight = Place("5-star-eye-right");
        m_Mouth = Place("5-star-mouth");

        Sketch Part(string name) => Sketch.Of(pictures, $"intro-{name}").Stretch(DrawnSize);
        Vector2 Place(string name) => Sketch.PlaceOf(pictures, $"intro-{name}") * DrawnSize;
        Limb Read(string name)
        {
            Sketch all = Part($"5-star-{name}");
            return new(new([all.Shapes[1]]), new([all.Shapes[2]]), Place($"5-star-{name}"));
        }
    }

    /// <summary>Where the star's right hand is in a pose, at the end of the arm.</summary>
    public Vector2 HandOf(StarPose pose)
    {
        Sketch end = new Sketch([new("M", [new(68, -46)], s_Paper)]).Turn(pose.ArmRight).Move(m_ArmRight.Joint);
        return Stand(end, pose).Shapes[0].Points[0];
    }

    public Sketch Draw(StarPose pose)
    {
        Sketch star = Sketch.Empty;
        Add(m_LegRight, pose.LegRight);
        Add(m_LegLeft, pose.LegLeft);
        Add(m_ArmRight, pose.ArmRight);
        Add(m_ArmLeft, pose.ArmLeft);
        AddTip(pose.Tip, pose.Fold);
        star += Stand(m_Middle, pose);
        star += Stand(DrawFace(pose).Move(pose.Look), pose);
        return star + DrawFlap(pose);

        void Add(Limb limb, float turn) => AddPaper(limb.Outline.Turn(turn).Move(limb.Joint), limb.Crease.Turn(turn).Move(limb.Joint), s_Edge);

        void AddTip(float turn, float fold)
        {
            Sketch outline = m_Tip.Outline, crease = m_Tip.Crease;
            if (fold > 0)
                (outline, crease) = (outline.Cut(4).Bend(point => Folded(point, fold, false)), crease.Cut(4).Bend(point => Folded(point, fold, false)));
            AddPaper(outline.Turn(turn).Move(m_Tip.Joint), crease.Turn(turn).Move(m_Tip.Joint), s_Edge);
        }

        void AddPaper(Sketch outline, Sketch crease, Color edge)
        {
            outline = Stand(outline, pose);
            star += outline.Move(new(0, Thickness * pose.Size)).Paint(_ => edge) + outline + Stand(crease, pose);
        }

        Sketch DrawFlap(StarPose pose)
        {
            if (pose.Fold <= 0.5f)
                return Sketch.Empty;
            Sketch flap = Stand(m_Tip.Outline.Cut(4).Bend(point => Folded(point, pose.Fold, true)).Turn(pose.Tip).Move(m_Tip.Joint), pose);
            return flap.Move(new(0, 0.6f * Thickness * pose.Size)).Paint(_ => s_BackEdge) + flap.Paint(_ => s_Back);
        }
    }

    static Sketch Stand(Sketch part, StarPose pose)
    {
        float width = pose.Size / MathF.Sqrt(pose.Height), height = pose.Size * pose.Height;
        return part.Turn(pose.Turn).Stretch(width, height).Move(pose.Place);
    }

    Sketch DrawFace(StarPose pose)
    {
        Sketch eye = pose.Eyes > 0.3f ? m_Eye.Stretch(1, pose.Eyes) : m_ClosedEye;
        return m_Cheeks + eye.Move(m_EyeLeft) + eye.Move(m_EyeRight) + Sketch.Between(m_Smile, m_Oh, pose.Wonder).Move(m_Mouth);
    }

    /// <summary>Where a point of the folded tip is: either in what is left standing, or in the flap that has come over to the front. The rest lies on the line.</summary>
    static Vector2 Folded(Vector2 point, float fold, bool isFlap)
    {
        float beyond = Vector2.Dot(point - s_FoldAt, s_FoldAway), way = MathF.Cos(fold * MathF.PI);
        float now = isFlap ? MathF.Max(beyond, 0) * MathF.Min(way, 0) : beyond > 0 ? beyond * MathF.Max(way, 0) : beyond;
        return point + (now - beyond) * s_FoldAway;
    }
}
