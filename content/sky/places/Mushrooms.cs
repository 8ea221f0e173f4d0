using Content.App;
using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory.Actions.Sensors;
using Quillory.Triggers;

namespace Content.Sky.Places;

/// <summary>Mushrooms that bounce, and have a light in them.</summary>
static class Mushrooms
{
    const int Count = 3;

    public static void AddAssets(Workbench bench)
    {
        for (int i = 1; i <= Count; i++)
        {
            ArtPart mushroom = Drawings.Find(bench, $"mushroom-{i}");
            PictureBook.Add(bench, $"mushroom-{i}/Mesh", 12, () => [Pose.Of(mushroom), Pose.Of(mushroom).Shaded(0.88f), Pose.Of(mushroom).Shaded(0.76f)]);
        }
    }

    public static void AddTo(Land land)
    {
        for (int i = 1; i <= Count; i++)
        {
            SceneObject stand = land.Stand($"mushroom-{i}"), mushroom = Author.Object("Mushroom", stand).Bounces(18);
            Vector3 size = Drawings.Find(land.Bench, $"mushroom-{i}").ToSingleMesh()!.Bounds.Size;
            MushroomBounceController bounce = Author.Add<MushroomBounceController>(mushroom);
            bounce.m_Direction = i % 2 == 0 ? MushroomSwayDirection.Left : MushroomSwayDirection.Right;
            PictureBook.Show(land.Bench, Author.Object("Mesh", mushroom), $"mushroom-{i}/Mesh").DefaultFrame = 2;
            AddGlow(land.Bench, mushroom, size);
            BoxCollider box = Author.Add<BoxCollider>(mushroom);
            box.Center = new(0, size.Y / 2, 0);
            box.Size = new(size.X, size.Y, 1);
            box.IsTrigger = true;
            Author.Add<TouchTrigger>(mushroom);
            SoundSource sound = Author.Add<SoundSource>(mushroom);
            sound.Clip = Author.Asset<SoundClip>($"content/sounds/mushroom-bounce-{i}.ogg");
        }
    }

    static void AddGlow(Workbench bench, SceneObject mushroom, Vector3 size)
    {
        ArtPart light = bench.Drawing("weather")["fire-light"];
        SceneObject glow = bench.PlaceWhole(light, mushroom);
        (glow.Name, glow.IsActive) = ("FireGlow", false);
        float scale = 1.5f * size.X / light.ToSingleMesh()!.Bounds.Size.X;
        (glow.Transform.LocalPosition, glow.Transform.LocalScale) = (new(0, size.Y * 0.7f, 0), new(scale, scale, 1));
    }
}
