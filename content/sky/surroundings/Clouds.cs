using Content.App;
using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory;
using Quillory.Audio;
using Quillory.Environment;
using Quillory.Environment.Weather;
using Quillory.Triggers;

namespace Content.Sky;

/// <summary>Clouds that are soft to touch, and one that isn't.</summary>
static class Clouds
{
    const string Sulks = "storm-cloud/Idle", Honks = "storm-cloud/Honk";

    /// <summary>The size of the box in which a cloud can be touched, in metres: small enough for the finger to reach the flyer beside it.</summary>
    static readonly Vector3 s_Touchable = new(1.3f, 0.8f, 1);

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, Sulks, 12, () => DrawSulking(bench.Drawing("flight-spring")["air"]["storm-cloud"]));
        PictureBook.Add(bench, Honks, 12, () => DrawHonking(bench.Drawing("flight-spring")["bench"]), (10, "boat-horn-1"), (14, "boat-horn-3"));
    }

    public static void AddTo(Land land)
    {
        string prefix = land.Season == MenuButtonType.Spring ? "cloud-" : "winter-cloud-";
        for (int i = 1; i <= 9; i++)
            AddCloud(land, $"{prefix}{i}");
        if (land.Season == MenuButtonType.Spring)
            AddStormCloud(land);
    }

    static void AddCloud(Land land, string part)
    {
        SceneObject cloud = land.Whole(part);
        Weather.Follow<CloudColorController>(cloud);
        MakeTouchable(cloud);
        cloud.Bounces(14);
        Author.Add<CloudController>(cloud);
        cloud.AddVoices().WithTakes("CloudSquish", "cloud-squish");
    }

    static void AddStormCloud(Land land)
    {
        SceneObject cloud = land.Stand("storm-cloud");
        // It drifts past all others, and nobody should sulk out of sight.
        cloud.Transform.LocalPosition = cloud.Transform.LocalPosition with { Z = 0 };
        PictureBook.Show(land.Bench, cloud, Sulks, isLoop: true).AutoPlay = true;
        SceneObject honk = Author.Object("Honk", cloud);
        PictureBook.Show(land.Bench, honk, Honks);
        honk.Find<MeshRenderer>()!.IsEnabled = false;
        Author.Add<MeshAudioPlayer>(Author.Object("Audio", cloud));
        MakeTouchable(cloud);
        cloud.Find<TouchTrigger>()!.Drawing = cloud.Transform;
        Author.Add<CloudMonsterController>(cloud);
        Author.Add<CloudMonsterWeatherElement>(cloud);
    }

    static void MakeTouchable(SceneObject cloud)
    {
        Author.Add<BoxCollider>(cloud).Size = s_Touchable;
        Author.Add<TouchTrigger>(cloud);
    }

    /// <summary>Draws the storm cloud sulking. It breathes, and looks round for whoever might come.</summary>
    static IEnumerable<Pose> DrawSulking(ArtPart drawn)
    {
        Pose cloud = Pose.Of(drawn);
        return Motion.Draw(24, picture =>
        {
            float breath = MathF.Sin(picture * MathF.Tau / 24);
            return cloud.Stretch("body", 1 + 0.015f * breath, 1 - 0.02f * breath).Shift("face", 0.02f * breath, 0.01f * breath);
        });
    }

    /// <summary>Draws the storm cloud honking. It draws breath, holds it, and lets go twice.</summary>
    static IEnumerable<Pose> DrawHonking(ArtPart bench)
    {
        Pose sulks = Pose.Of(bench["storm-honk-0"]), full = Pose.Of(bench["storm-honk-1"]), honks = Pose.Of(bench["storm-honk-2"]);
        return
        [
            sulks, sulks.At(default, 0.97f), full.At(default, 0.98f), full.At(default, 1.02f), full.At(default, 1.06f), full.At(default, 1.09f),
            full.At(default, 1.11f), full.At(default, 1.12f), full.At(default, 1.11f), full.At(default, 1.12f),
            honks.At(default, 0.96f), honks.At(default, 1.04f), honks, full.At(default, 1.04f),
            honks.At(default, 0.96f), honks.At(default, 1.05f), honks.At(default, 1.02f), honks, honks.At(default, 0.99f), sulks.At(default, 0.97f), sulks,
        ];
    }
}
