using DezoAudio;
using DezoCore.Depth;
using Desktop.Scenes;

namespace Tests.Desktop;

public sealed class LayoutSceneTests : TestSession
{
    [Fact]
    public void What_is_touched_comes_to_the_top_with_a_sound()
    {
        LayoutScene scene = LayoutScene.Open();
        Tick();
        Layer lowest = scene.Heap.GetChildAt(0)!;
        Vector3 place = scene.Artboard.Camera.SceneToScreen(lowest.Transform.Position - new Vector3(50, 50, 0));
        Input.Post(new FingerInput(1, FingerPhase.Began, new(place.X, place.Y)));
        Tick();
        Assert.Equal((2, 5), (scene.Heap.IndexOf(lowest), lowest.Rank));
        Assert.True(lowest.FindBelow<AudioPlayer>()!.IsPlaying);
        Assert.NotEqual(Vector3.One, lowest.Transform.LocalScale);
        Until("it has its size again", () => lowest.Transform.LocalScale == Vector3.One);
    }
}
