using DezoCrew.Creator.Moments;
using DezoMoments;
using Desktop.Scenes;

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
}
