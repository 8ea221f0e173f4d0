using System.Collections;
using DezoEasing;

namespace Quillory.Environment.Weather;

/// <summary>Lets it snow. When it stops, the flakes that are still in the air fade.</summary>
public sealed class SnowWeatherElement : WeatherElement
{
    /// <summary>In seconds.</summary>
    const float FadeDuration = 1;

    ParticleSystem[]? m_ParticleSystems;
    ParticleRenderer[]? m_ParticleSystemRenderer;

    public override WeatherElementType Type => WeatherElementType.Snow;

    ParticleSystem[] ParticleSystems => m_ParticleSystems ??= FindAllBelow<ParticleSystem>();
    ParticleRenderer[] ParticleSystemRenderers => m_ParticleSystemRenderer ??= FindAllBelow<ParticleRenderer>();

    protected override void Begin()
    {
        // Snow that comes back while the last is fading would fade and end with it.
        StopRoutines(nameof(FadeOutSnowParticles));
        SetParticleSystemsRenderersAlpha(1);
        TurnOnSnowParticles();
    }

    protected override void End() => StartRoutine(FadeOutSnowParticles());

    void TurnOnSnowParticles()
    {
        foreach (ParticleSystem system in ParticleSystems)
        {
            if (system is { IsGone: false, IsPlaying: false })
                system.Play();
        }
    }

    void TurnOffSnowParticles()
    {
        foreach (ParticleSystem system in ParticleSystems)
        {
            if (system is not { IsGone: false, IsStopped: false })
                continue;
            system.Stop();
            system.Clear();
        }
    }

    IEnumerator FadeOutSnowParticles()
    {
        for (float elapsed = 0; elapsed < FadeDuration; elapsed += Clock.Delta)
        {
            SetParticleSystemsRenderersAlpha(Sine.EaseOut(1, 0, elapsed / FadeDuration));
            yield return null;
        }
        TurnOffSnowParticles();
        yield return null;
        SetParticleSystemsRenderersAlpha(1);
    }

    void SetParticleSystemsRenderersAlpha(float alpha)
    {
        foreach (ParticleRenderer renderer in ParticleSystemRenderers)
        {
            if (renderer.OrNull()?.Material is { } material)
                material.Color = material.Color with { A = alpha };
        }
    }
}
