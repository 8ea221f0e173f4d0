namespace DezoStore;

/// <summary>Makes a card smaller where the screen is too low or too narrow for it, instead of cutting it off.</summary>
public sealed partial class FitsIntoPage : Component
{
    /// <summary>The room that stays free around the card, in units of the canvas.</summary>
    [SceneData] internal float m_Margin = 16;
    (int, int) m_FittedTo = (-1, -1);

    protected override void Start() => Fit();

    protected override void LateUpdate() => Fit();

    void Fit()
    {
        if (Transform.Parent is not { } page || m_FittedTo == (page.RectVersion, Transform.RectVersion))
            return;
        m_FittedTo = (page.RectVersion, Transform.RectVersion);
        Vector2 room = (page.Size - new Vector2(2 * m_Margin)) / Vector2.Max(Transform.Size, Vector2.One);
        float scale = Math.Clamp(Math.Min(room.X, room.Y), 0.1f, 1);
        Transform.LocalScale = new(scale, scale, 1);
    }
}
