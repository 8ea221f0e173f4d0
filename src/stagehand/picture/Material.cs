namespace Stagehand;

/// <summary>
/// A shader with values for its properties. Renderers share it: what changes here changes on all of them. One that wants a
/// look of its own takes a copy (<see cref="Renderer.Material"/>) or, cheaper, a few values (<see cref="Renderer.SetProperties"/>).
/// </summary>
public sealed class Material : EngineObject
{
    readonly PropertyBlock m_Values = new();

    public Material(Shader shader, string name = "")
    {
        Shader = shader;
        Name = name;
    }

    public Material(Material source) : this(source.Shader, source.Name) => m_Values.CopyFrom(source.m_Values);

    public Shader Shader { get; set; }

    internal PropertyBlock Values => m_Values;

    /// <summary>The property "_Color".</summary>
    public Color Color
    {
        get => GetColor(ShaderProperty.Color);
        set => SetColor(ShaderProperty.Color, value);
    }

    public Texture? MainTexture
    {
        get => GetTexture(ShaderProperty.MainTexture);
        set => SetTexture(ShaderProperty.MainTexture, value);
    }

    /// <summary>Whether the shader knows the property. Setting others does no harm; they wait for a shader that does.</summary>
    public bool Has(int property) => Shader.Has(property);
    public bool Has(string property) => Shader.Has(ShaderProperty.Id(property));

    public float GetFloat(int property) => GetVector(property).X;
    public int GetInt(int property) => (int)GetVector(property).X;
    public Color GetColor(int property) => (Color)GetVector(property);
    public Texture? GetTexture(int property) => m_Values.GetTexture(property);
    public ReadOnlySpan<Vector4> GetVectors(int property) => m_Values.GetVectors(property);

    public Vector4 GetVector(int property)
    {
        if (!m_Values.TryGetVector(property, out Vector4 value))
            Shader.TryGetDefault(property, out value);
        return value;
    }

    public void SetFloat(int property, float value) => m_Values.SetFloat(property, value);
    public void SetInt(int property, int value) => m_Values.SetInt(property, value);
    public void SetColor(int property, Color value) => m_Values.SetColor(property, value);
    public void SetVector(int property, Vector4 value) => m_Values.SetVector(property, value);
    public void SetVectors(int property, ReadOnlySpan<Vector4> values) => m_Values.SetVectors(property, values);
    public void SetTexture(int property, Texture? value) => m_Values.SetTexture(property, value);
}
