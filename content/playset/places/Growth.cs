using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace Content.Playset;

/// <summary>Places where a new piece grows once the last one is gone: a tree, a basket without end.</summary>
static class Growth
{
    /// <summary>Chooses what grows at all places below the object.</summary>
    /// <param name="rarity">So many usual ones come before each rare one.</param>
    public static void Choose(SceneObject above, ListPieceSpawner usual, ListPieceSpawner rare, int rarity)
    {
        PieceSpawnerLists kinds = Author.Add<PieceSpawnerLists>(above);
        kinds.RegularSpawner = usual;
        kinds.SpecialSpawner = rare;
        kinds.SpecialRarity = rarity;
        Author.Add<PieceSpawnerDriver>(above);
    }

    /// <param name="anchor">The part of a piece by which it is held there.</param>
    /// <param name="delay">In seconds, once the last one is gone.</param>
    public static PieceSpawner AddPlace(SceneObject at, Sounds sounds, Type anchor, float delay)
    {
        Author.Add<Socket>(at);
        Author.Add<SocketSnapper>(at).AnchorTypeName = anchor.FullName!;
        Author.Add<DetachOnGrab>(at);
        // What hangs carries nobody.
        if (anchor == typeof(HangAnchor))
            Author.Add<PruneStackSize>(at);
        SocketScaleSpring growth = Author.Add<SocketScaleSpring>(at);
        (growth.Stiffness, growth.Damping) = (0.05f, 0.2f);
        PieceSpawner spawner = Author.Add<PieceSpawner>(at);
        (spawner.SpawnDelay, spawner.Audio) = (delay, sounds.Takes("pop"));
        return spawner;
    }
}
