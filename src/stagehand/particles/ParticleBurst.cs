namespace Stagehand;

/// <summary>Many particles at once, at a time of each round.</summary>
[SceneData]
public readonly partial record struct ParticleBurst(float Time, int Count);
