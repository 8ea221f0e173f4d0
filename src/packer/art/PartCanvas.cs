namespace Packer.Art;

/// <summary>
/// Where the shapes and parts of one group go. Shapes that follow a part lie over it, so they become a part too:
/// "hat-over" holds what the hat shows in front of its parts.
/// </summary>
sealed class PartCanvas(ArtPart part, HashSet<string> names, float pixelsPerUnit)
{
    MeshPainter? m_Painter;

    public MeshPainter Painter => m_Painter ??= new MeshPainter(pixelsPerUnit);

    public void Add(ArtPart inner)
    {
        End();
        part.Add(inner);
    }

    public void End()
    {
        Mesh? mesh = m_Painter?.ToMesh(part.Name);
        m_Painter = null;
        if (mesh is null)
            return;
        if (part.Parts.Count == 0)
        {
            part.Mesh = mesh;
            return;
        }
        mesh.Name = $"{part.Name}-over";
        for (int i = 2; !names.Add(mesh.Name); i++)
            mesh.Name = $"{part.Name}-over-{i}";
        part.Add(new ArtPart(mesh.Name) { Mesh = mesh });
    }
}
