namespace Tests.Engine;

public sealed class MeshTests
{
    /// <summary>Corners take two bytes until there are more vertices than that can count.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(65_536)]
    [InlineData(65_537)]
    public void It_is_the_same_when_it_has_been_stored(int vertices)
    {
        Mesh mesh = new("shape");
        mesh.SetVertices([.. Enumerable.Range(0, vertices).Select(static i => new Vector3(i, -i, 0))]);
        mesh.SetEdges([.. Enumerable.Range(0, vertices).Select(static i => new MeshEdge(new(0.5f, -1.09375f), i % 2 == 1))]);
        int[] corners = [0, vertices - 1, 1, vertices - 1, 1, 2];
        mesh.SetIndices(corners);
        Mesh read = MeshFile.Read(MeshFile.Write(mesh));
        foreach (Mesh one in (Mesh[])[mesh, read])
        {
            Assert.Equal(corners, one.Indices.ToArray());
            Assert.Equal((vertices - 1, 1), (one.Indices[^3], one.Indices[1..3][1]));
            Assert.Equal((new(0.5f, -1.09375f), true), (one.Edges[1].Step, one.Edges[1].IsOutside));
        }
        // What is smaller again leaves nothing of the old one.
        read.SetIndices([0, 1, 2]);
        Assert.Equal([0, 1, 2], read.Indices.ToArray());
    }
}
