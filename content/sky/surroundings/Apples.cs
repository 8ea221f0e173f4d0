using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory.Environment;
using Quillory.Triggers;

namespace Content.Sky;

/// <summary>Apples that fall when somebody touches them. Whoever looks away finds them on the tree again.</summary>
static class Apples
{
    const string Landing = "apple/Done";

    /// <summary>The height of an apple, in metres: from the stalk, by which it hangs, down to where it stands.</summary>
    const float Height = 0.45f;

    /// <summary>How high the stalk of an apple that lies on the grass is in the scene, in metres.</summary>
    const float Ground = 0.75f + Height;

    public static void AddAssets(Workbench bench) => PictureBook.Add(bench, Landing, 12, () =>
    {
        ArtPart sheet = bench.Drawing("flight-spring")["bench"];
        Pose whole = Pose.Of(sheet["apple-fallen-0"]), bitten = Pose.Of(sheet["apple-fallen-1"]), home = Pose.Of(sheet["apple-fallen-2"]);
        // It squashes, jumps once, and somebody has moved in.
        Pose[] poses = [whole.Stretch("", 1.15f, 0.8f), whole.At(new(0, 0.12f)), whole.At(new(0, 0.15f), 1, 12),
            whole.At(new(0, 0.06f), 1, 6), whole.Stretch("", 1.06f, 0.92f), .. Enumerable.Repeat(whole, 8), bitten, bitten, home];
        return poses.Select(static pose => pose.At(new(0, -Height)));
    });

    public static void AddTo(Land land)
    {
        if (land.IsTaken("apple-tree"))
            return;
        SceneObject tree = land.Jointed("apple-tree"), drawn = tree.Transform.Children[0].SceneObject;
        foreach (Transform part in drawn.Transform.Children.ToArray())
        {
            if (part.Name.Contains("-crown-") && !part.Name.EndsWith("-back"))
                Blossoms.Rock(part.SceneObject);
            else if (part.Name.StartsWith("apple-") && char.IsDigit(part.Name[^1]))
                LetFall(land, tree, part.SceneObject);
        }
        Faces.Greet(tree);
        // The hole in its trunk is like that of a tree in blossom, and somebody lives here, too.
        Eyes.Place(land.Bench, land.Sheet["blossom-eyes"], drawn.FindAllBelow<Transform>().First(static part => part.Name == "apple-hole").SceneObject);
    }

    static void LetFall(Land land, SceneObject tree, SceneObject drawn)
    {
        SceneObject apple = Author.Object("Apple", tree);
        apple.Transform.LocalPosition = drawn.Transform.LocalPosition with { Z = -0.001f };
        drawn.Name = "Idle";
        drawn.Transform.SetParent(apple.Transform);
        drawn.Transform.LocalPosition = default;
        PictureBook.Show(land.Bench, Author.Object("Done", apple), Landing);

        SceneObject target = Author.Object("Target", apple), look = Author.Object("ScreenTest", apple);
        float height = tree.Transform.LocalPosition.Y + apple.Transform.LocalPosition.Y;
        target.Transform.LocalPosition = new(0, Ground - height, 0);
        // From the branch down to the grass: nobody may see it come back.
        PictureBook.Show(land.Bench, look, Landing);
        look.Find<MeshRenderer>()!.IsEnabled = false;
        (look.Transform.LocalPosition, look.Transform.LocalScale) = (new(0, Ground - height, 0), new(2, 2 * (height - Ground) + 2, 1));

        SphereCollider reach = Author.Add<SphereCollider>(apple);
        reach.Center = new(0, -0.2f, 0);
        reach.Radius = 0.4f;
        reach.IsTrigger = true;
        Author.Add<TouchTrigger>(apple);
        Author.Add<SoundSource>(apple).PlaysOnWake = false;
        FallingObjectController falling = Author.Add<FallingObjectController>(apple);
        (falling.Drop, falling.Camera) = (Author.Asset<SoundClip>("content/sounds/whoosh-out-1.ogg"), land.Contents.FindBelow<Camera>());
    }
}
