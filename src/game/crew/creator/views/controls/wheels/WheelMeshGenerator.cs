using DezoEasing;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>Makes the disc of a wheel, with a small notch for each thing on it, for the mesh filter beside it.</summary>
public sealed partial class WheelMeshGenerator : Component
{
    Mesh? m_Mesh;

    [SceneData] public int DetentCount { get; set; } = 3;

    /// <summary>Half the width of a notch, in degrees.</summary>
    [SceneData] public float DetentExtent { get; set; } = 3;
    [SceneData] public float RadiusMax { get; set; } = 1;

    /// <summary>The radius in the middle of a notch.</summary>
    [SceneData] public float RadiusMin { get; set; } = 0.95f;

    /// <summary>How many corners the rim has.</summary>
    [SceneData] public int Resolution { get; set; } = 360;

    public static Mesh GetMesh(int detentCount, float detentExtent, float radiusMin, float radiusMax, int resolution) => WheelMesh.Build("wheel", resolution, index =>
    {
        float degrees = GetDegrees(index, resolution);
        return (degrees, GetRadius(degrees, detentExtent, GetTheta(detentCount), radiusMin, radiusMax));
    });

    /// <param name="theta">The angle from notch to notch, in degrees.</param>
    public static float GetRadius(float degrees, float extent, float theta, float min, float max)
    {
        float t = degrees / theta;
        float fromNotch = Math.Min(MathF.Ceiling(t) - t, t - MathF.Floor(t)) * theta;
        return Sine.EaseIn(min, max, extent > 0 ? Math.Clamp(fromNotch, 0, extent) / extent : 1);
    }

    public static float GetDegrees(int index, int resolution) => (float)index / resolution * 360;
    public static float GetTheta(int count) => 360f / count;

    protected override void Start()
    {
        if (Find<MeshFilter>() is { } filter)
            filter.SharedMesh = m_Mesh = GetMesh(DetentCount, DetentExtent, RadiusMin, RadiusMax, Resolution);
    }

    protected override void Destroyed() => m_Mesh?.Destroy();
}

/// <summary>Makes a wedge of a wheel, for the mesh filter beside it.</summary>
public sealed partial class WheelWedgeMeshGenerator : Component
{
    Mesh? m_Mesh;

    [SceneData] public int WedgesPerCircle { get; set; } = 20;
    [SceneData] public float Radius { get; set; } = 1;
    [SceneData] public int Resolution { get; set; } = 360;

    public static Mesh GetMesh(int wedgesPerCircle, float radius, int resolution) =>
        WheelMesh.Build("wedge", resolution, index => (GetDegrees(index, resolution, wedgesPerCircle), radius));

    public static float GetDegrees(int index, int resolution, int wedgesPerCircle) => (float)index / resolution * 360 / wedgesPerCircle;
    public static float GetTheta(int wedgesPerCircle) => 360f / wedgesPerCircle;

    protected override void Start()
    {
        if (Find<MeshFilter>() is { } filter)
            filter.SharedMesh = m_Mesh = GetMesh(WedgesPerCircle, Radius, Resolution);
    }

    protected override void Destroyed() => m_Mesh?.Destroy();
}

/// <summary>Builds the mesh of a wheel or a wedge: a fan with one corner in the middle and the others on the rim.</summary>
static class WheelMesh
{
    public static Mesh Build(string name, int resolution, Func<int, (float Degrees, float Radius)> rim)
    {
        Vector3[] vertices = new Vector3[resolution + 1];
        int[] indices = new int[3 * resolution];
        for (int i = 0; i < resolution; i++)
        {
            (float degrees, float radius) = rim(i);
            (float sin, float cos) = MathF.SinCos(degrees * Angles.ToRadians);
            vertices[i + 1] = new(cos * radius, sin * radius, 0);
            bool isLast = i == resolution - 1;
            indices[3 * i] = 0;
            indices[3 * i + 1] = isLast ? 1 : i + 2;
            indices[3 * i + 2] = isLast ? resolution : i + 1;
        }
        Mesh mesh = new(name);
        mesh.SetVertices(vertices);
        mesh.SetIndices(indices);
        return mesh;
    }
}
