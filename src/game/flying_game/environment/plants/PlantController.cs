namespace Quillory.Environment;

/// <summary>A plant that bends to and fro. The graphics card bends it: its mesh is shared and never changes, and its material needs "slope".</summary>
public partial class PlantController : Component
{
    static readonly int s_SlopeProperty = ShaderProperty.Id("slope");

    readonly PropertyBlock m_MaterialPropertyBlock = new();
    Material? m_Material;
    MeshRenderer? m_Renderer;

    /// <summary>
    /// How far the plant bends at one end of its sway, for each unit of its height (x) and of its width (y). The middle of the sway is
    /// <see cref="MinSlope"/>.
    /// </summary>
    [SceneData] public Vector2 MaxSlope { get; set; }
    [SceneData] public Vector2 MinSlope { get; set; }

    /// <summary>Where in its sway it begins, as parts of a full turn.</summary>
    [SceneData] public Vector2 Offset { get; set; }

    [SceneData] public Vector2 Speed { get; set; }

    public Vector2 Slope { get; set; }

    public Vector2 Radians { get; set; }

    public MeshRenderer? Renderer
    {
        get => m_Renderer.OrNull();
        set => m_Renderer = value;
    }

    /// <summary>The renderer's own copy of its material, made when it is first asked for.</summary>
    public Material? Material => m_Material ??= Renderer?.Material;

    /// <summary>Where in the scene the plant shows a point of its own, bent as it is now.</summary>
    public Vector3 GetDisplayPosition(Vector3 anchor) => Transform.ToScenePoint(GetLocalDisplayPosition(anchor));

    public Vector3 GetLocalDisplayPosition(Vector3 anchor) => new(anchor.X - anchor.Y * Slope.X, anchor.Y - anchor.X * Slope.Y, anchor.Z);

    protected bool CanBend => Material?.Has(s_SlopeProperty) ?? false;

    /// <summary>Whether the plant goes on bending. Out of the picture, nobody sees it stand still.</summary>
    protected virtual bool ShouldUpdate => Renderer is { IsVisible: true } && CanBend;

    protected virtual void UpdateRadians() => Radians += Speed * Angles.ToRadians;

    protected virtual void UpdateRenderer()
    {
        m_MaterialPropertyBlock.SetVector(s_SlopeProperty, new(Slope, 0, 0));
        Renderer?.SetProperties(m_MaterialPropertyBlock);
    }

    protected virtual void UpdateSlope() => Slope = MinSlope + (MaxSlope - MinSlope) * new Vector2(MathF.Sin(Radians.X), MathF.Sin(Radians.Y));

    protected override void Reset()
    {
        MaxSlope = new(0.025f, 0.15f);
        MinSlope = new(-0.025f, -0.15f);
        Offset = new(Chance.Value, Chance.Value);
        Speed = new(1, 0.7f);
    }

    protected override void Start()
    {
        Radians = Offset * MathF.Tau;
        Renderer = Find<MeshRenderer>();
    }

    protected override void Update()
    {
        if (!ShouldUpdate)
            return;
        UpdateRadians();
        UpdateSlope();
        UpdateRenderer();
    }

    protected override void Destroyed() => m_Material?.Destroy();
}

/// <summary>A bush, which only leans to the sides.</summary>
public sealed class BushController : PlantController
{
    protected override void Reset()
    {
        MaxSlope = new(0.02f, 0);
        MinSlope = new(-0.02f, 0);
        Offset = new(Chance.Value, 0);
        Speed = new(1, 0);
    }
}

/// <summary>Needles that bend by the clock, so that all branches of a tree keep in step, whenever they come into the picture.</summary>
public sealed class PineNeedlesController : PlantController
{
    protected override bool ShouldUpdate => Renderer is not null && CanBend;

    protected override void UpdateRadians() => Radians = Speed * Clock.Now;

    protected override void Reset()
    {
        MaxSlope = new(0.01f, 0);
        MinSlope = new(-0.01f, 0);
        Offset = new(Chance.Value, 0);
        Speed = new(0.5f, 0);
    }
}
