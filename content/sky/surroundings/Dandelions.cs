/*
 * Gives five dandelions a head that can be blown bare and grows back, a round trigger about it and
 * a burst of seeds. The head's states are pictures in one shared book, while the seeds are
 * particles set up apart from it for each dandelion.
 */
using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory.Environment;

namespace Content.Sky;

/// <summary>Dandelions that lose their seeds when the flyer comes through, and grow new ones.</summary>
static class Dandelions
{
    const string Blown = "dandelion/Blown";

    public static void AddAssets(Workbench bench) => PictureBook.Add(bench, Blown, 12, () =>
    {
        ArtPart sheet = bench.Drawing("flight-spring")["bench"];
        Pose full = Pose.Of(sheet["dandelion-head-0"]), half = Pose.Of(sheet["dandelion-head-1"]), bare = Pose.Of(sheet["dandelion-head-2"]);
        // Of the 45 pictures 40 are bare, so the head stays empty for most of the book. It begins
        // and ends full, so the end matches the start.
        return [full, half, .. Enumerable.Repeat(bare, 40), half, half, full];
    });

    public static void AddTo(Land land)
    {
        for (int i = 1; i <= 5; i++)
        {
            SceneObject dandelion = land.Stand($"dandelion-{i}");
            Author.Add<DandelionController>(dandelion);
            PictureBook.Show(land.Bench, Author.Object("Flower", dandelion), Blown);

            // Trigger and seeds share this point, so they stay together if the head is moved; it
            // has to match the height of the drawn head.
            Vector3 head = new(0, 0.68f, 0);
            SceneObject reach = Author.Object("Trigger", dandelion);
            reach.Transform.LocalPosition = head;
            SphereCollider ball = Author.Add<SphereCollider>(reach);
            (ball.Radius, ball.IsTrigger) = (0.35f, true);
            Author.Add<DandelionTrigger>(reach);
            AddSeeds(land.Bench, dandelion, head);
        }
    }

    static void AddSeeds(Workbench bench, SceneObject dandelion, Vector3 head)
    {
        SceneObject seeds = Author.Object("Seeds", dandelion);
        // A little before the head, so that the seeds aren't hidden by it.
        seeds.Transform.LocalPosition = head with { Z = -0.05f };
        ParticleSystem system = Particles.AddBurst(bench, seeds, 10, "weather/dandelion-seed-1", "weather/dandelion-seed-2", "weather/dandelion-seed-3");
        // Seeds in the air keep their own way and don't move along with the dandelion.
        system.Space = ParticleSpace.Scene;
        system.Area = new(0.3f, 0.3f);
        system.IsAreaRound = true;
        // Their x looks to the side of the flyer, and they fly off to the other one.
        (system.Heading, system.Spread) = (90, 40);
        system.StartSpeed = new(0.5f, 1.6f);
        system.Life = new(2, 3.2f);
        system.Size = new(0.3f, 0.5f);
        system.Angle = new(-30, 30);
        system.Spin = new(-25, 25);
        system.Gravity = new(0, 0.35f);
        system.Sway = 0.25f;
        // They start fast and slow down to a quarter: a seed that leaves at 1.6 ends at 0.4, apart
        // from gravity and sway.
        system.SpeedOverLife = new(new CurveKey(0, 1, 0, -2.5f), new CurveKey(1, 0.25f));
        // A seed grows from half its size to full in the first 15% of its life, and shrinks to
        // nothing in the last fifth, so it doesn't vanish at a stroke.
        system.SizeOverLife = new(new CurveKey(0, 0.5f), new CurveKey(0.15f, 1), new CurveKey(0.8f, 1), new CurveKey(1, 0, -4));
    }
}
