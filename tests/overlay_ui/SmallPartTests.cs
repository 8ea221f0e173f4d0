using DezoAudio;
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
        // Another one that was there, too, leaves.
        button.PointerUp(new());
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
        Tick();
        film.IsActive = false;
        film.IsActive = true;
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

    [Fact]
    public void A_toggle_that_was_set_while_it_was_hidden_has_the_right_colour()
    {
        SceneObject box = new("box", m_Canvas);
        Toggle toggle = box.Add<Toggle>();
        SetGraphicColorOnToggleValueChanged colour = box.Add<SetGraphicColorOnToggleValueChanged>();
        colour.m_Graphic = box.Add<Image>();
        colour.m_OnColor = Color.White;
        colour.m_OffColor = Color.Black;
        foreach (bool isOn in (bool[])[true, false])
        {
            Tick();
            box.IsActive = false;
            toggle.Value = isOn;
            box.IsActive = true;
            Assert.Equal(isOn ? Color.White : Color.Black, colour.m_Graphic!.Color);
        }
    }

    [Fact]
    public void A_view_that_goes_silences_its_own_sound_only()
    {
        SoundClip chime = SoundClip.FromSamples("chime", new float[4410]), song = SoundClip.FromSamples("song", new float[441000]);
        SceneObject page = new("page", m_Canvas) { IsActive = false };
        View view = page.Add<View>();
        ViewAudioComponent sound = page.Add<ViewAudioComponent>();
        (sound.AudioClip, sound.Loop) = (chime, false);
        page.IsActive = true;
        view.OnDidAppear(true);
        Until("the chime is over", () => !sound.AudioPlayer!.IsPlaying);
        Tick(2);
        AudioPlayer other = AudioManager.Instance!.Play(song)!;
        view.OnWillDisappear(true);
        Tick(40);
        page.Destroy();
        Tick();
        Assert.Equal((true, 1), (other.IsPlaying, other.Volume));
        // Its voice can be used by others.
        Assert.Single(AudioManager.Instance.AudioPlayerPool.Children);
    }

    [Fact]
    public void A_film_is_as_wide_as_the_screen()
    {
        SceneObject page = new("page", m_Canvas) { IsActive = false };
        View view = page.Add<View>();
        VideoResizerComponent resizer = page.Add<VideoResizerComponent>();
        Transform film = new SceneObject("film", page).Transform;
        (resizer.m_VideoRectTransform, resizer.m_VideoComponent) = (film, film.SceneObject.Add<VideoComponent>());
        page.IsActive = true;
        view.Repaint();
        Assert.Equal((Session.Picture.Width, 4.25f), (MathF.Round(film.Size.X), film.Size.X / film.Size.Y));
        // It reaches up to where it hangs from.
        film.AnchoredPosition = new(0, -500);
        view.Repaint();
        Assert.Equal(new(2125, 500), film.Size);
    }

    [Fact]
    public void A_highlight_goes_round_and_rests_for_a_step_outside_the_ring()
    {
        DownloadSpinner ring = new SceneObject("ring").Add<DownloadSpinner>();
        (ring.UpdateDelay, ring.Material) = (1000, null);
        ring.SetAlpha(1);
        Tick();
        float[] seen = new float[13];
        for (int step = 0; step < seen.Length; step++, ring.UpdateSpinner())
            seen[step] = MathF.Round(ring.AlphaOf(0), 3);
        Assert.Equal([1, 0.942f, 0.883f], seen[..3]);
        Assert.Equal([0.358f, 0.3f], seen[^2..]);
        Assert.Equal(1, ring.AlphaOf(0));
    }
}
