using System.Collections;

namespace DezoNavigation;

/// <summary>A sheet whose opacity goes from one value to another.</summary>
public sealed partial class FadeTransitionVeil : Component
{
    static readonly PerSession<Mesh> s_Mesh = new(MakeMesh);

    /// <summary>The seconds from one opacity to the other.</summary>
    public float Duration { get; set; }

    public float To { get; set; }

    /// <summary>The opacity with which the veil begins. It is seen at once.</summary>
    public float From
    {
        get;
        set
        {
            field = value;
            SetAlpha(value);
        }
    }

    public MeshRenderer Renderer => field ??= MakeRenderer();

    public IEnumerator Run()
    {
        float elapsed = 0;
        do
        {
            elapsed += Math.Min(Clock.Delta, CoveringTransition.LongestStep);
            float progress = Duration > 0 ? Math.Clamp(elapsed / Duration, 0, 1) : 1;
            SetAlpha((1 + (From - To) * MathF.Cos(MathF.PI * progress)) / 2);
            yield return null;
        }
        while (elapsed < Duration);
    }

    void SetAlpha(float alpha)
    {
        if (Renderer.Material is { } material)
            material.Color = material.Color.WithAlpha(alpha);
    }

    MeshRenderer MakeRenderer()
    {
        SceneObject.Add<MeshFilter>().SharedMesh = s_Mesh.Value;
        return SceneObject.Add<MeshRenderer>();
    }

    static Mesh MakeMesh()
    {
        Mesh mesh = new("veil");
        mesh.SetVertices([new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)]);
        mesh.SetIndices([0, 1, 2, 0, 2, 3]);
        return mesh;
    }
}
