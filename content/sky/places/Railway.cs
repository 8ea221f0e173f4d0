using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory.Actions.Sensors;
using Quillory.Actions.Sensors.Concrete;
using Quillory.Actions.Traps;
using Quillory.Actions.Traps.Concrete;
using Quillory.Actions.Traps.Conditions;
using Quillory.Flows;
using SensorConditions = Quillory.Actions.Sensors.Conditions;

namespace Content.Sky.Places;

/// <summary>A train with presents, and the tree beside its track. When the flyer has sat on the tree, it lies across the rails, and no train comes.</summary>
static class Railway
{
    const string TreeBooks = "bend-tree", TrainBooks = "train";
    const int Exit = 24, Length = 30, PicturesPerSecond = 15;

    /// <summary>Pictures at which the tree has bent and then lies, and at which it is half lifted and then stands.</summary>
    const int Bent = 9, Fallen = 18, Lifted = 12, Risen = 18;

    /// <summary>The angles of the tree's four joints, in degrees.</summary>
    static readonly float[] s_Upright = [0, -3, -5, -8], s_Bent = [-4, -12, -18, -24], s_Down = [-54, -16, -12, -8];

    /// <summary>Where each joint lies in the one below it, and the top in the last one.</summary>
    static readonly Vector2[] s_Joints = [new(0, 0.06f), new(0, 0.96f), new(0, 0.78f), new(0, 0.7f), new(0, 1.25f)];

    static readonly Vector2 s_Rider = new(0, 0.45f);

    /// <summary>Where the flyer is thrown: away from the top, or the tree would have it again.</summary>
    static readonly Vector2 s_Fallen = TopAt(s_Down) + new Vector2(0.9f, 1.8f), s_Risen = TopAt(s_Upright) + new Vector2(1, 1.6f);

    /// <summary>How far the middle of the train goes to either side of the middle of its track, in metres.</summary>
    const float Way = 2.5f;

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, $"{TreeBooks}/Poster", 1, () => [DrawTree(bench, s_Upright)]);
        PictureBook.Add(bench, $"{TreeBooks}/Idle1", 1, () => [DrawTree(bench, s_Upright)]);
        PictureBook.Add(bench, $"{TreeBooks}/Idle2", 1, () => [DrawTree(bench, s_Down)]);
        PictureBook.Add(bench, $"{TreeBooks}/Element1/Hit", PicturesPerSecond,
            () => Motion.Draw(Length, picture => DrawFalling(bench, picture)), (2, "see-saw-1"), (12, "voice-piglet-surprise-3"), (20, "land-soft-1"));
        PictureBook.Add(bench, $"{TreeBooks}/Element2/Hit", PicturesPerSecond,
            () => Motion.Draw(Length, picture => DrawRising(bench, picture)), (2, "voice-piglet-effort-1"), (14, "see-saw-2"), (24, "spring-boing-2"));

        PictureBook.Add(bench, $"{TrainBooks}/Poster", 1, () => [DrawTrain(bench, 0)]);
        PictureBook.Add(bench, $"{TrainBooks}/Element1/Hit", 12, () => Motion.Draw(43, picture => DrawTrain(bench, picture)), (0, "train-whistle-1"), (3, "train-roll"));
        PictureBook.Add(bench, $"{TrainBooks}/Cargo", 12, () => Motion.Draw(12, picture => DrawCargo(bench, picture)));
    }

    public static void AddTo(Land land)
    {
        SceneObject stand = land.Stand("winter-bend-tree");
        ArtPart tree = land.Sheet["winter-bend-tree"];
        // The train is the tree's neighbour: that is how the tree knows it.
        AddTrain(land, stand);
        land.Bench.PlaceScenery(tree.Only("foot", static part => part is "shadow" or "sign"), stand);
        Site site = Site.Add<WinterTreeFallController, FixedFlow, TrapLoader>(land, stand, TreeBooks, new(-1.5f, 0, 6, 4.5f)).Hints("winter-hint-flake")
            .When<SnapToNextElementCondition>().When<ReleaseOnEveryElementCondition>().When<IdleWhenAllElementsNotTriggeredCondition>();
        foreach (string picture in (string[])["Poster", "Idle1", "Idle2"])
            site.Show(picture);
        AddPlace(site, "Element1", TopAt(s_Upright) + s_Rider, FallenAt, s_Fallen);
        AddPlace(site, "Element2", TopAt(s_Down) + s_Rider, RisenAt, s_Risen);
    }

    static void AddPlace(Site site, string name, Vector2 seat, Func<int, Vector2> flyerAt, Vector2 end) =>
        site.AddPlace(name, new(seat.X - 0.6f, seat.Y - 0.7f, 1.2f, 1.1f), new(seat, end)
        {
            Exit = Exit,
            // Before, the tree would be down, or up, from one picture to the next.
            EarlyExit = Math.Max(Fallen, Risen),
            Way = flyerAt,
            Track = [.. Enumerable.Range(0, 7).Select(key => (key * Exit / 6f / PicturesPerSecond, flyerAt(key * Exit / 6)))],
        }, "Hit");

    static void AddTrain(Land land, SceneObject stand)
    {
        land.Take("winter-train");
        Vector2 middle = (land.PlaceOf("winter-railway") - stand.Transform.LocalPosition).AsVector2() + new Vector2(0, 0.11f);
        foreach ((string name, float side) in ((string, float)[])[("LeftStart", -1), ("RightStart", 1)])
            Author.Object(name, stand).Transform.LocalPosition = new(middle.X + side * Way, middle.Y, 0);
        Site site = Site.Add<TrainController, FixedFlow, SensorLoader>(land, stand, TrainBooks, new(-7, 0, 14, 2)).Rests(hasIdle: false)
            .When<SensorConditions.HitNextElementCondition>().When<SensorConditions.IdleWhenAllElementsNotTriggeredCondition>();
        site.Root.Name = "Train";
        site.Root.Transform.LocalPosition = new(middle.X - Way, middle.Y, 0);
        site.AddPlace("Element1", new(-2.4f, 0, 4.8f, 1.6f), null, "Hit");
        PictureBook.Show(land.Bench, Author.Object("Cargo", site.Root), $"{TrainBooks}/Cargo", isLoop: true);
    }

    static Vector2 TopAt(float[] angles)
    {
        (Vector2 at, float angle) = (default, 0);
        for (int i = 0; i < s_Joints.Length; i++)
        {
            at += Vector2.Transform(s_Joints[i], Matrix3x2.CreateRotation(angle * Angles.ToRadians));
            angle += i < angles.Length ? angles[i] : 0;
        }
        return at;
    }

    static float[] Between(float[] from, float[] to, float part) => [.. from.Zip(to, (first, last) => MathF.Round(float.Lerp(first, last, part), 1))];

    static Pose DrawTree(Workbench bench, float[] angles, Pose? flyer = null)
    {
        // Drawn upright, its joints have those angles already.
        Pose tree = Pose.Of(Drawings.Find(bench, "winter-bend-tree")).Without("shadow", "sign");
        for (int i = 0; i < angles.Length; i++)
            tree = tree.Turn($"{i + 1}", angles[i] - s_Upright[i]);
        return Pose.Together(tree, flyer ?? Pose.Empty);
    }

    /// <summary>The angles of the tree's joints while it falls: it bends under the flyer, and then it is too much.</summary>
    static float[] FallingAt(int picture) => picture < Bent ? Between(s_Upright, s_Bent, Smoothing.Step((float)picture / Bent))
        : Between(s_Bent, s_Down, MathF.Min(1, MathF.Pow((float)(picture - Bent) / (Fallen - Bent), 2)));

    /// <summary>The angles of the tree's joints while it rises: the flyer pulls, until the tree goes by itself.</summary>
    static float[] RisingAt(int picture) => picture < Lifted ? Between(s_Down, s_Bent, 0.5f * Smoothing.Step((float)picture / Lifted))
        : Between(Between(s_Down, s_Bent, 0.5f), s_Upright, Smoothing.Step(MathF.Min(1, (float)(picture - Lifted) / (Risen - Lifted))));

    /// <summary>Where the flyer is while the tree falls: it goes with the tree, and then into the air.</summary>
    static Vector2 FallenAt(int picture) => picture <= Fallen ? TopAt(FallingAt(picture)) + s_Rider : Vector2.Lerp(TopAt(s_Down) + s_Rider, s_Fallen, (float)(picture - Fallen) / (Exit - Fallen));
    static Vector2 RisenAt(int picture) => picture <= Risen ? TopAt(RisingAt(picture)) + s_Rider : Vector2.Lerp(TopAt(s_Upright) + s_Rider, s_Risen, (float)(picture - Risen) / (Exit - Risen));

    static Pose DrawFalling(Workbench bench, int picture) => DrawTree(bench, FallingAt(picture), picture < Exit ? Sitting(bench, picture < Bent ? "ride-2" : "frightened", FallenAt(picture)) : null);
    static Pose DrawRising(Workbench bench, int picture) => DrawTree(bench, RisingAt(picture), picture < Exit ? Sitting(bench, "delighted", RisenAt(picture)) : null);
    static Pose Sitting(Workbench bench, string view, Vector2 at) => Drawings.Sitting(bench, view, isCold: true).At(at - s_Rider);

    /// <summary>Draws the train with its wheels turning. After a third of a turn they look the same.</summary>
    static Pose DrawTrain(Workbench bench, int picture)
    {
        float angle = -picture % 6 * 20;
        Pose train = Pose.Of(Drawings.Find(bench, "winter-train")).Without("cargo");
        for (int wheel = 1; wheel <= 7; wheel++)
            train = train.Turn($"wheel-{wheel}", angle);
        (float sin, float cos) = MathF.SinCos(angle * 3 * Angles.ToRadians);
        return train.Shift("rod", 0.08f * (cos - 1), 0.08f * sin);
    }

    static Pose DrawCargo(Workbench bench, int picture)
    {
        ArtPart wagon = Drawings.Find(bench, "winter-train-wagon"), cargo = wagon["winter-train-cargo"];
        return Pose.Of(cargo).Shift("", 0, picture % 6 < 3 ? 0 : 0.04f).Turn("bear", picture % 6 < 3 ? -3 : 3).At(wagon.Position + cargo.Position);
    }
}
