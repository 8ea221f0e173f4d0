/*
 * Draws texts and lines into a scene and measures them in the captured picture. The constructor
 * sets up a camera before which nothing else stands, so that every bright pixel belongs to what
 * the test has drawn. Seen lets one frame pass and gives the bounds of those pixels; calling it
 * twice therefore looks at two different frames. The last test needs no picture and reads the log.
 */
using DezoDebug;
using Debug = DezoDebug.Debug;

namespace Tests.DeveloperTools;

public sealed class SceneTextTests : TestSession
{
    public SceneTextTests() : base(TestWindow.Take())
    {
        // One unit is a hundred pixels; the origin lies in the middle.
        DeviceProfile.Current.Screen.Resize(600, 400);
        SceneObject eye = new("camera");
        eye.Transform.Position = new(0, 0, -10);
        eye.Add<Camera>().OrthographicSize = 2;
    }

    /// <summary>From the leftmost to the rightmost pixel that isn't black, and from the lowest to the highest.</summary>
    Rect Seen()
    {
        Tick();
        Texture picture = Session.Picture.Capture();
        Color32[] pixels = picture.GetPixels();
        (Vector2 min, Vector2 max) = (new(float.MaxValue), new(float.MinValue));
        for (int i = 0; i < pixels.Length; i++)
        {
            if (pixels[i].R < 128)
                continue;
            Vector2 at = new(i % picture.Width, i / picture.Width);
            (min, max) = (Vector2.Min(min, at), Vector2.Max(max, at + Vector2.One));
        }
        // Nothing bright was found, and max still lies below min.
        return max.X < min.X ? default : Rect.FromMinMax(min, max);
    }

    [Fact]
    public void A_text_stands_in_the_scene_for_one_frame()
    {
        TextRenderer renderer = new("Nunito", 20);
        renderer.Draw("H", Vector3.Zero, Color.White);
        Rect one = Seen();
        Assert.InRange(one.X, 300, 315);
        Assert.InRange(one.Height, 40, 80);
        Assert.Equal(default, Seen());

        // A character that none can see is passed over.
        renderer.Draw("\u200BHH", Vector3.Zero, Color.White);
        Assert.True(renderer.Font.TryGet('H', out GlyphPicture letter));
        // The second H adds one advance to the width, and the invisible character before it adds
        // nothing. The advance is scaled to units and then to 100 pixels each.
        Assert.InRange(Seen().Width - one.Width, letter.Advance * TextRenderer.GetScale(renderer.Font) * 100 - 2, letter.Advance * TextRenderer.GetScale(renderer.Font) * 100 + 2);
        renderer.Draw("H", new(1, 0, 0), Color.White, 2);
        Assert.InRange(Seen().Height, one.Height * 2 - 3, one.Height * 2 + 3);
    }

    [Fact]
    public void Lines_stay_in_the_scene_for_a_while()
    {
        // The size is given as half extents: 1 and 0.5 make a box of 2 by 1 units, or 200 by 100
        // pixels. Half a second is 30 frames, so it is gone after 40 more.
        Debug.DrawBounds(new Bounds(Vector3.Zero, new(1, 0.5f, 1)), Color.White, 0.5f);
        Rect box = Seen();
        Assert.InRange(box.Width, 199, 203);
        Assert.InRange(box.Height, 99, 103);
        Tick(40);
        Assert.Equal(default, Seen());
    }

    [Fact]
    public void What_should_be_and_is_not_is_told()
    {
        Debug.Assert(true, "fine");
        Debug.Assert(false);
        Debug.AssertFormat(false, "{0} of {1", 1);
        Debug.LogWarningFormat("{0} warnings", 2);
        Assert.Equal(["Failed assertion", "Failed assertion: {0} of {1", "2 warnings"], TakeLog());
        // Half of 255 is 127.5, which is cut to 127, or 7f.
        Assert.Equal("ff00007f", Debug.ColorToHex(new(1, 0, 0, 0.5f)));
    }
}
