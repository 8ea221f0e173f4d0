using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Effects;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using Packer.Art;

namespace Content.Meadow;

/// <summary>Where an apple was picked another one grows, and every sixth is a slice of cake.</summary>
static class AppleTree
{
    /// <summary>Where they hang.</summary>
    static readonly (float X, float Y)[] s_Stalks = [(3580, 332), (3666, 334), (3480, 384), (3726, 396), (3548, 434), (3638, 428)];

    public static void AddTo(Materials materials)
    {
        Site site = new(materials, "apple tree");
        SceneObject trunk = site.AddLayer("fruit tree", 3590, 634);
        ArtPart drawn = materials.Standing("fruit-tree");
        site.Draw(trunk, drawn, "fruit-tree-shadow", "fruit-tree-trunk", "mouse-doorway", "mouse-door");
        Sky.AddOwl(materials, trunk);
        site.Draw(trunk, drawn, "fruit-tree-crown", "fruit-tree-ladder");
        SceneObject tree = site.AddLayer("apples", 0, 0);
        PieceSpawnerLists kinds = Author.Add<PieceSpawnerLists>(tree);
        (kinds.RegularSpawner, kinds.SpecialSpawner, kinds.SpecialRarity) = (Kinds.AddSpawner(tree, "apple"), Kinds.AddSpawner(tree, "cake-slice"), 5);
        Author.Add<PieceSpawnerDriver>(tree);
        // Many can lie about before none grows any more.
        materials.Toys.Stock("apple", 12);
        materials.Toys.Stock("cake-slice", 3);
        // Whoever picks an apple shakes the tree, and so does a new one.
        ParticlesOnGrab shaken = Author.Add<ParticlesOnGrab>(tree);
        shaken.TriggerOnGrab = ParticleTrigger.TriggerType.Play;
        shaken.ParallaxParticles = Bursts.Add(materials.Bench, materials.Stage, tree, "Shower", new(36, -4.5f));
        foreach ((float x, float y) in s_Stalks)
        {
            Socket stalk = AddStalk(materials, site.AddLayer("stalk", x, y));
            stalk.Transform.SetParent(tree.Transform);
            materials.Stage.Supply.Place("apple", stalk, default);
            stalk.Find<PieceSpawner>()!.Particles = shaken.ParallaxParticles;
            shaken.GrabbableSockets = [.. shaken.GrabbableSockets, stalk];
        }
    }

    static Socket AddStalk(Materials materials, SceneObject at)
    {
        Socket stalk = Author.Add<Socket>(at);
        Author.Add<SocketSnapper>(at).AnchorTypeName = typeof(HangAnchor).FullName!;
        Author.Add<DetachOnGrab>(at);
        SocketScaleSpring growth = Author.Add<SocketScaleSpring>(at);
        (growth.Stiffness, growth.Damping) = (0.05f, 0.2f);
        PieceSpawner spawner = Author.Add<PieceSpawner>(at);
        (spawner.SpawnDelay, spawner.Audio) = (2, materials.Sounds.Takes("pop"));
        return stalk;
    }
}
