using System.Text;
using Packer.Art;

namespace Tests.Packer;

/// <summary>Borders of drawings fade over one pixel, however large they are shown.</summary>
public sealed class SmoothEdgeTests() : TestSession(TestWindow.Take())
{
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void Borders_fade_over_one_pixel_at_every_size(int pixelsPerUnit)
    {
        // Its right side lies in the middle of a pixel.
        float right = 10.5f / pixelsPerUnit;
        Texture picture = Show(FormattableString.Invariant($"<rect x='-5' y='-5' width='{right + 5}' height='10'/>"), pixelsPerUnit);
        Assert.Equal([0, 0, 128, 255, 255], picture.GetPixels().AsSpan(40 * picture.Width + 48, 5).ToArray().Select(pixel => (int)pixel.R), (wanted, found) => Math.Abs(wanted - found) < 30);
    }

    [Fact]
    public void No_seam_runs_from_a_hole_to_the_border()
    {
        Texture picture = Show("<path d='M-30 -30H30V30H-30ZM-9 1L2 9L9 0.3L0 -9Z' opacity='0.5'/>", pixelsPerUnit: 1);
        Assert.Single(Enumerable.Range(15, 50).Select(y => picture.GetPixels()[y * picture.Width + 52]).Distinct());
    }

    Texture Show(string shape, int pixelsPerUnit)
    {
        DeviceProfile.Current.Screen.Resize(80, 80);
        SceneObject eye = new("camera");
        eye.Transform.Position = new(0, 0, -10);
        Camera camera = eye.Add<Camera>();
        (camera.Background, camera.OrthographicSize) = (Color.White, 40f / pixelsPerUnit);

        SceneObject drawing = new("drawing");
        byte[] svg = Encoding.UTF8.GetBytes($"<svg xmlns='http://www.w3.org/2000/svg'>{shape}</svg>");
        drawing.Add<MeshFilter>().SharedMesh = SheetReader.Read("drawing.svg", new MemoryStream(svg), new ArtSettings { PixelsPerUnit = 1 }).Root.Mesh;
        drawing.Add<MeshRenderer>().SharedMaterial = new Material(Shaders.VertexColor);
        Tick();
        return Session.Picture.Capture();
    }
}
