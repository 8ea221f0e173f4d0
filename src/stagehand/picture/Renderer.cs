namespace Stagehand;

/// <summary>Shows a mesh where its object stands. Without a material it shows nothing, but knows all the same whether it would be seen.</summary>
public abstract class Renderer : Component
{
    Material? m_Material;
    bool m_OwnsMaterial;
    PropertyBlock? m_Properties;
    Bounds m_Bounds;
    (Mesh? Mesh, int MeshVersion, int PlaceVersion) m_BoundsOf;

    /// <summary>The renderer's material, which others may have as well: a change to it shows on all of them.</summary>
    public Material? SharedMaterial
    {
        get => m_Material.OrNull();
        set => (m_Material, m_OwnsMaterial) = (value, false);
    }

    /// <summary>This renderer's own copy of its material, made when it is first asked for.</summary>
    public Material? Material
    {
        get
        {
            if (!m_OwnsMaterial && SharedMaterial is { } shared)
                (m_Material, m_OwnsMaterial) = (new Material(shared), true);
            return SharedMaterial;
        }
    }

    /// <summary>The box around what the renderer shows, in the scene. Without a mesh it has no size and lies at the object.</summary>
    public virtual Bounds Bounds
    {
        get
        {
            if (VisibleMesh is not { } mesh)
                return new(Transform.Position, default);
            (Mesh?, int, int) of = (mesh, mesh.Version, Transform.Version);
            if (m_BoundsOf != of)
                (m_Bounds, m_BoundsOf) = (mesh.Bounds.Transformed(Transform.LocalToScene), of);
            return m_Bounds;
        }
    }

    /// <summary>Whether a camera had the renderer in view when the last frame was drawn.</summary>
    public bool IsVisible => IsOn && IsKnownVisible;

    /// <summary>Writes the values that go before those of the material into the block; it is empty when there are none.</summary>
    public void GetProperties(PropertyBlock into) => into.CopyFrom(m_Properties);

    /// <summary>Gives the renderer a copy of these values, which go before those of the material; null takes them away.</summary>
    public void SetProperties(PropertyBlock? properties)
    {
        if (properties is { IsEmpty: false } || m_Properties is not null)
            (m_Properties ??= new()).CopyFrom(properties);
    }

    /// <summary>The mesh to show at this moment, if there is any.</summary>
    protected internal abstract Mesh? VisibleMesh { get; }

    /// <summary>
    /// Whether there is anything to show. Asked before <see cref="VisibleMesh"/>, for renderers that make their meshes only when they are
    /// drawn.
    /// </summary>
    protected internal virtual bool ShowsAnything => VisibleMesh is not null;

    internal PropertyBlock? Properties => m_Properties is { IsEmpty: false } ? m_Properties : null;

    /// <summary>Draws the renderer. Called only while it shows anything and has a material.</summary>
    /// <param name="tint">The colour of the nearest <see cref="Tint"/>, on its object or above; white without one.</param>
    internal virtual void AddTo(MeshBatch batch, Vector4 tint) => batch.Add(VisibleMesh!, Transform.LocalToScene, SharedMaterial!, Properties, tint);

    /// <summary>The number of the picture's frame in which a camera saw it last.</summary>
    internal int SeenInFrame { get; set; }

    /// <summary>Whether the renderer was visible when the components of its object were last told.</summary>
    internal bool IsKnownVisible { get; set; }

    protected override void ExchangeData(DataExchange data)
    {
        base.ExchangeData(data);
        data.Field(nameof(SharedMaterial), ref m_Material, Codecs.Object<Material>());
    }

    /// <summary>Lets a copy look as its original does now; from then on each goes its own way.</summary>
    protected override void CopyData(Component from, Copier copier)
    {
        base.CopyData(from, copier);
        Renderer source = (Renderer)from;
        m_Material = source.m_OwnsMaterial ? new Material(source.m_Material!) : source.m_Material;
        m_OwnsMaterial = source.m_OwnsMaterial;
        SetProperties(source.m_Properties);
    }

    protected sealed override void Enabled() => Session.Current.Picture.Join(this);
    protected sealed override void Disabled() => Session.Current.Picture.Leave(this);
}
