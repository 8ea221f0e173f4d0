namespace PaperTheatre.Painting;

/// <summary>The brush that a finger holds while it paints. Its tip is its origin, and it leans after the hand.</summary>
public sealed partial class HeldBrush : Component
{
    /// <summary>How far the brush leans, in degrees: for each unit that it goes sideways in a frame, and at most. Then the part of the way there that it leans in each frame.</summary>
    const float LeanPerUnit = 60, Lean = 14, Haste = 0.15f;

    readonly PropertyBlock m_Color = new();
    float m_Lean;

    /// <summary>One for each kind of brush; only one of them is seen.</summary>
    [SceneData] public SceneObject[] Kinds { get; set; } = [];

    /// <summary>What shows the colour on each kind of brush.</summary>
    [SceneData] public Renderer[] Paints { get; set; } = [];

    public void Hold(Vector3 place, int kind, Color color)
    {
        float way = SceneObject.IsActive ? place.X - Transform.Position.X : 0;
        m_Lean = float.Lerp(m_Lean, Math.Clamp(way * LeanPerUnit, -Lean, Lean), Haste);
        Transform.Position = place with { Z = Transform.Position.Z };
        Transform.LocalAngles = new(0, 0, m_Lean);
        m_Color.SetColor(ShaderProperty.Color, color);
        Paints[kind].SetProperties(m_Color);
        for (int i = 0; i < Kinds.Length; i++)
            Kinds[i].IsActive = i == kind;
        SceneObject.IsActive = true;
    }

    public void PutAway() => SceneObject.IsActive = false;
}
