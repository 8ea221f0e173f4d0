namespace Stagehand;

/// <summary>Many particles that appear at once, at a time of each round of their system.</summary>
[SceneData]
public readonly partial record struct ParticleBurst(float Time, int Count);
