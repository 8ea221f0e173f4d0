namespace DezoApp;

/// <summary>Shows some things only on screens that are higher than wide, and others only where they aren't.</summary>
public sealed partial class UprightParts : Component
{
    bool? m_IsUpright;

    [SceneData] public List<SceneObject> Upright { get; set; } = [];
    [SceneData] public List<SceneObject> Wide { get; set; } = [];

    protected override void Enabled() => Update();

    protected override void Update()
    {
        if (m_IsUpright == UprightPlace.IsUpright)
            return;
        m_IsUpright = UprightPlace.IsUpright;
        foreach (SceneObject part in Upright)
            part.OrNull()?.IsActive = m_IsUpright.Value;
        foreach (SceneObject part in Wide)
            part.OrNull()?.IsActive = !m_IsUpright.Value;
    }
}
