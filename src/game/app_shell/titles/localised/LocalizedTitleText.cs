using System.Collections;
using DezoLocalization;

namespace Velquist;

/// <summary>Shows the title's letters in the player's language and lets their colour come in.</summary>
public sealed partial class LocalizedTitleText : Component
{
    const float AlmostEqual = 1e-10f;

    [SceneData] internal LocalizedTemplateReference? m_LocalizedTitleMap;
    [SceneData] internal Material? m_Material;

    /// <summary>The name of the material's property for the colour.</summary>
    [SceneData] internal string m_ColorProperty = "_Color";

    [SceneData] internal Color m_StartColor;
    [SceneData] internal Color m_EndColor;

    /// <summary>In seconds, counted in fixed steps: one for each frame.</summary>
    [SceneData] internal float m_FadeDuration;

    public int ColorPropertyID { get; private set; }
    public SceneObject? CurrentText { get; private set; }
    public Routine? FadingProcess { get; private set; }
    public Routine? LoadingProcess { get; private set; }
    public PropertyBlock MaterialPropertyBlock { get; } = new();

    public void RefreshText()
    {
        LoadingProcess?.Stop();
        LoadingProcess = null;
        if (m_LocalizedTitleMap is null)
            return;
        ClearText();
        // A text that was loaded before is there at once: its routine has ended when the call returns.
        LoadingProcess = StartRoutine(AwaitRequestAsync(m_LocalizedTitleMap.LoadAsync())) is { HasEnded: false } loading ? loading : null;
    }

    public void ClearText()
    {
        CurrentText.OrNull()?.DestroyNow();
        CurrentText = null;
    }

    public void InstantiateText(SceneObject? template)
    {
        if (!template.Exists())
            return;
        CurrentText = template.Copy(SceneObject);
        CurrentText.IsLeftOutOfCopies = true;
        FadeText(CurrentText);
    }

    public void FadeText(SceneObject? text)
    {
        FadingProcess?.Stop();
        FadingProcess = null;
        if (m_Material is null || text.OrNull()?.Find<MeshRenderer>() is not { } renderer)
            return;
        renderer.SharedMaterial = m_Material;
        renderer.GetProperties(MaterialPropertyBlock);
        // A fade that has nothing to do has ended when the call returns.
        FadingProcess = StartRoutine(FadeTextAsync(renderer, m_StartColor, m_EndColor, m_FadeDuration)) is { HasEnded: false } fade ? fade : null;
    }

    public void SetTextColor(MeshRenderer renderer, Color color)
    {
        MaterialPropertyBlock.SetColor(ColorPropertyID, color);
        renderer.SetProperties(MaterialPropertyBlock);
    }

    public Color GetTextColor() => MaterialPropertyBlock.GetColor(ColorPropertyID);

    protected override void Wake() => ColorPropertyID = ShaderProperty.Id(m_ColorProperty);

    protected override void Enabled()
    {
        Locale.OnLocaleDidChange -= OnLocalChange;
        Locale.OnLocaleDidChange += OnLocalChange;
        RefreshText();
    }

    protected override void Disabled() => Locale.OnLocaleDidChange -= OnLocalChange;

    void OnLocalChange(Locale previous, Locale current) => RefreshText();

    IEnumerator AwaitRequestAsync(LocalizedResourceReferenceLoaderRequest<SceneObject> request)
    {
        yield return request;
        LoadingProcess = null;
        InstantiateText(request.asset);
    }

    IEnumerator FadeTextAsync(MeshRenderer renderer, Color from, Color to, float duration)
    {
        SetTextColor(renderer, duration > 0 ? from : to);
        for (float time = 0; Vector4.DistanceSquared(GetTextColor(), to) >= AlmostEqual;)
        {
            time += Clock.FixedDelta;
            SetTextColor(renderer, Color.Lerp(from, to, Math.Clamp(time / duration, 0, 1)));
            yield return null;
        }
        FadingProcess = null;
    }
}
