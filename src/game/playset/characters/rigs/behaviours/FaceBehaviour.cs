namespace DezoPlayset.Rigs.Behaviours;

/// <summary>
/// Makes a face while it is active: the one that it is told, or else one of its list. The old face stays for half of the
/// transition, and what the face shows in between for the other half.
/// </summary>
public sealed partial class FaceBehaviour : Component, IRigBehaviour, ISerializeFace
{
    public enum FaceExpressionMode
    {
        /// <summary>One after the other.</summary>
        Cycle = 0,
        /// <summary>By chance, never the same twice in a row.</summary>
        Random = 1,
    }

    float m_TimeActivated;

    /// <summary>The face that is made, told from outside or taken from the list; none after the end.</summary>
    public FaceExpression? Expression
    {
        get => field.OrNull();
        set;
    }

    [SceneData] public partial Face? Face { get; set; }
    [SceneData] public FaceExpressionMode ExpressionMode { get; set; }

    /// <summary>Whether the face is made without its own sound, since somebody else lends it a voice, or nobody does.</summary>
    [SceneData] public bool IgnoreAudio { get; set; }

    [SceneData]
    public FaceExpression?[] Expressions
    {
        get;
        set
        {
            field = value;
            ExpressionIndex = Math.Clamp(ExpressionIndex, -1, value.Length - 1);
        }
    } = [];

    /// <summary>The place in the list of the expression that was taken last; -1 before the first.</summary>
    public int ExpressionIndex { get; private set; } = -1;

    public float TimeSinceActivated => Clock.FixedNow - m_TimeActivated;

    public void Activate()
    {
        if (Face is null)
            return;
        Expression ??= NextExpression();
        m_TimeActivated = Clock.FixedNow;
    }

    /// <summary>Shows the same feeling as another one, by its place in the list: each character has expressions of its own.</summary>
    public void TakeOver(IRigBehaviour other)
    {
        FaceBehaviour theirs = (FaceBehaviour)other;
        ExpressionIndex = Math.Min(theirs.ExpressionIndex, Expressions.Length - 1);
        Expression = Expressions.ElementAtOrDefault(ExpressionIndex);
        m_TimeActivated = theirs.m_TimeActivated;
        UpdateBehaviour();
    }

    public void UpdateBehaviour()
    {
        if (Face is not { } face || Expression is not { } expression)
            return;
        if (TimeSinceActivated > face.TransitionDuration)
            face.ApplyExpression(expression, IgnoreAudio);
        else if (TimeSinceActivated > face.TransitionDuration / 2 && face.Transition is { } transition)
            face.ApplyExpression(transition, IgnoreAudio);
    }

    public void Deactivate() => Expression = null;

    FaceExpression? NextExpression()
    {
        if (Expressions.Length == 0)
            return null;
        int step = ExpressionMode == FaceExpressionMode.Random ? Chance.Range(1, Expressions.Length) : 1;
        ExpressionIndex = (ExpressionIndex + step) % Expressions.Length;
        return Expressions[ExpressionIndex];
    }
}
