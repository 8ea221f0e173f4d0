using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Effects;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;

namespace DezoPlayset.Pieces;

/// <summary>
/// Lets a new piece grow in its socket some time after the last one was taken. Its kind comes from the lists on its object or
/// above it.
/// </summary>
public sealed partial class PieceSpawner : Component
{
    readonly List<Func<bool>> m_Conditions = [];

    /// <summary>Called after each attempt; there is no piece when none was left.</summary>
    public event Action<PieceSpawner, IPiece?>? OnSpawnedPiece;

    /// <summary>How long it takes until a new piece grows, in seconds.</summary>
    [SceneData] public float SpawnDelay { get; set; }
    [SceneData] public partial ParallaxParticles? Particles { get; set; }
    [SceneData] public partial SceneObject? Audio { get; set; }

    /// <summary>The distance to the left or right of the origin up to which the sound keeps its full volume, in scene units.</summary>
    [SceneData] public float AudioRolloffDistance { get; set; } = 5;
    [SceneData] public Vector2 AudioRolloffOrigin { get; set; }

    [FindBelow] public partial Socket? Socket { get; }
    [FindAbove] public partial PieceSpawnerLists? Spawner { get; }
    [Find] public partial SocketScaleSpring? Spring { get; }

    public SocketSnapper? Snapper => SocketSnapper.FindInstance(Socket);

    /// <summary>For how long all conditions for a new piece have held since the last one, in seconds.</summary>
    public float TimeSinceSpawn { get; set; }

    /// <summary>The conditions that all have to hold before a new piece grows.</summary>
    public IReadOnlyList<Func<bool>> Conditions => m_Conditions;

    public void AddCondition(Func<bool> condition) => m_Conditions.Add(condition);
    public void RemoveCondition(Func<bool> condition) => m_Conditions.Remove(condition);

    public bool PassesAllConditions()
    {
        foreach (Func<bool> condition in m_Conditions)
        {
            if (!condition())
                return false;
        }
        return true;
    }

    public bool EmptySocketCondition() => Socket is { IsEmpty: true };

    public void UpdateScale() => Spring?.UpdateSpring();

    public void UpdateSpawn()
    {
        if (!PassesAllConditions())
            return;
        TimeSinceSpawn += Clock.FixedDelta;
        if (TimeSinceSpawn <= SpawnDelay)
            return;
        IPiece? piece = Spawner?.Spawn();
        AttachPiece(piece);
        TimeSinceSpawn = 0;
        OnSpawnedPiece?.Invoke(this, piece);
    }

    public void AttachPiece(IPiece? piece)
    {
        if (piece is null || Socket is not { } socket)
            return;
        // From below, so that whatever carries the socket feels it coming.
        AlignableUtil.GetAlignable(piece)?.AlignAnchorWithPoint(AlignableUtil.GetAnchor(piece, Snapper?.AnchorType), socket.Position - Vector2.UnitY);
        socket.Attach(piece);
        if (Spring is { } spring)
            (spring.Scale, spring.Velocity) = (0, 0);
        PlayAudio();
        Particles?.Play();
    }

    public void PlayAudio() => AudioUtil.PlayAudio(Audio, AudioUtil.LoudnessAt(Socket?.Position.X ?? 0, AudioRolloffOrigin, AudioRolloffDistance));

    public void ResetScale()
    {
        if (Spring is { } spring)
            (spring.Scale, spring.Velocity) = (1, 0);
    }

    public void ResetSpawnTimer() => TimeSinceSpawn = 0;

    protected override void Wake() => AddCondition(EmptySocketCondition);

    [ListensTo(nameof(Socket))]
    void OnDidAttach(Socket socket, ISocketable piece) => ResetScale();

    [ListensTo(nameof(Socket))]
    void OnDidDetach(Socket socket, ISocketable piece)
    {
        ResetScale();
        ResetSpawnTimer();
    }
}

/// <summary>Lets a spawner make only so many pieces.</summary>
public sealed partial class PieceSpawnCountCondition : Component
{
    [SceneData, FindBelow] public partial PieceSpawner? PieceSpawner { get; set; }
    [SceneData] public int SpawnCountLimit { get; set; }

    /// <summary>How often the spawner has tried to make a piece, also when none was left.</summary>
    public int SpawnCount { get; set; }

    public bool SpawnLimitCondition() => SpawnCount < SpawnCountLimit;

    protected override void Enabled() => PieceSpawner?.AddCondition(SpawnLimitCondition);
    protected override void Disabled() => PieceSpawner?.RemoveCondition(SpawnLimitCondition);

    [ListensTo(nameof(PieceSpawner))]
    void OnSpawnedPiece(PieceSpawner spawner, IPiece? piece) => SpawnCount++;
}

/// <summary>Steps all spawners on its object and below it.</summary>
public sealed class PieceSpawnerDriver : SpotDriver
{
    PieceSpawner[]? m_PieceSpawners;

    /// <summary>The spawners, as they were at the first look.</summary>
    public PieceSpawner[] PieceSpawners => m_PieceSpawners ??= FindAllBelow<PieceSpawner>();

    public override void UpdateDriver()
    {
        foreach (PieceSpawner spawner in PieceSpawners)
        {
            if (!spawner.Exists())
                continue;
            spawner.UpdateScale();
            spawner.UpdateSpawn();
        }
    }
}
