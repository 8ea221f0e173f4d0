using DezoDrawing;
using DezoPhoto;
using Packer;
using PaperTheatre.Painting;

namespace Content.Painting;

/// <summary>The paper that children paint on. A painting ends where the paper does.</summary>
static class Paper
{
    /// <summary>Half the height of what can be painted on, which is a little more than the paper, and of what photos show, which is a little less, in scene units.</summary>
    const float HalfHeight = 2.4f, HalfPhoto = 2.34f;
    const float Aspect = 1.6f;

    /// <summary>Where the middle of the paper lies on the table, in scene units.</summary>
    static readonly Vector3 s_Middle = new(6.4f, -3.92f, 0);

    /// <summary>The unit in which lines are measured, in scene units. No piece of a bend is shorter, so it is as fine as a pixel.</summary>
    public const float LineUnit = 0.01f;

    /// <summary>The layer of the painting. The camera for photos sees nothing else.</summary>
    const int Layer = 9;

    /// <summary>
    /// The material that shows a painting or a photo of one, the mesh with which photos are stamped, and the material of what lies under
    /// cards.
    /// </summary>
    public const string Picture = $"{Folder}/Picture.material", Logo = $"{Folder}/Resources/LogoMesh.mesh", Shadow = $"{Folder}/Shadow.material";
    public const string Folder = "content/painting";
    const string Face = $"{Folder}/Paper.mesh";

    static readonly Color s_Color = Color.Parse("#FFF6E4");

    public static void AddTo(Workbench bench)
    {
        bench.Material(Picture, static () => new Material(Shaders.Textured));
        bench.Material(Shadow, static () => new Material(Shaders.OneColor) { Color = Color.Parse("#7A4F3A50") });
        // With the paper's own edge. Whoever shows it makes it as large as what can be painted on.
        bench.Mesh(Face, () => Moments.Moments.MakePicture(
            bench.Whole(bench.Drawing("painting")["place"]["paper"]["paper-sheet"]["paper-face"])!, s_Middle.AsVector2(), new Vector2(Aspect, 1) * HalfHeight * 2));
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

        Camera eye = AddEye("eye", paper, HalfHeight);
        Author.Add<PaperView>(eye.SceneObject);
        Camera photos = AddEye("photo eye", paper, HalfPhoto);
        (photos.Layers, photos.Background) = (1u << Layer, s_Color);
        Author.Add<PhotoCamera>(photos.SceneObject);

        SceneObject lines = Author.Object("lines", paper), surface = Author.Object("surface", lines);
        lines.Transform.LocalScale = new(LineUnit, LineUnit, 1);
        surface.Layer = Layer;
        Author.Add<MeshFilter>(surface).SharedMesh = Author.Asset<Mesh>(Face);
        Author.Add<MeshRenderer>(surface).SharedMaterial = Author.Asset<Material>(Picture);
        DrawingSurface picture = Author.Add<DrawingSurface>(surface);
        picture.Camera = eye;
        picture.Color = s_Color;
        picture.StartupMode = DrawingSurface.StartMode.None;
        return controller;
    }

    static Camera AddEye(string name, SceneObject paper, float halfHeight)
    {
        SceneObject at = Author.Object(name, paper);
        at.Transform.LocalPosition = new(0, 0, -10);
        Camera eye = Author.Add<Camera>(at);
        eye.OrthographicSize = halfHeight;
        eye.Aspect = Aspect;
        eye.IsEnabled = false;
        return eye;
    }

    /// <summary>Moves a mesh until its middle is at the origin, as stamps on photos need it.</summary>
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
