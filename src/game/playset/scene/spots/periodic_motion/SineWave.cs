namespace DezoPlayset.Spots.PeriodicMotion.Utils;

/// <param name="Frequency">How many rounds the wave goes while x grows by 1.</param>
/// <param name="Phase">The part of a round at which it begins.</param>
[SceneData]
public readonly partial record struct SineWave(float Amplitude, float Frequency, float Phase)
{
    public float Evaluate(float x) => Amplitude * MathF.Sin(MathF.Tau * (Frequency * x + Phase));
}
