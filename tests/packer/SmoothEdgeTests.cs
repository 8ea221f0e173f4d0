using System.Text;
using DezoUI;
using Packer.Art;
using Stagehand.UI;

namespace Tests.Packer;

/// <summary>Borders of drawings fade over one pixel, however large they are shown.</summary>
public sealed class SmoothEdgeTests() : TestSession(TestWindow.Take())
{
    static readonly int[] s_Border = [0, 0, 128, 255, 255];
    static readonly Func<int, int, bool> s_Near = static (wanted, found) => Math.Abs(wanted - found) < 30;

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
        SceneObject square = new("square");
        square.Add<MeshFilter>().SharedMesh = Square(10.5f / pixelsPerUnit);
        square.Add<MeshRenderer>().SharedMaterial = new Material(Shaders.VertexColor);
        Assert.Equal(s_Border, Row(from: 48), s_Near);
    }

    [Fact]
    public void They_do_so_on_canvases_too_whatever_size_they_had_before()
    {
        DeviceProfile.Current.Screen.Resize(80, 80);
        SceneObject page = new("page");
        page.Add<Canvas>();
        SceneObject paper = new("paper", page);
        paper.Transform.Stretch();
        paper.Add<Image>();
        SceneObject square = new("square", page);
        (square.Transform.Size, square.Transform.LocalScale) = (default, new(0.01f));
        MeshGraphic graphic = square.Add<MeshGraphic>();
        (graphic.Mesh, graphic.PixelsPerUnit, graphic.ColorMode) = (Square(5.25f), 1, MeshGraphicColorMode.VertexColor);
        Tick();
        square.Transform.LocalScale = new(2);
        Assert.Equal(s_Border, Row(from: 48), s_Near);
    }

    static Mesh Square(float right) => SheetReader.Read(
        "square.svg",
        new MemoryStream(Encoding.UTF8.GetBytes(FormattableString.Invariant($"<svg xmlns='http://www.w3.org/2000/svg'><rect x='-5' y='-5' width='{right + 5}' height='10'/></svg>"))),
        new ArtSettings { PixelsPerUnit = 1 }).Root.Mesh!;

    int[] Row(int from)
    {
        Tick();
        Texture picture = Session.Picture.Capture();
        return [.. picture.GetPixels().AsSpan(40 * picture.Width + from, 5).ToArray().Select(static pixel => (int)pixel.R)];
    }
}
