using DezoDrawing;
using DezoPhoto;
using Packer;
using PaperTheatre.Painting;

namespace Content.Painting;

/// <summary>What can be painted on: it ends where the paper does.</summary>
static class Paper
{
    /// <summary>Half of it, in scene units, and its middle on the table.</summary>
    const float HalfHeight = 2.3f, Aspect = 1.6f;
    static readonly Vector3 s_Middle = new(6.4f, -3.92f, 0);

    /// <summary>How large a unit is in which lines are measured: small enough for smooth bends.</summary>
    public const float LineUnit = 0.05f;

    /// <summary>The camera for photos sees nothing else.</summary>
    const int Layer = 9;

    /// <summary>Shows a painting or a photo of one; what photos are stamped with; and what lies under cards.</summary>
    public const string Picture = $"{Folder}/Picture.material", Logo = $"{Folder}/Resources/LogoMesh.mesh", Shadow = $"{Folder}/Shadow.material";
    public const string Folder = "content/painting";

    static readonly Color s_Color = Color.Parse("#FFF6E4");

    public static void AddTo(Workbench bench)
    {
        bench.Material(Picture, static () => new Material(Shaders.Textured));
        bench.Material(Shadow, static () => new Material(Shaders.OneColor) { Color = Color.Parse("#7A4F3A50") });
        bench.Mesh(Logo, () => Centered(bench.Whole(bench.Drawing("painting")["stamp-mark"])!));
        bench.Material($"{Folder}/Resources/LogoMaterial.material", static () => new Material(Shaders.VertexColor));
    }

    public static DrawingController Place(Workbench bench, SceneObject sheet)
    {
        SceneObject paper = Author.Object("painting", sheet);
        paper.Transform.LocalPosition = s_Middle;
        DrawingController controller = Author.Add<DrawingController>(paper);
        // Behind all that can be touched. Drawn before the cameras look, a line is under its finger in the same frame.
        (controller.m_Priority, controller.m_RenderMode) = (-10, DrawingControllerRenderMode.LatePerFrame);
        Author.Add<LineDrawingTool>(paper).Material = bench.Paper;

        Camera eye = AddEye("eye", paper);
        Author.Add<PaperView>(eye.SceneObject);
        Camera photos = AddEye("photo eye", paper);
        (photos.Layers, photos.Background) = (1u << Layer, s_Color);
        Author.Add<PhotoCamera>(photos.SceneObject);

        SceneObject lines = Author.Object("lines", paper), surface = Author.Object("surface", lines);
        lines.Transform.LocalScale = new(LineUnit, LineUnit, 1);
        surface.Layer = Layer;
        Author.Add<MeshFilter>(surface).SharedMesh = Author.Asset<Mesh>(Moments.Moments.PictureMesh);
        Author.Add<MeshRenderer>(surface).SharedMaterial = Author.Asset<Material>(Picture);
        DrawingSurface picture = Author.Add<DrawingSurface>(surface);
        (picture.Camera, picture.Color, picture.StartupMode) = (eye, s_Color, DrawingSurface.StartMode.None);
        return controller;
    }

    static Camera AddEye(string name, SceneObject paper)
    {
        SceneObject at = Author.Object(name, paper);
        at.Transform.LocalPosition = new(0, 0, -10);
        Camera eye = Author.Add<Camera>(at);
        (eye.OrthographicSize, eye.Aspect, eye.IsEnabled) = (HalfHeight, Aspect, false);
        return eye;
    }

    /// <summary>Presets expect it so.</summary>
    static Mesh Centered(Mesh mesh)
    {
        Mesh centered = new(mesh.Name);
        Vector3 center = mesh.Bounds.Center;
        centered.SetVertices([.. mesh.Vertices.ToArray().Select(vertex => vertex - center)]);
        centered.SetColors(mesh.Colors);
        centered.SetIndices(mesh.Indices);
        centered.SetEdges(mesh.Edges);
        return centered;
    }
}
