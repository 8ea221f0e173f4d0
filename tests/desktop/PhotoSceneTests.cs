using DezoCrew.Creator;
using DezoCrew.Creator.Moments;
using DezoCrew.Creator.Outfits;
using DezoCrew.Rigs;
using DezoMoments;
using DezoPlayset.Utils;
using Desktop.Scenes;
using Tests.Crew;
using Tests.Moments;

namespace Tests.Desktop;

public sealed class PhotoSceneTests() : TestSession(TestWindow.Take(), dataFolder: Directory.CreateTempSubdirectory("photo").FullName)
{
    public override void Dispose()
    {
        string data = Session.Settings.DataFolder!;
        base.Dispose();
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void A_friend_is_photographed_and_nobody_sees_the_studio()
    {
        DeviceProfile.Current.Screen.Resize(64, 40);
        PhotoScene.Open();
        Texture? photo = null;
        MomentsCache.OnMomentWasCached += moment =>
        {
            string folder = Path.Combine(MomentsCache.GetAccountUploadFolder(moment.AccountId!)!, moment.CacheId!);
            photo = ImageFile.Read(File.ReadAllBytes(Path.Combine(folder, moment.Assets![0].filename!)));
        };
        Until("there is a photo", () => photo is not null);
        Color32[] pixels = photo!.GetPixels();
        Assert.Equal((512, 512), (photo.Width, photo.Height));
        // The backdrop reaches every edge, and somebody stands before it.
        Assert.DoesNotContain((Color32)Color.White, (Color32[])[pixels[0], pixels[511], pixels[^512], pixels[^1]]);
        Assert.True(pixels.Distinct().Count() > 500);
        Assert.Single(Session.Picture.Capture().GetPixels().Distinct());
    }

    [Fact]
    public void The_photo_is_seen_only_when_the_camera_pushes_it_out()
    {
        DeviceProfile.Current.Screen.Resize(64, 40);
        PhotoScene.Open();
        Until("the camera comes up", static () => Scene.FindAnywhere<ToyCamera>() is not null);
        CameraSlot.AssertHoldsBack(Scene.FindAnywhere<ToyCamera>()!.Card!, () => Tick());
    }

    [Fact]
    public void Whoever_comes_in_between_gets_the_photo_and_nothing_is_left_behind()
    {
        DeveloperScenes.OpenScene("workshop", "Photo");
        Tick();
        CreatorMomentCapturer studio = Scene.FindAnywhere<CreatorMomentCapturer>()!;
        SceneObject somebody = new("somebody");
        int objects = Scene.FindAllAnywhere<Transform>(includeInactive: true).Length;
        List<Texture?> photos = [];
        studio.CaptureCharacter(somebody, photos.Add);
        studio.CaptureCharacter(somebody, photos.Add);
        Tick(2);
        Assert.Equal([false, true], photos.Select(static photo => photo is not null));
        Assert.Equal(objects, Scene.FindAllAnywhere<Transform>(includeInactive: true).Length);
        Assert.DoesNotContain(studio.ShotConfigs, static shot => shot.BackgroundRoot!.SceneObject.IsActive);
    }

    /// <summary>Nothing hangs before a hat, and no hat leaves the picture.</summary>
    [Theory]
    [InlineData("round")]
    [InlineData("tall")]
    [InlineData("small")]
    public void Everybody_fits_before_every_backdrop_with_every_hat(string build)
    {
        DeveloperScenes.OpenScene("workshop", "Photo");
        Tick();
        CreatorMomentCapturer studio = Scene.FindAnywhere<CreatorMomentCapturer>()!;
        ShotConfig[] shots = [.. studio.ShotConfigs.SelectMany(static shot => shot.CharacterPositions.Select(spot => shot with { CharacterPositions = [spot] }))];
        CharacterCreatorController creator = Scene.FindAnywhere<CharacterCreatorController>()!;
        creator.EditCharacter(GuestTests.Make(build), null);
        foreach (IOutfit? hat in Assets.Load<OutfitCollectionInfo>("content/crew/choices/hats.asset")!.GetOutfits(null))
        {
            creator.ApplyOutfit(hat);
            Tick(20);
            foreach (ShotConfig shot in shots)
            {
                studio.ShotConfigs = [shot];
                studio.CaptureCharacter(creator.CharacterPreview!.SceneObject, null);
                SceneObject friend = studio.FindBelow<CrewCharacter>()!.SceneObject;
                Bounds seen = friend.CalculateRendererBounds<MeshRenderer>();
                string what = $"{build} with {hat} before {shot.BackgroundRoot!.Name}";
                Assert.True(Math.Max(seen.Max.Y, Math.Max(seen.Max.X, -seen.Min.X)) < shot.CameraSize, $"{what} is cut off by the edge: {seen}");
                foreach (MeshRenderer part in shot.BackgroundRoot.FindAllBelow<MeshRenderer>().Where(part => !part.Transform.IsPartOf(friend.Transform)))
                    Assert.False(part.Bounds.Min.Z < seen.Min.Z && part.Bounds.Max.Y > seen.Center.Y, $"{what} stands behind {part.Name}.");
                Tick(2);
            }
        }
    }
}
