using DezoAudio;
using DezoCore.Assignables;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>Begs for food that is held right before its character. Nobody begs while somebody else does.</summary>
public sealed partial class FoodCall : VoiceBehaviour, IAssignable<Face>
{
    /// <summary>The shortest time from one call to the next, in seconds.</summary>
    const float Patience = 3.5f;

    /// <summary>Whoever begged last.</summary>
    static readonly PerSession<FoodCall?> s_Speaker = new();

    float m_LastCall = float.NegativeInfinity;

    /// <summary>The face that lends the call its voice. Without one, the hungry face of whoever looks does.</summary>
    [SceneData] public partial FaceExpression? Expression { get; set; }
    [SceneData] public partial Face? Face { get; set; }

    /// <summary>How far food can be from the face, in scene units: what is farther away is meant for others.</summary>
    [SceneData] public float Reach { get; set; }

    [Find] partial ILookBehaviour? LookBehaviour { get; }

    public void Assign(Face value) => Face = value;

    public override void Activate() { }

    public override void UpdateBehaviour()
    {
        float now = Clock.Now;
        if (now - m_LastCall < Patience || s_Speaker.Value.OrNull()?.AudioPlayer is not null || LookBehaviour?.Target is not { IsActive: true } food || Face is not { } face
            || Vector2.Distance(food.Position, face.Position) > Reach || !LookTargetFocusMessage.IsTargetEdible(food))
            return;
        m_LastCall = now;
        s_Speaker.Value = this;
        base.Activate();
    }

    /// <summary>Forgets that this one begged last: its whole scene would be kept in memory until somebody else begs.</summary>
    protected override void Destroyed()
    {
        if (s_Speaker.Value == this)
            s_Speaker.Value = null;
    }

    protected override AudioPlayer? Begin() => Play((Expression ?? Find<LookBehaviour>()?.HungryExpression)?.NextAudio().AudioClip, isLoop: false);
}
