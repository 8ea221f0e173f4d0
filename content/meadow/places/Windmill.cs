using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Spots.Common;
using DezoPlayset.Time;
using DezoPlayset.Toggles;
using DezoTouch;
using Packer;
using Packer.Art;
using FlipBook = Content.App.FlipBook;

namespace Content.Meadow;

/// <summary>The windmill. It is far enough away on its hill to be small, and so is whoever goes in. Its weathercock looks round as the sails turn.</summary>
static class Windmill
{
    const string Turn = "content/meadow/Weathercock.data";

    /// <summary>How long the sails are from their hub to their tips, in scene units.</summary>
    const float Sails = 1.6f;

    /// <summary>Adds what the windmill needs that isn't part of the scene.</summary>
    public static void AddAssets(Workbench bench) => bench.Data(Turn, () =>
        FlipBook.Of("weathercock", 12, [bench.Drawing("meadow-life").Frames("weathercock-bird").Reverse().Select(bench.Whole)]));

    public static void AddTo(MeadowKit kit)
    {
        Site site = new(kit, "windmill");
        SceneObject mill = site.AddLayer("windmill", 3012, 456);
        kit.Sounds.Loop("windmill-creak", Author.Add<Moveable>(mill), 7);
        ArtPart drawn = kit.Standing("windmill");
        Vector2 door = new(-0.24f, 0.04f);
        site.Draw(mill, drawn, "windmill-shadow", "windmill-body", "windmill-doorway");
        Daylight.LetShine(site.Draw(mill, kit.Life("windmill-room"), door));
        Stacks.AddPlace(mill, "loft", door + new Vector2(0.24f, 0.03f), 0.3f);
        site.Draw(mill, drawn, "windmill-lintel", "windmill-window-1");
        Doors.AddWall(mill, door + new Vector2(0.24f, 1.1f), new(1, 1.1f));
        Lights.Add(kit, PlaysetStage.AddLayer("lamp", mill), "windmill-window-lit", new(-0.16f, 1.3f));
        SlidingPanel leaf = Doors.Add(kit, mill, "windmill-door", isDrawnOpen: false, door, new(0.24f, 0.33f), new(0.6f, 0.7f), "door-open");
        Author.Add<SlidingPanelDriver>(mill).SlidingPanel = leaf;
        site.Draw(mill, drawn, "windmill-cap");

        SceneObject sails = kit.Bench.PlaceWhole(drawn["windmill-sails"], PlaysetStage.AddLayer("sails", mill));
        AddSpinner(kit, sails);
        ToggleWithRotation turns = Author.Add<ToggleWithRotation>(mill);
        turns.Rotatable = sails.Find<Rotatable>();
        turns.RotationInterval = 180;
        turns.Toggle = AddWeathercock(kit, mill);
        Springs.Give(mill, 3);
    }

    static void AddSpinner(MeadowKit kit, SceneObject sails)
    {
        Rotatable wheel = Author.Add<Rotatable>(sails);
        (wheel.LocalEndPoint, wheel.Mass) = (new(0, 1.5f), 0.25f);
        // A finger finds the sails as far out as they reach, but not in the corners of the square around them.
        kit.Stage.AddHandle<ColliderTouchArea>(sails, default, new(Sails));
        CircleCollider2D disc = Author.Add<CircleCollider2D>(sails);
        (disc.Radius, disc.IsEnabled) = (Sails, false);
        Author.Add<Spinner>(sails);
        SpinnerDriver driver = Author.Add<SpinnerDriver>(sails);
        // Faster, four sails would flicker.
        driver.MaxAngularVelocity = 4;
        kit.Stage.AddSpinner(driver);
        Breeze breeze = Author.Add<Breeze>(sails);
        (breeze.Speed, breeze.Strength) = (0.45f, 0.03f);
        PushOnTouch push = Author.Add<PushOnTouch>(sails);
        push.Target = wheel;
        push.Torque = 0.008f;
        push.Audio = kit.Sounds.Takes("whoosh-in");
    }

    /// <summary>Adds the weathercock, which looks to the right or to the left. Whenever it changes sides, it is seen turning there.</summary>
    static Toggle AddWeathercock(MeadowKit kit, SceneObject mill)
    {
        SceneObject cock = PlaysetStage.AddLayer("weathercock", mill, new(0.06f, 2.97f));
        cock.Transform.LocalScale = new(0.6f, 0.6f, 1);
        SceneObject bird = Author.Object("bird", cock);
        Bounds shape = kit.Bench.Whole(kit.Bench.Drawing("meadow-life").Frames("weathercock-bird")[0])!.Bounds;
        Sky.AddSwitch(kit, cock, TimeState.Day, shape, "chime-star").Target = Springs.Squash(bird, 0.8f);
        for (int side = 1; side >= -1; side -= 2)
        {
            SceneObject look = Author.Object(side > 0 ? "to the right" : "to the left", bird);
            look.Transform.LocalScale = new(side, 1, 1);
            FlipBook.Play(look, Author.Asset<DezoMesh.MeshAnimation>(Turn), isLoop: false);
            Author.Add<PlayWhenShown>(look);
        }
        return Author.Add<Toggle>(bird);
    }
}
