using System.Text;
using DezoUI;
using Packer.Art;
using Stagehand.UI;

namespace Tests.Packer;

/// <summary>Borders of drawings fade over one pixel, however large they are shown.</summary>
public sealed class SmoothEdgeTests() : TestSession(TestWindow.Take())
{
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void Borders_fade_over_one_pixel_at_every_size(int pixelsPerUnit) => AssertFades(Show(Square(10.5f / pixelsPerUnit), pixelsPerUnit));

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
        graphic.Mesh = Read(Square(5.25f));
        graphic.PixelsPerUnit = 1;
        graphic.ColorMode = MeshGraphicColorMode.VertexColor;
        Tick();
        square.Transform.LocalScale = new(2);
        Tick();
        AssertFades(Session.Picture.Capture());
    }

    [Fact]
    public void No_seam_runs_from_a_hole_to_the_border()
    {
        Texture picture = Show("<path d='M-30 -30H30V30H-30ZM-9 1L2 9L9 0.3L0 -9Z' opacity='0.5'/>", pixelsPerUnit: 1);
        Assert.Single(Enumerable.Range(15, 50).Select(y => picture.GetPixels()[y * picture.Width + 52]).Distinct());
    }

    /// <summary>The right side lies in the middle of the third pixel.</summary>
    static void AssertFades(Texture picture) => Assert.Equal(
        [0, 0, 128, 255, 255],
        picture.GetPixels().AsSpan(40 * picture.Width + 48, 5).ToArray().Select(pixel => (int)pixel.R),
        (wanted, found) => Math.Abs(wanted - found) < 30);

    static string Square(float right) => FormattableString.Invariant($"<rect x='-5' y='-5' width='{right + 5}' height='10'/>");

    static Mesh Read(string shape)
    {
        byte[] svg = Encoding.UTF8.GetBytes($"<svg xmlns='http://www.w3.org/2000/svg'>{shape}</svg>");
        return SheetReader.Read("drawing.svg", new MemoryStream(svg), new ArtSettings { PixelsPerUnit = 1 }).Root.Mesh!;
    }

    Texture Show(string shape, int pixelsPerUnit)
    {
        DeviceProfile.Current.Screen.Resize(80, 80);
        SceneObject eye = new("camera");
        eye.Transform.Position = new(0, 0, -10);
        Camera camera = eye.Add<Camera>();
        (camera.Background, camera.OrthographicSize) = (Color.White, 40f / pixelsPerUnit);

        SceneObject drawing = new("drawing");
        drawing.Add<MeshFilter>().SharedMesh = Read(shape);
        drawing.Add<MeshRenderer>().SharedMaterial = new Material(Shaders.VertexColor);
        Tick();
        return Session.Picture.Capture();
    }
}
