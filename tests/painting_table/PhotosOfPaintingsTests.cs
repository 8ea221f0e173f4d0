using System.Diagnostics;
using System.Text.Json;
using DezoPhoto;
using PaperTheatre.Painting;
using Tests.Moments;

namespace Tests.PaintingTable;

/// <summary>What the camera, the sponge and the line do with photos.</summary>
public sealed class PhotosOfPaintingsTests : TableSession
{
    /// <summary>The names of the places on the line where photos hang.</summary>
    static string[] Hanging => [.. Scene.FindAnywhere<PhotoLine>()!.Places.Where(static place => place.Card!.IsActive).Select(static place => place.Name)];

    [Fact]
    public void Two_fingers_paint_and_the_photo_shows_it()
    {
        Tap(325, 710);
        PaintWithTwo();
        Assert.Contains(Scene.FindAllAnywhere<SoundSource>(), static source => source is { IsPlaying: true, Clip.Name: "crayon", Volume: > 0.3f });
        // Again at once, it is the same picture, until there is more on it.
        Tap(1140, 370);
        Tap(1140, 370);
        Stroke(3, new(350, 200), new(500, 200));
        Tap(1140, 370);
        Until("both photos are kept", () => Photos.Length == 2);
        Until("they hang on the line", static () => !Scene.FindAnywhere<PhotoCorner>()!.IsBusy);
        Texture photo = ImageFile.Read(File.ReadAllBytes(Photos[0]))!;
        Color32 red = (Color32)Color.Parse("#D9583B");
        Assert.Equal([red, red], [ColorAt(photo, 0.3f, 0.3f), ColorAt(photo, 0.3f, 0.626f)]);
        Assert.True(IsPaper(ColorAt(photo, 0.3f, 0.45f)) && IsPaper(ColorAt(photo, 0.95f, 0.05f)));
        Assert.False(IsPaper(ColorAt(photo, 0.9f, 0.85f)));
    }

    /// <summary>Other pictures would be pushed off the line.</summary>
    [Fact]
    public void However_often_a_picture_is_photographed_it_hangs_there_once_and_blank_paper_never()
    {
        PaintWithTwo();
        Touch(1, FingerPhase.Ended, 830, 300);
        Touch(2, FingerPhase.Ended, 830, 450);
        PressCamera(pictures: 1);
        PressCamera(pictures: 1);
        GoHome();
        Enter();
        PressCamera(pictures: 1);
        BeginAgain();
        Begin();
        Until("it hangs there again", static () => Hanging.Length == 1);
        PressCamera(pictures: 1);
        // What the sponge leaves is a picture, too.
        Stroke(3, new(1120, 735), new(700, 450), frames: 30);
        Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
        PressCamera(pictures: 2);
        Wipe();
        PressCamera(pictures: 2);
        // Where somebody paints meanwhile, it leaves a thread that nobody sees.
        Mesh thread = new("thread");
        thread.SetVertices([new(0, 0, 0), new(0.07f, 0, 0), new(0.07f, 0.015f, 0), new(0, 0.015f, 0)]);
        thread.SetIndices([0, 1, 2, 0, 2, 3]);
        Assert.True(Easel.Print(thread, Color.Parse("#3F78AE"), Easel.Paper.Center.AsVector3(), angle: 0, size: 1));
        PressCamera(pictures: 2);
        Tap(700, 400);
        PressCamera(pictures: 3);
    }

    void PressCamera(int pictures)
    {
        Tap(1140, 370);
        Assert.NotNull(Scene.FindAnywhere<PhotoFlash>());
        AssertHangs(pictures, files: pictures);
    }

    /// <summary>When the paper is wiped, there is only the photo.</summary>
    [Theory]
    [InlineData(0.85f, 0.91f)]
    [InlineData(0.05f, 0.91f)]
    [InlineData(0.85f, 0.08f)]
    [InlineData(0.05f, 0.08f)]
    public void The_stamp_leaves_a_name_in_a_corner_to_be_read(float x, float y)
    {
        Vector2 corner = new(256, 152), size = new(768, 480);
        Stroke(1, corner + size * new Vector2(x - 0.02f, y), corner + size * new Vector2(x + 0.12f, y));
        Wipe();
        Until("the photo is kept", () => Photos.Length == 1);
        Texture photo = ImageFile.Read(File.ReadAllBytes(Photos[0]))!;
        Color32 blue = (Color32)Color.Parse("#3F78AE");
        Assert.All((float[])[0, 0.05f, 0.1f], along => Assert.True(IsLike(blue, ColorAt(photo, x + along, y))));
    }

    [Fact]
    public void The_photo_is_seen_only_when_the_camera_pushes_it_out()
    {
        PaintWithTwo();
        Tap(1140, 370);
        CameraSlot.AssertHoldsBack(Scene.FindAnywhere<PhotoCorner>()!.Card!.SceneObject, () => Tick());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_finger_that_taps_the_photo_sends_it_off_and_only_one_that_is_pulled_paints(bool isPulled)
    {
        Stroke(1, new(350, 200), new(830, 200));
        Tap(1140, 370);
        PhotoCard photo = Scene.FindAnywhere<PhotoCorner>()!.Card!;
        Until("the photo is before everybody's eyes", () => photo.Transform.LocalScale.X > 2.5f);
        Tick(20);
        Color32[] painted = Easel.Surface!.SaveToTexture2D()!.GetPixels();
        if (isPulled)
            Stroke(1, new(500, 400), new(800, 400), frames: 30);
        else
            Tap(640, 400);
        Tick(20);
        Assert.True(photo.Transform.LocalScale.X < 2.5f);
        Assert.Equal(isPulled, !painted.AsSpan().SequenceEqual(Easel.Surface.SaveToTexture2D()!.GetPixels()));
    }

    [Fact]
    public void The_sponge_wipes_a_picture_that_has_been_kept()
    {
        PaintWithTwo();
        Tap(1120, 735);
        // The fingers are still on the paper.
        Tick(30);
        Touch(1, FingerPhase.Ended, 700, 300);
        Touch(2, FingerPhase.Ended, 700, 450);
        // Nothing hides what the sponge does.
        PhotoCard photo = Scene.FindAnywhere<PhotoCorner>()!.Card!;
        while (Scene.FindAnywhere<Sponge>()!.IsWandering)
        {
            Tick();
            Assert.Null(Scene.FindAnywhere<PhotoFlash>());
            Assert.False(photo.SceneObject.IsActive && Easel.Paper.Contains(photo.Transform.Position.AsVector2()), "The photo lies on the paper.");
        }
        Tick(2);
        Assert.All(Easel.Surface!.SaveToTexture2D()!.GetPixels(), static pixel => Assert.True(IsPaper(pixel)));
        Until("the photo is kept", () => Photos.Length == 1);
        Assert.False(IsPaper(ColorAt(ImageFile.Read(File.ReadAllBytes(Photos[0]))!, 0.3f, 0.3f)));
    }

    /// <summary>The disk may have room again by then.</summary>
    [Fact]
    public void The_sponge_wipes_no_picture_whose_photo_has_failed()
    {
        string pictures = Path.Combine(Data, "Pictures");
        File.WriteAllText(pictures, "in the way");
        PaintWithTwo();
        Tap(1140, 370);
        Until("it has failed", () => Array.Exists(TakeLog(), static text => text.Contains("The photo could not be kept", StringComparison.Ordinal)));
        // It is still on its way to the line, so the camera only winks.
        Tap(1140, 370);
        Tick(60);
        Assert.Empty(TakeLog());
        File.Delete(pictures);
        Touch(1, FingerPhase.Ended, 700, 300);
        Touch(2, FingerPhase.Ended, 700, 450);
        Wipe();
        Until("the photo is kept", () => Photos.Length == 1);
    }

    [Fact]
    public void Photos_that_a_full_disk_refuses_hang_there_once_and_are_kept_whole_when_it_has_room()
    {
        string pictures = Path.Combine(Data, "Pictures");
        File.WriteAllText(pictures, "in the way");
        for (int painting = 1; painting <= 2; painting++)
        {
            Stroke(1, new(350, 200), new(900, 200));
            Stroke(1, new(350, 550), new(900, 550));
            // Each time, the sponge takes away a little more.
            for (int grab = 0; grab < 3; grab++)
            {
                Stroke(2, new(1120, 735), new(850 - grab * 100, 550), frames: 30);
                Tick(240);
            }
            Wipe();
            Until("its photo hangs there", () => Hanging.Length == painting);
        }
        // Each photo is told of once, however often it is tried.
        List<string> told = [];
        Until("each has been tried", () =>
        {
            told.AddRange(TakeLog());
            return told.Count >= 4;
        });
        Assert.All(told, static text => Assert.Contains("The photo could not be kept", text));
        File.Delete(pictures);
        Wipe();
        Until("all are kept", () => Photos.Length == 4);
        Assert.Equal(4, told.Count);
        Assert.Equal([false, true, false, true], Photos.Order().Select(static file => IsPaper(ColorAt(ImageFile.Read(File.ReadAllBytes(file))!, 0.7f, 0.83f))));
        Assert.Equal(2, Hanging.Length);
    }

    [Theory]
    [InlineData("comes back to the table")]
    [InlineData("ends the game")]
    public void Photos_for_which_there_was_no_room_are_kept_when_the_child(string next)
    {
        string pictures = Path.Combine(Data, "Pictures");
        File.WriteAllText(pictures, "in the way");
        Stroke(1, new(350, 200), new(600, 200));
        Tap(1140, 370);
        Until("it has failed", () => Array.Exists(TakeLog(), static text => text.Contains("The photo could not be kept", StringComparison.Ordinal)));
        GoHome();
        File.Delete(pictures);
        if (next == "ends the game")
        {
            BeginAgain();
            Assert.Contains(TakeLog(), static text => text.Contains("They are lost unless there is some now: 1", StringComparison.Ordinal));
        }
        else
        {
            Enter();
            Tap(1140, 370);
        }
        Until("it is kept", () => Photos.Length == 1);
    }

    [Fact]
    public void What_is_painted_behind_the_sponge_is_photographed_before_the_next_one()
    {
        PaintWithTwo();
        Touch(1, FingerPhase.Ended, 700, 300);
        Touch(2, FingerPhase.Ended, 700, 450);
        Tap(1120, 735);
        Sponge sponge = Scene.FindAnywhere<Sponge>()!;
        Until("it begins", () => sponge.Transform.Position.Y > Easel.Paper.Center.Y);
        Until("it has wiped the upper half", () => sponge.Transform.Position.Y < Easel.Paper.Center.Y - 0.5f);
        Stroke(3, new(350, 250), new(830, 250), frames: 80);
        Until("the sponge is home", () => !sponge.IsWandering);
        Wipe();
        Until("both photos are kept", () => Photos.Length == 2);
        // Now there is nothing to photograph, though the mouse leaves its prints beside the paper.
        Stroke(3, new(110, 540), new(110, 240), frames: 60);
        Wipe();
        Tick(30);
        Assert.Equal(2, Photos.Length);
    }

    /// <summary>One child holds it while another paints.</summary>
    [Fact]
    public void Whatever_the_sponge_in_a_hand_comes_upon_has_been_photographed()
    {
        void Hold(float x, float y, FingerPhase phase = FingerPhase.Moved) => Touch(5, phase, x, y);

        Stroke(1, new(350, 250), new(830, 250));
        Hold(1120, 735, FingerPhase.Began);
        for (int i = 0; i <= 20; i++)
        {
            Hold(1120 - i * 10, 735 - i * 10);
            Tick();
        }
        Until("the first is kept", () => Photos.Length == 1);
        Stroke(1, new(350, 350), new(830, 350), frames: 100);
        Assert.Single(Photos);
        for (int i = 0; i <= 60; i++)
        {
            Hold(920 - i * 10, 535 - Math.Min(i * 10, 185));
            Tick();
        }
        Until("the second is kept", () => Photos.Length == 2);
        Assert.False(IsPaper(ColorAt(ImageFile.Read(File.ReadAllBytes(Photos.Order().Last()))!, 0.3f, 0.41f)));
        Assert.True(IsPaper(ColorAt(Easel.Surface!.SaveToTexture2D()!, 0.3f, 0.41f)));

        // Both go on at the same place for five seconds, and the family doesn't get a film.
        for (int i = 0; i < 300; i++)
        {
            Hold(300 + i % 40 * 10, 260);
            Touch(1, i == 0 ? FingerPhase.Began : FingerPhase.Moved, 900 - i % 50 * 10, 230);
            Tick();
        }
        Until("they are kept", () => Photos.Length > 3);
        Tick(30);
        Assert.InRange(Photos.Length, 4, 6);
    }

    /// <summary>There is room for a few only, and the pictures of a whole afternoon hang there.</summary>
    [Fact]
    public void However_often_somebody_corrects_a_painting_or_goes_on_behind_the_sponge_it_takes_one_place()
    {
        Stroke(1, new(350, 250), new(830, 250));
        Wipe();
        for (int stroke = 0; stroke < 4; stroke++)
        {
            Stroke(1, new(350 + 100 * stroke, 200), new(350 + 100 * stroke, 560));
            // Its lower end is too long.
            Stroke(2, new(1120, 735), new(350 + 100 * stroke, 600), frames: 40);
            Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
            Tick(60);
        }
        Tap(1120, 735);
        Tick(60);
        Tap(650, 540);
        Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
        // The last one and the first.
        AssertHangs(2, files: 7);
        BeginAgain();
        Begin();
        Until("they hang there again", static () => Hanging.Length > 1);
        Tick(60);
        AssertHangs(2, files: 7);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_painting_takes_one_place_also_after_breaks(bool isInNextGame)
    {
        Stroke(1, new(350, 200), new(830, 200));
        Stroke(1, new(350, 250), new(830, 250));
        for (int stroke = 0; stroke < 3; stroke++)
        {
            Stroke(1, new(400 + 80 * stroke, 300), new(400 + 80 * stroke, 560));
            Stroke(2, new(1120, 735), new(400 + 80 * stroke, 580), frames: 40);
            Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
            Settle();
            if (isInNextGame)
            {
                BeginAgain();
                Begin();
            }
            else
            {
                GoHome();
                Enter();
            }
        }
        Wipe();
        AssertHangs(1, files: 4);
    }

    /// <summary>It is small beside the stamp on the photo that was read again.</summary>
    [Fact]
    public void A_small_painting_that_goes_on_in_the_next_game_takes_one_place()
    {
        for (int petal = 0; petal < 4; petal++)
            Stroke(1, new(500 + 20 * petal, 300), new(500 + 20 * petal, 400));
        Stroke(1, new(700, 350), new(730, 350));
        Stroke(2, new(1120, 735), new(760, 350), frames: 40);
        Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
        Stroke(1, new(440, 350), new(470, 350));
        AssertHangs(0, files: 1);
        BeginAgain();
        Begin();
        Wipe();
        AssertHangs(1, files: 2);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Before_all_is_wiped_a_correction_is_photographed_as_well(bool isPhotographed)
    {
        Stroke(1, new(350, 200), new(830, 200));
        Stroke(1, new(350, 250), new(830, 250));
        Stroke(1, new(400, 560), new(500, 560));
        if (isPhotographed)
            PressCamera(pictures: 1);
        // From below, beside all else.
        Stroke(2, new(1120, 735), new(450, 560), frames: 40);
        Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
        Tick(100);
        Wipe();
        AssertHangs(1, files: 2);
        Texture last = ImageFile.Read(File.ReadAllBytes(Photos.Order().Last()))!;
        Assert.True(!IsPaper(ColorAt(last, 0.3f, 0.1f)) && IsPaper(ColorAt(last, 0.25f, 0.86f)));
    }

    /// <summary>Otherwise it would begin anew, and wipe what the finger was to save.</summary>
    [Fact]
    public void A_finger_that_stops_the_sponge_keeps_the_rest_of_the_painting()
    {
        Stroke(1, new(350, 200), new(830, 200));
        Stroke(1, new(350, 560), new(830, 560));
        Tap(1120, 735);
        Sponge sponge = Scene.FindAnywhere<Sponge>()!;
        Until("it begins", () => sponge.Transform.Position.Y > Easel.Paper.Center.Y);
        Until("it has wiped the upper half", () => sponge.Transform.Position.Y < Easel.Paper.Center.Y + 0.4f);
        Vector2 at = Seen(sponge.Transform.Position);
        Tap(at.X, at.Y, frames: 40);
        Until("the sponge is home", () => !sponge.IsWandering);
        Assert.False(Easel.IsBlank);
    }

    /// <summary>Whoever corrects something paints on, if only a little. What the line shows is read from below.</summary>
    [Fact]
    public void The_line_shows_a_painting_as_it_was_finished()
    {
        Stroke(1, new(350, 250), new(650, 250));
        Stroke(1, new(350, 300), new(650, 300));
        Stroke(1, new(700, 200), new(900, 450));
        // The mistake goes, which is a third of it, and something small comes there.
        Stroke(2, new(1120, 735), new(900, 450), frames: 30);
        Stroke(2, new(1120, 735), new(760, 260), frames: 30);
        Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
        Stroke(1, new(850, 500), new(880, 500));
        Wipe();
        Settle();
        Texture photo = Assert.Single(HangingPhotos);
        Assert.True(IsPaper(ColorAt(photo, 0.84f, 0.61f)) && !IsPaper(ColorAt(photo, 0.79f, 0.72f)));
    }

    /// <summary>Small children wipe by hand, and tap the sponge for the rest.</summary>
    /// <param name="nearest">How near the sponge comes to the middle of the painting, on each side.</param>
    [Theory]
    [InlineData(68)]
    [InlineData(90)]
    [InlineData(150)]
    public void A_scrap_that_the_hand_has_left_pushes_no_picture_off_the_line(float nearest)
    {
        Vector2 middle = new(620, 400);
        for (int x = -120; x <= 120; x += 15)
            Stroke(1, middle + new Vector2(x, -120), middle + new Vector2(x, 120), frames: 6);
        Touch(2, FingerPhase.Began, 1120, 735);
        for (float away = nearest + 90; away >= nearest; away -= 30)
        {
            foreach (Vector2 corner in (ReadOnlySpan<Vector2>)[new(1, 1), new(-1, 1), new(-1, -1), new(1, -1), new(1, 1)])
            {
                Vector2 at = middle + corner * away;
                Touch(2, FingerPhase.Moved, at.X, at.Y);
                // It follows a little later.
                Tick(20);
            }
        }
        Touch(2, FingerPhase.Ended, 1000, 640);
        Tick();
        Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
        Assert.False(Easel.IsBlank);
        Wipe();
        AssertHangs(1, files: 2);
    }

    [Fact]
    public void What_is_painted_over_a_painting_goes_on_with_it()
    {
        foreach ((float crayon, int files) in ((float, int)[])[(325, 1), (815, 2)])
        {
            Tap(crayon, 710);
            for (int y = 300; y <= 400; y += 15)
                Stroke(1, new(500, y), new(800, y));
            Stroke(2, new(1120, 735), new(700, 500), frames: 40);
            Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
            AssertHangs(0, files);
        }
        Wipe();
        AssertHangs(1, files: 2);
    }

    [Fact]
    public void The_photo_that_a_child_wants_takes_the_place_of_the_one_before_a_correction()
    {
        Stroke(1, new(350, 200), new(830, 200));
        Stroke(1, new(350, 250), new(830, 250));
        Stroke(1, new(400, 560), new(430, 560));
        Stroke(2, new(1120, 735), new(420, 580), frames: 40);
        Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
        Stroke(1, new(500, 300), new(830, 300));
        Tap(1140, 370);
        AssertHangs(1, files: 2);
        // That one keeps its place.
        Stroke(1, new(500, 350), new(830, 350));
        Wipe();
        AssertHangs(2, files: 3);
    }

    /// <summary>All that comes later lies on paint.</summary>
    [Theory]
    [InlineData("paints on, taps the sponge")]
    [InlineData("paints on, wipes by hand")]
    [InlineData("paints on, corrects, taps the sponge")]
    [InlineData("corrects, paints on, taps the sponge")]
    [InlineData("paints on with one hand and wipes off a mistake with the other, taps the sponge")]
    [InlineData("paints on with one hand and wipes off a mistake with the other, wipes by hand")]
    [InlineData("paints on, corrects, leaves")]
    [InlineData("paints on, wipes by hand and leaves")]
    public void Beside_the_photo_that_a_child_has_wanted_hangs_the_finished_picture_when_the_child(string acts)
    {
        for (int y = 200; y <= 560; y += 40)
            Stroke(1, new(300, y), new(980, y));
        PressCamera(pictures: 1);
        foreach (string act in acts.Split(", "))
        {
            switch (act)
            {
                case "paints on":
                    Tap(325, 710);
                    Stroke(1, new(450, 400), new(830, 400));
                    break;
                case "corrects":
                    Stroke(2, new(1120, 735), new(980, 560), frames: 30);
                    Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
                    break;
                case "paints on with one hand and wipes off a mistake with the other":
                    Tap(325, 710);
                    Stroke(1, new(900, 600), new(960, 600));
                    Touch(2, FingerPhase.Began, 1120, 735);
                    for (int i = 0; i <= 30; i++)
                    {
                        Touch(2, FingerPhase.Moved, 1120 - 8 * i, 735 - 4 * i);
                        Tick();
                    }
                    Stroke(1, new(450, 400), new(830, 400));
                    Touch(2, FingerPhase.Ended, 880, 615);
                    Tick();
                    Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
                    break;
                case "taps the sponge":
                    Wipe();
                    break;
                default:
                    if (act != "leaves")
                        WipeByHand(rows: 8, isHeld: act.EndsWith("leaves", StringComparison.Ordinal));
                    if (act.EndsWith("leaves", StringComparison.Ordinal))
                    {
                        GoHome();
                        Enter();
                    }
                    break;
            }
        }
        Settle();
        Color32 red = (Color32)Color.Parse("#D9583B");
        Assert.Equal([false, true], HangingPhotos.Select(photo => IsLike(red, ColorAt(photo, 0.5f, 0.52f))));
    }

    /// <summary>On its way to the mistake, the sponge has wiped a little of the picture, too.</summary>
    [Theory]
    [InlineData("taps the sponge")]
    [InlineData("leaves")]
    [InlineData("begins again, corrects another one and taps the sponge")]
    public void A_picture_without_the_mistake_that_came_after_its_photo_hangs_there_once_when_the_child(string next)
    {
        void Correct()
        {
            Tap(325, 710);
            Stroke(1, new(880, 250), new(900, 270));
            Stroke(2, new(1120, 735), new(850, 260), frames: 60);
            Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
        }

        Stroke(1, new(300, 300), new(700, 300));
        Stroke(1, new(300, 560), new(980, 560));
        PressCamera(pictures: 1);
        Correct();
        if (next.StartsWith("begins", StringComparison.Ordinal))
        {
            BeginAgain();
            Begin();
            Correct();
        }
        if (next == "leaves")
        {
            GoHome();
            Enter();
        }
        else
        {
            Wipe();
        }
        Settle();
        Until("it hangs there", static () => Hanging.Length > 0);
        Assert.Single(Hanging);
    }

    /// <summary>Small children stop again and again, so that each stroke could be a correction, or tap the sponge for the rest.</summary>
    [Theory]
    [InlineData(8, false)]
    [InlineData(2, true)]
    public void However_slowly_a_hand_wipes_the_whole_picture_hangs_there(int strokes, bool isSpongeTapped)
    {
        for (int y = 200; y <= 560; y += 40)
            Stroke(1, new(300, y), new(980, y));
        for (int rows = 1; rows <= strokes; rows++)
        {
            WipeByHand(rows);
            Tick(330);
        }
        if (isSpongeTapped)
            Wipe();
        Settle();
        Assert.False(IsPaper(ColorAt(Assert.Single(HangingPhotos), 0.5f, 0.1f)));
    }

    /// <summary>What the hand leaves from one stroke to the next is no picture.</summary>
    [Fact]
    public void Whoever_paints_on_what_a_hand_has_left_begins_another_painting()
    {
        for (int y = 200; y <= 560; y += 40)
            Stroke(1, new(300, y), new(980, y));
        WipeByHand(rows: 5);
        AssertHangs(1, files: 1);
        Stroke(1, new(400, 250), new(700, 300));
        Wipe();
        AssertHangs(2, files: 2);
    }

    /// <summary>Half a picture would push a whole one off the line.</summary>
    [Theory]
    [InlineData("bare paper")]
    [InlineData("a painting")]
    [InlineData("a painting that the camera has seen")]
    public void What_is_painted_before_the_sponge_while_it_wipes_is_kept_but_hangs_nowhere(string before)
    {
        int pictures = before == "bare paper" ? 0 : 1;
        if (pictures > 0)
        {
            Stroke(1, new(350, 250), new(830, 250));
            Stroke(1, new(350, 560), new(830, 560));
        }
        if (before == "a painting that the camera has seen")
            PressCamera(pictures);
        for (int wipe = 1; wipe <= 2; wipe++)
        {
            Tap(1120, 735);
            Tick(100);
            Stroke(1, new(500, 500), new(900, 500));
            Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
            AssertHangs(pictures, files: pictures + wipe);
        }
        BeginAgain();
        Begin();
        Tick(60);
        AssertHangs(pictures, files: pictures + 2);
        Stroke(1, new(350, 350), new(830, 350));
        Wipe();
        AssertHangs(pictures + 1, files: pictures + 3);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_leaves_while_the_sponge_wipes_comes_back_to_clean_paper(bool closes)
    {
        int[] leaves = [50, 130, 190];
        for (int painting = 1; painting <= leaves.Length; painting++)
        {
            Stroke(1, new(350, 200), new(430 + 100 * painting, 200));
            Stroke(1, new(350, 560), new(830, 560));
            Tap(1120, 735);
            Tick(leaves[painting - 1]);
            // Here, seconds pass faster than the disk writes.
            SpinWait.SpinUntil(() => Photos.Length == painting, 10_000);
            Tick(2);
            Assert.True(Scene.FindAnywhere<Sponge>()!.IsWandering && !Easel.IsBlank);
            if (closes)
            {
                Session.Pause(true);
                BeginAgain();
                Begin();
            }
            else
            {
                GoHome();
                Enter();
            }
            Assert.True(Easel.IsBlank);
        }
        AssertHangs(3, files: 3);
        // What somebody paints meanwhile isn't on a photo yet.
        Stroke(1, new(350, 200), new(830, 200));
        Tap(1120, 735);
        Tick(50);
        Stroke(1, new(350, 560), new(830, 560));
        Session.Pause(true);
        BeginAgain();
        Begin();
        Assert.False(Easel.IsBlank);
    }

    void AssertHangs(int pictures, int files)
    {
        Settle();
        Assert.Equal((pictures, files), (Hanging.Length, Photos.Length));
    }

    [Theory]
    [InlineData("a dot")]
    [InlineData("a quick face")]
    [InlineData("a star from the stencil")]
    [InlineData("a splash of paint")]
    [InlineData("the way of the mouse")]
    [InlineData("what the snail draws")]
    public void Whatever_is_to_be_seen_is_photographed_once_before_it_is_wiped(string mark)
    {
        switch (mark)
        {
            case "a dot":
                Tap(62, 715);
                Touch(1, FingerPhase.Began, 500, 400);
                Touch(1, FingerPhase.Ended, 500, 400);
                Tick();
                break;
            case "a quick face":
                Stroke(1, new(400, 200), new(880, 200), frames: 3);
                Stroke(2, new(560, 290), new(561, 290), frames: 1);
                Stroke(3, new(720, 290), new(721, 290), frames: 1);
                Stroke(4, new(520, 420), new(760, 420), frames: 3);
                break;
            default:
                (float x, float y) = mark switch
                {
                    "a star from the stencil" => (185, 230),
                    "a splash of paint" => (1092, 190),
                    "the way of the mouse" => (110f, 540f),
                    _ => (1170, 630),
                };
                Tap(x, y);
                Until("whoever paints is home", () => !Easel.FindAllBelow<Wanderer>().Any(static one => one.IsWandering), limit: 20);
                break;
        }
        Wipe();
        Until("the photo is kept", () => Photos.Length == 1);
        // The stamp is on the right.
        Texture photo = ImageFile.Read(File.ReadAllBytes(Photos[0]))!;
        Assert.Contains(photo.GetPixels().Where((_, at) => at % photo.Width < photo.Width * 0.8f), static pixel => !IsPaper(pixel));
        Wipe();
        Tick(30);
        Assert.Single(Photos);
    }

    /// <summary>Also when the next game has another window, and somebody paints beside the paper.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_the_snail_draws_unasked_pushes_no_picture_off_the_line(bool isHalfWipedByHand)
    {
        Scribbler snail = Scene.FindAnywhere<Scribbler>()!;
        Until("the snail has begun by itself", () => snail.Haste > 0, limit: 30);
        Until("it is home", () => !snail.IsWandering, limit: 20);
        string[] hanging = Hanging;
        if (isHalfWipedByHand)
            WipeByHand(rows: 4);
        Assert.False(Easel.IsBlank);
        Wipe();
        Tick(60);
        Assert.True(Easel.IsBlank);
        Assert.Empty(Photos);
        Assert.Equal(hanging, Hanging);
    }

    [Fact]
    public void What_is_on_a_photo_is_not_photographed_again_until_there_is_more()
    {
        Stroke(3, new(300, 200), new(950, 500));
        PaintWithTwo();
        Tap(1140, 370);
        Touch(1, FingerPhase.Ended, 830, 300);
        Touch(2, FingerPhase.Ended, 830, 450);
        Until("the photo is kept", static () => Easel.IsPhotographed);
        BeginAgain();
        Begin(width: 1280);
        Stroke(3, new(110, 540), new(110, 240), frames: 60);
        // The sponge is put down in the lower half.
        Stroke(3, new(1120, 735), new(800, 580), frames: 20);
        Tick(60);
        Assert.Single(Photos);
        Stroke(1, new(400, 200), new(401, 200), frames: 1);
        Wipe();
        Until("the dot is on the next one", () => Photos.Length == 2);
    }

    [Fact]
    public void A_photo_that_never_reached_the_disk_is_taken_again()
    {
        PaintWithTwo();
        Touch(9, FingerPhase.Began, 1140, 370);
        Tick();
        // From here on, the device lets nobody write.
        Session.Pause(true);
        string file = Path.Combine(Data, "painting.png");
        byte[] painting = File.ReadAllBytes(file);
        BeginAgain();
        Directory.Delete(Path.Combine(Data, "Pictures"), recursive: true);
        File.WriteAllBytes(file, painting);
        Begin();
        Wipe();
        Until("it is kept", () => Photos.Length == 1);
    }

    /// <summary>When the game was closed, nobody could know yet.</summary>
    [Fact]
    public void A_photo_that_reached_the_disk_after_the_end_is_not_taken_again()
    {
        Stroke(1, new(350, 200), new(830, 200));
        Tap(1140, 370);
        Session.Pause(true);
        SpinWait.SpinUntil(() => Photos.Length == 1, 10_000);
        BeginAgain();
        Begin();
        Until("it hangs there again", static () => Hanging.Length > 0);
        Wipe();
        AssertHangs(1, files: 1);
    }

    /// <summary>A line can be painted over in its own colour.</summary>
    [Fact]
    public void What_nobody_sees_takes_no_picture_off_the_line()
    {
        Stroke(1, new(350, 200), new(830, 200));
        Stroke(2, new(1120, 735), new(850, 550), frames: 30);
        Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
        AssertHangs(0, files: 1);
        Easel.Mark(Easel.Paper.Center);
        Wipe();
        AssertHangs(1, files: 2);
        BeginAgain();
        Begin();
        Until("it hangs there in the game after that", static () => Hanging.Length > 0);
    }

    /// <summary>Earlier versions took the latest photos, and knew less of the painting. Whatever else stands there, the table opens.</summary>
    [Theory]
    [InlineData(null, 2)]
    [InlineData("[{", 3)]
    [InlineData("""[null, {}, {"Place":99,"File":"a.png"}, {"Place":-1,"File":"a.png"}]""", 1)]
    public void What_hangs_on_the_line_stays_there_whatever_is_remembered_of_it(string? remembered, int pictures)
    {
        Stroke(1, new(350, 200), new(830, 200));
        Wipe();
        Stroke(1, new(350, 250), new(830, 250));
        Stroke(2, new(1120, 735), new(850, 560), frames: 30);
        GoHome();
        Enter();
        TakeLog();
        Settle();
        string[] hanging = Hanging;
        Assert.Equal(2, hanging.Length);
        BeginAgain();
        string preferences = Path.Combine(Data, "preferences.json"), painting = Path.Combine(Data, "painting.png");
        Dictionary<string, string> values = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(preferences))!;
        if (remembered is null)
        {
            values.Remove("Painting.Line");
            values["Painting.Draft"] = Path.GetFileName(Photos.Order().Last());
            byte[] kept = File.ReadAllBytes(painting);
            File.WriteAllBytes(painting, [.. kept[..(kept.AsSpan().LastIndexOf("IEND"u8) + 8)], 1]);
        }
        else
        {
            values["Painting.Line"] = remembered;
        }
        File.WriteAllText(preferences, JsonSerializer.Serialize(values));
        Begin();
        Assert.Equal(remembered == "[{" ? 1 : 0, TakeLog().Length);
        if (pictures > 1)
            Until("they hang there again", () => Hanging.SequenceEqual(hanging));
        Stroke(1, new(350, 350), new(830, 350));
        Wipe();
        AssertHangs(pictures, files: 3);
    }

    [Fact]
    public void Photos_hang_on_the_line_again_in_the_next_game()
    {
        for (int photo = 0; photo < 3; photo++)
        {
            Tick(30);
            PaintWithTwo();
            Touch(9, FingerPhase.Began, 1140, 370);
            Tick();
            for (int finger = 1; finger <= 9; finger++)
                Touch(finger, FingerPhase.Ended, 1140, 370);
        }
        // The last one has only just clicked.
        BeginAgain();
        string[] files = [.. Photos.Order()];
        Assert.Equal(3, files.Length);
        File.Delete(files[0]);
        File.WriteAllBytes(files[1], File.ReadAllBytes(files[1])[..20]);
        File.WriteAllText(Path.Combine(Data, "Pictures", "holiday.png"), "not from here");
        // Nobody ever writes into it, and the photos before it are waited for.
        if (!OperatingSystem.IsWindows())
            Process.Start("mkfifo", Path.Combine(Data, "Pictures", "2040-01-01-000000.000.png")).WaitForExit();
        Begin();
        Until("the one that is whole hangs there", () => Hanging.Length == 1);

        // The child is soon gone again, and comes back.
        GoHome();
        Enter();
        Assert.Single(Hanging);
        Stroke(1, new(350, 200), new(830, 200));
        Tap(1140, 370);
        Until("the new one hangs beside it", () => Hanging.Length == 2);
    }
}
