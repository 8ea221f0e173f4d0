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
        DeviceProfile.Current.Screen.Resize(80, 80);
        SceneObject eye = new("camera");
        eye.Transform.Position = new(0, 0, -10);
        Camera camera = eye.Add<Camera>();
        (camera.Background, camera.OrthographicSize) = (Color.White, 40f / pixelsPerUnit);

        // Its right side lies in the middle of a pixel.
        float right = 10.5f / pixelsPerUnit;
        string drawing = FormattableString.Invariant($"<svg xmlns='http://www.w3.org/2000/svg'><rect x='-5' y='-5' width='{right + 5}' height='10'/></svg>");
        SceneObject square = new("square");
        square.Add<MeshFilter>().SharedMesh = SheetReader.Read("square.svg", new MemoryStream(Encoding.UTF8.GetBytes(drawing)), new ArtSettings { PixelsPerUnit = 1 }).Root.Mesh;
        square.Add<MeshRenderer>().SharedMaterial = new Material(Shaders.VertexColor);
        Tick();

        Texture picture = Session.Picture.Capture();
        Assert.Equal([0, 0, 128, 255, 255], picture.GetPixels().AsSpan(40 * picture.Width + 48, 5).ToArray().Select(pixel => (int)pixel.R), (wanted, found) => Math.Abs(wanted - found) < 30);
    }
}
