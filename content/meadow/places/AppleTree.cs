using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Effects;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;
using Packer.Art;

namespace Content.Meadow;

/// <summary>The apple tree. Where an apple was picked another one grows, and every sixth is a slice of cake.</summary>
static class AppleTree
{
    /// <summary>Where the apples hang, in units of the drawing "meadow".</summary>
    static readonly (float X, float Y)[] s_Stalks = [(3580, 332), (3666, 334), (3480, 384), (3726, 396), (3548, 434), (3638, 428)];

    public static void AddTo(MeadowKit kit)
    {
        Site site = new(kit, "apple tree");
        SceneObject trunk = site.AddLayer("fruit tree", 3590, 634);
        ArtPart drawn = kit.Standing("fruit-tree");
        site.Draw(trunk, drawn, "fruit-tree-shadow", "fruit-tree-trunk", "mouse-doorway", "mouse-door");
        Owl.AddTo(kit, trunk);
        site.Draw(trunk, drawn, "fruit-tree-crown", "fruit-tree-ladder");
        Springs.Give(trunk, 3.6f);
        SceneObject tree = PlaysetStage.AddLayer("apples", trunk);
        Growth.Choose(tree, Kinds.AddSpawner(tree, "apple"), Kinds.AddSpawner(tree, "cake-slice"), 5);
        // Many can lie about before none grows any more.
        kit.Toys.Stock("apple", 12);
        kit.Toys.Stock("cake-slice", 3);
        // Whoever picks an apple shakes the tree, and so does a new one.
        ParticlesOnGrab shaken = Author.Add<ParticlesOnGrab>(tree);
        shaken.TriggerOnGrab = ParticleTrigger.TriggerType.Play;
        shaken.ParallaxParticles = Bursts.Add(kit.Bench, kit.Stage, tree, "Shower", new(0.1f, 1.8f));
        foreach ((float x, float y) in s_Stalks)
        {
            SceneObject stalk = site.AddLayer("stalk", x, y);
            Growth.AddPlace(stalk, kit.Sounds, typeof(HangAnchor), delay: 2).Particles = shaken.ParallaxParticles;
            stalk.Transform.SetParent(tree.Transform);
            kit.Stage.Supply.Place("apple", stalk.Find<Socket>()!, default);
            shaken.GrabbableSockets = [.. shaken.GrabbableSockets, stalk.Find<Socket>()];
        }
        // Whoever stands at its door stands in front of the crown and the apples.
        AddMouse(kit, site.AddLayer("foot of the tree", 3590, 634));
    }

    /// <summary>Adds the mouse behind the door, which is never seen, loves cookies, and says thank you with something else to eat.</summary>
    static void AddMouse(MeadowKit kit, SceneObject trunk)
    {
        SceneObject step = PlaysetStage.AddLayer("mouse's doorstep", trunk);
        MapPieceSpawnerDriver mouse = Swaps.Add(step, new(0.02f, -0.06f), 1, input: null, kit.Sounds.Takes("munch"));
        Kinds.MapToAny(Swaps.MapOf(mouse), "cookie", "berry", "pear", "carrot");
        // It can be heard at its door.
        SceneObject door = kit.Scenery["mouse-door"];
        StretchSpring knock = Springs.Squash(door, 0.3f);
        kit.Answers.Add(door.Find<MeshFilter>()!.SharedMesh!.Bounds, door, knock, "voice-rabbit-giggle");
        MachineWork work = Author.Add<MachineWork>(step);
        work.Machine = mouse;
        work.Body = knock;
        work.Shake = 0.05f;
    }
}
