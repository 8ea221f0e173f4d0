/*
 * Registers the content and the scene of a party, and builds that scene from the drawing
 * crew-people. Build walks the parts of the drawing in order and sends each by its name to
 * AddFriend, AddGarland or AddBirds; a part that matches nothing is placed whole. A friend's index
 * in s_Friends decides its pitch, its touch priority and the rhythm of its sway, so moving an
 * entry of that table changes all three.
 */
using Content.App;
using DezoApp;
using DezoApp.Pastimes;
using DezoTouch;
using Packer;
using Packer.Art;

namespace Content.Friends;

/// <summary>Eight friends at a summer party. Each has a voice of their own, and hops when touched.</summary>
sealed class Friends : IContent
{
    /// <summary>From the back to the front, with how high they speak.</summary>
    static readonly (string Name, float Pitch)[] s_Friends =
        [("zahra", 0.94f), ("ben", 1.02f), ("arjan", 0.9f), ("lina", 1.1f), ("maja", 1), ("ines", 0.97f), ("kofi", 0.88f), ("tom", 1.14f)];

    public void AddTo(Workbench bench)
    {
        Contents.Add<Mobbit.ContentInfo>(bench, "friends", "Friends");
        bench.Scene("content/friends/Friends.scene", () => [Build(bench)]);
    }

    static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("friends");
        Author.Add<PastimeSceneController>(scene).Music = Author.Asset<SoundClip>("content/sounds/creator.ogg");
        Camera camera = StageSet.AddCamera(scene, "#CFE9E6");
        // The garland hangs from the upper edge.
        camera.SceneObject.Find<ViewFit>()!.Hold = 1;
        SceneObject sheet = StageSet.AddSheet(scene);
        foreach (ArtPart part in bench.Drawing("crew-people").Root.Parts)
        {
            // FindIndex gives -1 for a name that is not in the table, so the garland, the birds
            // and the scenery go on to the branches below.
            int friend = Array.FindIndex(s_Friends, friend => friend.Name == part.Name);
            if (friend >= 0)
                AddFriend(bench, part, sheet, camera, friend);
            else if (part.Name == "garland")
                AddGarland(bench, part, sheet);
            else if (part.Name == "birds")
                AddBirds(bench, part, sheet, camera);
            else
                bench.PlaceWhole(part, sheet);
        }
        scene.AnswersEverywhere();
        HomeButtonTemplate.AddTo(bench, scene);
        return scene;
    }

    /// <summary>Who stands in front is touched first.</summary>
    static void AddFriend(Workbench bench, ArtPart part, SceneObject sheet, Camera camera, int number)
    {
        SceneObject friend = Author.Object(part.Name, sheet).Bounces(9);
        friend.Transform.LocalPosition = new(part.Position, 0);
        foreach (ArtPart inner in part.Parts)
        {
            SceneObject placed = bench.PlaceWhole(inner, friend);
            // Only the upper part sways. The index sets the friends apart: zahra, at 0, gets 3 and
            // phase 0, while tom, at 7, gets 4.89 and phase 1.19.
            if (inner.Name.EndsWith("-upper"))
                placed.Sway(1.4f, 3 + number * 0.27f, bob: 0.012f, phase: number * 0.17f);
        }
        TouchArea area = Author.Add<TouchArea>(friend);
        (area.Camera, area.Priority) = (camera, number);
        TouchAnswer answer = Author.Add<TouchAnswer>(friend);
        (answer.Voices, answer.Pitch) = ([.. StageSet.Takes("voice-child-hello"), .. StageSet.Takes("voice-child-giggle")], s_Friends[number].Pitch);
    }

    static void AddBirds(Workbench bench, ArtPart birds, SceneObject sheet, Camera camera)
    {
        // Birds get 8, one more than the 7 of the foremost friend, so a bird wins the touch where
        // the two overlap.
        foreach (Transform bird in bench.Place(birds, sheet).Transform.Children)
            bird.SceneObject.Bounces(20).Answers(camera, "bird").Priority = s_Friends.Length;
    }

    static void AddGarland(Workbench bench, ArtPart garland, SceneObject sheet)
    {
        SceneObject placed = bench.Place(garland, sheet);
        int flags = 0;
        foreach (Transform part in placed.Transform.Children)
        {
            // The count rises only for flags, so their phases run 0, 0.11, 0.22 along the garland
            // even when other parts lie between them.
            if (part.Name.StartsWith("flag-"))
                part.SceneObject.Sway(6, 2.4f, phase: flags++ * 0.11f);
        }
    }
}
