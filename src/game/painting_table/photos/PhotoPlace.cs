using DezoUtils;

namespace PaperTheatre.Painting;

/// <summary>A place under a peg: in it hangs a picture that was there from the beginning, if any, or a photo.</summary>
public sealed partial class PhotoPlace : Component
{
    readonly PropertyBlock m_Look = new();

    [SceneData] public partial SceneObject? Example { get; set; }
    [SceneData] public partial SceneObject? Card { get; set; }
    [SceneData] public partial Renderer? Picture { get; set; }

    public void Show(Texture photo)
    {
        Example?.IsActive = false;
        Card?.IsActive = true;
        m_Look.SetTexture(ShaderProperty.MainTexture, photo);
        Picture?.SetProperties(m_Look);
        foreach (BounceScaleBehaviour part in FindAllBelow<BounceScaleBehaviour>())
            part.Trigger();
    }
}
