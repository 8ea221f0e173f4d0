using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Trash;
using Packer.Art;

namespace Content.Meadow;

/// <summary>The trash can, which eats: what lies on its tongue sinks into its body, the lid closes, it thinks, and it burps.</summary>
static class TrashCan
{
    /// <summary>How high above the ground the tongue lies.</summary>
    const float Mouth = 1.3f;

    /// <returns>The tongue.</returns>
    public static Socket AddTo(MeadowKit kit)
    {
        SceneObject can = new Site(kit, "trash can").AddLayer("trash can", 3720, 752);
        SceneObject body = PlaysetStage.AddLayer("can", can);
        ArtPart drawing = kit.Life("trash");
        SceneObject back = PlaysetStage.AddLayer("back", body), tongue = PlaysetStage.AddLayer("tongue", body, new(0, Mouth));
        SceneObject front = PlaysetStage.AddLayer("front", body), lids = PlaysetStage.AddLayer("lids", body);
        SceneObject Place(string part, SceneObject on) => kit.Bench.PlaceWhole(drawing[part], on);
        Place("trash-shadow", back);
        Place("trash-platform", back);
        SceneObject open = Place("trash-lid-0", back);
        Place("trash-mouth", back);
        Place("trash-tongue", tongue).Transform.LocalPosition = default;
        SceneObject belly = Place("trash-body", front), tip = Place("trash-tongue-tip", front);

        StretchSpring squash = Springs.Squash(body, 2.2f);
        Stretchable stretching = Author.Add<Stretchable>(can);
        stretching.UnstretchedSize = 2.2f;
        kit.Answers.Add(drawing["trash-body"].ToSingleMesh()!.Bounds, belly, squash, "trash-lid");

        Author.Add<Moveable>(tongue);
        Socket socket = Stacks.AddPlace(tongue);
        Author.Add<DetachOnGrab>(tongue);
        Author.Add<EatsToys>(tongue);
        Author.Add<SnappingForce>(can).ForceClamp = 0.08f;
        TrashDriver driver = Author.Add<TrashDriver>(can);
        driver.Mass = 1;
        driver.SpringStiffness = 0.12f;
        driver.SpringDamping = 0.3f;
        driver.Delay = 0.35f;
        driver.AnticipationTime = 0.25f;
        driver.PrincipalTime = 0.35f;
        driver.RecoveryTime = 0.7f;
        driver.AnticipationDistance = 0.16f;
        driver.Stretchable = stretching;
        driver.StretchResponse = 0.5f;
        driver.StretchLimit = 0.16f;
        driver.TeeterResponse = 0.15f;
        driver.Audio = kit.Sounds.Takes("trash-burp");
        driver.Spared = Kinds.AddList(can, [.. CrewPieces.Belongings]);
        // Down before the can, and not as far as the mouse's door.
        driver.Toss = new(-0.028f, 0.2f);

        TrashLid lid = Author.Add<TrashLid>(can);
        lid.Can = driver;
        lid.Tongue = tip;
        lid.Throat = 0.6f;
        lid.StepsUntilOpen = 24;
        lid.LandAudio = kit.Sounds.Takes("plop");
        lid.Lids = [open, AddLid(kit, lids, "trash-lid-1", squash), AddLid(kit, lids, "trash-lid-2", squash)];
        // Who stands behind it isn't seen.
        Bounds shape = Shapes.Around([drawing["trash-body"], drawing["trash-lid-0"]]);
        BoxCollider2D area = Author.Add<BoxCollider2D>(can);
        (area.Center, area.Size) = (shape.Center.AsVector2(), shape.Size.AsVector2());
        Author.Add<SocketBlocker>(can).AllowsEating = true;
        driver.Particles = Bursts.Add(kit.Bench, kit.Stage, body, "Dust", new(0, 1.3f));
        return socket;
    }

    static SceneObject AddLid(MeadowKit kit, SceneObject on, string frame, StretchSpring squash)
    {
        SceneObject lid = kit.Bench.PlaceWhole(kit.Life(frame), on);
        (lid.Transform.LocalPosition, lid.IsActive) = (new(0, 1.32f, 0), false);
        kit.Answers.Add(lid.Find<MeshFilter>()!.SharedMesh!.Bounds, lid, squash, "trash-lid");
        return lid;
    }
}
