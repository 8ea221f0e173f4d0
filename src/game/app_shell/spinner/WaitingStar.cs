using DezoMesh;
using Stagehand.UI;

namespace DezoApp;

/// <summary>
/// What is seen while something loads: the little star winds up its snail. It comes so slowly that nobody sees it where all is
/// ready soon; where it was seen, it doesn't vanish but drives off.
/// </summary>
public sealed partial class WaitingStar : Component
{
    const float Comes = 0.6f, IsThere = 1.8f, SecondsToVanish = 0.2f;

    /// <summary>When the percentage begins to come, and when it is fully there, in seconds. Children read no numbers; grown-ups wonder after a while.</summary>
    const float NumberComes = 5, NumberIsThere = 6;

    /// <summary>The depth of <see cref="Screen"/> while the star leaves, above the cameras of the transitions.</summary>
    const float DepthWhenLeaving = 110;

    readonly GlassPicture m_Picture = new();
    float m_Since, m_Opacity;
    bool m_IsLeaving;

    /// <summary>The camera that sees the star. It is off: it draws only when it is asked to.</summary>
    [SceneData] public Camera Eye { get; set; }

    /// <summary>The camera over whose view the picture of the star lies. It sees nothing itself.</summary>
    [SceneData] public Camera Screen { get; set; }

    [SceneData] public MeshAnimator Winding { get; set; }
    [SceneData] public MeshAnimator Off { get; set; }
    [SceneData] public partial Label? Number { get; set; }

    /// <summary>
    /// Ends the waiting, when all is ready. A star that is half seen just vanishes; otherwise it stays, wherever the spinner goes, until it
    /// has driven out of sight.
    /// </summary>
    /// <param name="home">The object below which the star goes on when the spinner is gone; none is the scene itself.</param>
    public void Leave(Transform? home)
    {
        if (m_Opacity <= 0)
            return;
        Transform.SetParent(home);
        (m_IsLeaving, Screen.Depth) = (true, DepthWhenLeaving);
        Number?.IsEnabled = false;
        if (m_Opacity < 0.5f)
            return;
        Winding.SceneObject.IsActive = false;
        Off.SceneObject.IsActive = true;
        Off.Play(0);
    }

    protected override void Update()
    {
        m_Since += Clock.Delta;
        if (!m_IsLeaving)
            m_Opacity = Part(Comes, IsThere);
        else if (Off.IsPlaying)
            m_Opacity = Math.Min(1, m_Opacity + Clock.Delta / SecondsToVanish);
        else if ((m_Opacity -= Clock.Delta / SecondsToVanish) <= 0)
            SceneObject.Destroy();
        if (Number is { } number && m_Since < NumberIsThere + 1)
            number.Color = number.Color.WithAlpha(Part(NumberComes, NumberIsThere));
    }

    protected override void AfterRender(Camera camera)
    {
        if (camera != Screen || m_Opacity <= 0)
            return;
        m_Picture.Take(Eye);
        m_Picture.Draw(m_Opacity);
    }

    protected override void Destroyed() => m_Picture.Dispose();

    float Part(float from, float to) => Math.Clamp((m_Since - from) / (to - from), 0, 1);
}
