using DezoPlayset.Spots.Common;

namespace DezoPlayset.Spots.Water;

/// <summary>The wave that runs along a strip of water.</summary>
public sealed class PondWave : ShaderWave;

/// <summary>Moves the waves below it. It is for water in which nothing floats.</summary>
public sealed class PondWaveDriver : SpotDriver
{
    PondWave[]? m_Waves;

    public override void UpdateDriver()
    {
        foreach (PondWave wave in m_Waves ??= FindAllBelow<PondWave>())
            wave.OrNull()?.UpdateWave();
    }
}
