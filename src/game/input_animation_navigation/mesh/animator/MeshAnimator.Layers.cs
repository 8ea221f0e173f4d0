using DezoMesh.Internal;
using Stagehand.UI;

namespace DezoMesh;

public enum MeshAnimatorRenderMode
{
    /// <summary>As suits the place: <see cref="Canvas"/> in a canvas, and <see cref="Default"/> elsewhere.</summary>
    Auto,
    Default,
    /// <summary>For an animator that stands in a canvas.</summary>
    Canvas,
}

// The objects that show the layers of the animation.
partial class MeshAnimator
{
    [SceneData] AbstractMeshAnimatorLayer?[] m_Layers = [];

    /// <summary>
    /// The components that show the layers, by the number of the layer. They are made anew only for another version of the animation.
    /// </summary>
    public AbstractMeshAnimatorLayer?[] Layers
    {
        get => m_Layers;
        set => m_Layers = ArrayUtil.Equal(m_Layers, value) ? m_Layers : value;
    }

    /// <summary>Whether the layer objects stay as they are, whatever the animation needs.</summary>
    [SceneData] public bool Locked { get; set; }

    /// <summary>The version of the animation for which the layers were made.</summary>
    [SceneData] public string? Version { get; set; }

    [SceneData] public MeshAnimatorRenderMode RenderMode { get; set; }

    /// <summary>Whether an animator in a canvas gets a canvas of its own.</summary>
    [SceneData] public bool EnableCanvasOptimization { get; set; }

    /// <summary>Whether the layers of an animator in a canvas take touches.</summary>
    [SceneData] public bool RaycastTarget { get; set; }

    /// <summary>Whether the source has another animation than the one that is shown.</summary>
    public bool Dirty => Animation?.Version != Version;

    public bool IsVisible => Array.Exists(Layers, static layer => layer.OrNull()?.IsVisible ?? false);

    /// <summary>The box around all layers, without depth; without any, the object's own place.</summary>
    public Bounds Bounds
    {
        get
        {
            Vector3 place = Transform.Position, min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
            foreach (AbstractMeshAnimatorLayer? layer in Layers)
            {
                if (!layer.Exists())
                    continue;
                Bounds bounds = layer.Bounds;
                if (bounds.Extents == Vector3.Zero)
                    bounds = new(layer.Transform.Position, default);
                (min, max) = (Vector3.Min(min, bounds.Min), Vector3.Max(max, bounds.Max));
            }
            return min.X > max.X ? new(place, default) : Bounds.FromMinMax(min with { Z = place.Z }, max with { Z = place.Z });
        }
    }

    /// <summary>Takes over the animation of the source, if that is another one than is shown; by force, also the same one anew.</summary>
    public void Pull(bool force)
    {
        if (!Dirty && !force)
            return;
        // Setting it keeps it within the animation, which may be shorter than the one before.
        CurrentIndex = CurrentIndex;
        ElapsedTime = 0;
        Version = Animation?.Version;
        if (!Locked)
            Build(force);
        Jump(CurrentIndex);
    }

    /// <summary>Makes the layers that are missing and destroys those that are too much; by force, all of them are new.</summary>
    public void Build(bool force)
    {
        AbstractMeshAnimatorLayer?[] layers = new AbstractMeshAnimatorLayer?[Animation?.Layers.Length ?? 0];
        for (int i = Transform.Children.Count - 1; i >= 0; i--)
        {
            SceneObject child = Transform.Children[i].SceneObject;
            if (child.IsMarkedForRemoval || child.Find<AbstractMeshAnimatorLayer>() is not { } layer)
                continue;
            int index = AbstractMeshAnimatorLayer.NameToIndex(child.Name);
            if (!force && index >= 0 && index < layers.Length && layers[index] is null)
            {
                layers[index] = layer;
                continue;
            }
            // It exists until the end of the frame, but must not be seen beside its successor.
            child.IsActive = false;
            child.Destroy();
        }
        bool isInCanvas = RenderMode == MeshAnimatorRenderMode.Canvas || (RenderMode == MeshAnimatorRenderMode.Auto && Transform.HasRectangle);
        for (int i = 0; i < layers.Length; i++)
            layers[i] ??= isInCanvas ? CreateCanvasLayer(i) : MeshAnimatorLayer.CreateLayer(Transform, i, null);
        Layers = layers;
        if (isInCanvas && EnableCanvasOptimization)
            BuildCanvasOptimization();
        else
            RemoveCanvasOptimization();
    }

    public void BuildCanvasOptimization()
    {
        if (Find<Canvas>() is null)
            SceneObject.Add<Canvas>();
    }

    /// <summary>Destroys the canvas that the animator has made for itself. One that lies in no other canvas isn't its own, and stays.</summary>
    public void RemoveCanvasOptimization()
    {
        if (Find<Canvas>() is { } canvas && canvas.Root != canvas)
            canvas.Destroy();
    }

    MeshAnimatorCanvasLayer CreateCanvasLayer(int index)
    {
        MeshAnimatorCanvasLayer layer = MeshAnimatorCanvasLayer.CreateLayer(Transform, index, RaycastTarget);
        if (Animation is { PixelsPerMeter: > 0 } animation)
            layer.Graphic!.PixelsPerUnit = animation.PixelsPerMeter;
        return layer;
    }

    void ShowFrame()
    {
        MeshAnimationFrame? frame = Animation?.GetFrame(CurrentIndex);
        for (int i = 0; i < Layers.Length; i++)
            Layers[i].OrNull()?.ApplyMesh(frame?.GetMesh(i));
    }
}
