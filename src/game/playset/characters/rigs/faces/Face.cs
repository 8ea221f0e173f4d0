using DezoAudio;
using DezoPlayset.Pieces;

namespace DezoPlayset.Rigs;

/// <summary>Marks components that work with a face.</summary>
public interface ISerializeFace;

/// <summary>Makes faces: gives the parts below it the shapes of an expression. It has the parts that it had at the first look.</summary>
public sealed partial class Face : Component
{
    Eye[]? m_Eyes;
    FacePart[]? m_Parts;
    float m_ExpressionTimestamp;

    /// <summary>What it shows now; none at first.</summary>
    public FaceExpression? Expression
    {
        get => field.OrNull();
        private set;
    }

    /// <summary>What is shown for a moment between two expressions, such as closed eyes.</summary>
    [SceneData] public partial FaceExpression? Transition { get; set; }

    /// <summary>How long it takes from one expression to the next, in seconds.</summary>
    [SceneData] public float TransitionDuration { get; set; }

    public IReadOnlyList<Eye> Eyes => OwnEyes;
    internal Eye[] OwnEyes => m_Eyes ??= this.FindAllOwn<Eye>();

    public Vector2 Position => Transform.Position.AsVector2();

    /// <summary>The seconds since the last expression was made; what is shown in between doesn't count.</summary>
    public float TimeSinceExpressionChange => Clock.Now - m_ExpressionTimestamp;

    public void ApplyExpression(FaceExpression? expression, bool skipAudio)
    {
        if (expression == Expression)
            return;
        if (!expression.Exists())
        {
            Log.Warning($"Attempt to apply a null FaceExpression was made on Face {this}", this);
            return;
        }
        if (!skipAudio && expression.Audio is { AudioClip: { } clip } audio && AudioManager.Instance?.Play(clip) is { } voice)
            voice.Volume = audio.Volume;
        foreach (FacePart part in m_Parts ??= this.FindAllOwn<FacePart>())
            part.Mesh = expression.GetMesh(part.Key);
        if (expression != Transition)
            m_ExpressionTimestamp = Clock.Now;
        Expression = expression;
    }

    protected override void Reset() => TransitionDuration = 0.3f;
}
