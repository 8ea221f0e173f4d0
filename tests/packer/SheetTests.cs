using System.Text;
using Packer;
using Packer.Art;

namespace Tests.Packer;

public sealed class SheetTests
{
    static ArtSheet Read(string contents) => SheetReader.Read(
        "toys.svg",
        new MemoryStream(Encoding.UTF8.GetBytes($"<svg xmlns=\"http://www.w3.org/2000/svg\">\n{contents}\n</svg>")),
        new ArtSettings { PixelsPerUnit = 1 });

    /// <summary>Every shape is 20 wide and has its upper left corner at 10, 10.</summary>
    [Theory]
    [InlineData("<rect x='10' y='10' width='20' height='20'/>", 400)]
    [InlineData("<rect x='10' y='10' width='20' height='20' rx='10'/>", 314.2)]
    [InlineData("<circle cx='20' cy='20' r='10'/>", 314.2)]
    [InlineData("<ellipse cx='20' cy='15' rx='10' ry='5'/>", 157.1)]
    [InlineData("<polygon points='10,10 30,10 30,30'/>", 200)]
    [InlineData("<rect width='2' height='2' transform='translate(10 10) scale(10)'/>", 400)]
    [InlineData("<path d='M10 10h20v20H10z'/>", 400)]
    [InlineData("<path d='m10,10l20-0 0,20-20,0'/>", 400)]
    [InlineData("<path d='M10 20A10 10 0 0 1 30 20A10 10 0 0110 20'/>", 314.2)]
    [InlineData("<path d='M10 20a10 10 0 1 1 10 10z'/>", 285.6)]
    [InlineData("<path d='M10 20C10 6.667 30 6.667 30 20S10 33.333 10 20Z'/>", 320)]
    [InlineData("<path d='M10 20Q15 0 20 20T30 20Z'/>", 133.3)]
    [InlineData("<path d='M10 10h20v20h-20z M15 15h10v10h-10z'/>", 400)]
    [InlineData("<path d='M10 10h20v20h-20z M15 15v10h10v-10z'/>", 300)]
    [InlineData("<path fill-rule='evenodd' d='M10 10h20v20h-20z M15 15h10v10h-10z'/>", 300)]
    public void Shapes_cover_their_area(string shape, double area)
    {
        Mesh mesh = Read(shape).Root.Mesh!;
        Assert.Equal(area, MeshArea.Of(mesh), area * 0.015);
        Assert.Equal(new Vector2(10, -10), new(mesh.Bounds.Min.X, mesh.Bounds.Max.Y), new Near(0.2f));
        Assert.Equal(30, mesh.Bounds.Max.X, 0.2f);
    }

    [Fact]
    public void Groups_become_parts_around_their_joints()
    {
        ArtSheet sheet = Read("""
            <g id="hat" transform="translate(100 50) rotate(90)" fill="#FF0000">
              <g><rect width="10" height="4"/></g>
              <g id="feather" transform="translate(10 0)"><rect width="2" height="2" fill="#00f" opacity="0.5"/></g>
              <rect width="1" height="1"/>
            </g>
            """);
        ArtPart hat = sheet["hat"], feather = sheet["feather"];
        Assert.Equal((new Vector2(100, -50), -90), (hat.Position, hat.Angle));
        Assert.Equal(["feather", "hat-over"], hat.Parts.Select(part => part.Name));
        Assert.Equal(new Color32(0, 0, 255, 128), feather.Mesh!.Colors[0]);
        Assert.Equal(new Color32(255, 0, 0), hat.Mesh!.Colors[0]);

        // Turned to hang down from the joint.
        Mesh whole = sheet.Root.ToSingleMesh()!;
        Assert.Equal(40 + 4 + 1, MeshArea.Of(whole), 0.01);
        Assert.Equal(new Vector2(100, -62), new(whole.Bounds.Max.X, whole.Bounds.Min.Y), new Near(0.01f));
    }

    [Theory]
    [InlineData("<g id='a'>\n<text>hello</text></g>", "toys.svg(3): error: drawings can't have <text>")]
    [InlineData("<g id='a'/>\n\n<g id='a'/>", "toys.svg(4): error: there is another 'a'")]
    [InlineData("<rect width='1' height='1' filter='url(#blur)'/>", "toys.svg(2): error: drawings can't have filter")]
    [InlineData("<rect width='1' height='1' fill='url(#sky)'/>", "toys.svg(2): error: 'url(#sky)' is no flat colour")]
    [InlineData("<path d='M0 0L10'/>", "toys.svg(2): error: a number is missing")]
    [InlineData("<g data-largest-size='0'/>", "toys.svg(2): error: data-largest-size has to be more than 0")]
    [InlineData("<g/>\n<path fill-rule='evenodd' d='M0 0H30V30H0ZM5 5H15V15H5ZM15 15H25V25H15Z'/>", "toys.svg(3): error: a piece of this shape would be missing")]
    [InlineData("<g>", "toys.svg(3): error: ")]
    public void What_cannot_be_drawn_names_file_and_line(string contents, string message)
    {
        Assert.StartsWith(message, Assert.Throws<ContentException>(() => Read(contents)).Message);
    }

    [Fact]
    public void What_a_group_shows_itself_lies_behind_its_parts()
    {
        ArtPart dice = Read("<g id='dice'><rect width='9' height='9'/><g id='dice-eye'><rect width='1' height='1'/></g></g>")["dice"];
        Assert.Equal([("dice", 9f), ("dice-eye", 1f)], dice.Shown.Select(static part => (part.Name, part.Mesh!.Bounds.Size.X)));
    }

    [Fact]
    public void Flip_books_are_groups_that_count()
    {
        ArtSheet sheet = Read("<g id='wheel-1'/><g id='wheel-0'/><g id='wheel-3'/>");
        Assert.Equal(["wheel-0", "wheel-1"], sheet.Frames("wheel").Select(frame => frame.Name));
        Assert.Contains("'wheels-0'", Assert.Throws<BadDataException>(() => sheet.Frames("wheels")).Message);
    }

    sealed class Near(float distance) : IEqualityComparer<Vector2>
    {
        public bool Equals(Vector2 a, Vector2 b) => Vector2.Distance(a, b) <= distance;
        public int GetHashCode(Vector2 point) => 0;
    }
}
