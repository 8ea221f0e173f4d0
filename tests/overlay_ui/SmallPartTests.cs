using DezoStore;
using Stagehand.UI;

namespace Tests.Overlay;

public sealed class SmallPartTests : TestSession
{
    readonly SceneObject m_Canvas;

    public SmallPartTests() => m_Canvas = new SceneObject("canvas").Add<Canvas>().SceneObject;

    [Fact]
    public void A_button_acts_once_when_it_has_been_held_long_enough()
    {
        int count = 0;
        ButtonLongPress button = new SceneObject("button", m_Canvas).Add<ButtonLongPress>();
        button.LongPressAction = () => count++;
        PointerEvent finger = new();
        button.PointerDown(finger);
        Tick(174);
        button.PointerUp(finger);
        Tick(30);
        Assert.Equal(0, count);
        button.PointerDown(finger);
        Tick(400);
        Assert.Equal(1, count);
    }

    [Fact]
    public void A_film_is_covered_until_its_first_picture_has_been_drawn()
    {
        SceneObject film = new("film", m_Canvas) { IsActive = false };
        PictureStrip strip = film.Add<PictureStrip>();
        strip.m_Pictures = [new Texture(4, 4), new Texture(4, 4)];
        Image preview = new SceneObject("preview", film).Add<Image>();
        VideoComponent video = film.Add<VideoComponent>();
        (video.m_VideoImage, video.m_PreviewImage) = (film.Add<Image>(), preview);
        film.IsActive = true;
        Tick();
        Assert.True(preview.IsEnabled);
        Until("the film plays alone", () => strip.IsPlaying && !preview.IsEnabled);
        video.Repaint();
        Assert.False(preview.IsEnabled);
        Tick(12);
        Assert.True(strip.Frame > 0);
    }

    [Fact]
    public void A_minimum_follows_a_text_that_becomes_shorter()
    {
        Label label = new SceneObject("label", m_Canvas).Add<Label>();
        label.Text = "Datenschutzbestimmungen";
        LayoutElement room = label.SceneObject.Add<LayoutElement>();
        label.SceneObject.Add<SetMinWidthToPreferredWidth>();
        Tick(2);
        float wide = room.MinWidth;
        label.Text = "隐私";
        Tick(2);
        Assert.True(wide > 200 && room.MinWidth < 100);
    }
}
