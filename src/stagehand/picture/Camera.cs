namespace Stagehand;

/// <summary>What a camera does with the picture before it draws into it.</summary>
public enum CameraClear
{
    /// <summary>Fills the picture with the background colour.</summary>
    Color,
    /// <summary>Takes away only the marks that masks have left, and draws on top of the picture.</summary>
    Masks,
    /// <summary>Keeps everything.</summary>
    Nothing,
}

/// <summary>
/// Shows the scene along its own z, with x to the right and y up. Cameras that are on draw in every frame, lower depths first;
/// any can draw at any moment with <see cref="Render"/>.
/// </summary>
public sealed partial class Camera : Component
{
    /// <summary>All layers but 1, where transitions play, and 31, where photos are arranged.</summary>
    public const uint UsualLayers = ~(1u << 1 | 1u << 31);

    /// <summary>The first camera that is on and whose object has the tag "MainCamera".</summary>
    public static Camera? Main => Session.Current.Picture.MainCamera;

    /// <summary>The camera that is drawing at this moment.</summary>
    public static Camera? Current => Session.Current.Picture.CurrentCamera;

    /// <summary>Cameras of a higher depth draw later, over the others.</summary>
    [SceneData] public float Depth { get; set; }

    [SceneData] public CameraClear Clear { get; set; }
    [SceneData] public Color Background { get; set; } = Color.Black;

    /// <summary>The layers that the camera shows, one bit for each.</summary>
    [SceneData] public uint Layers { get; set; } = UsualLayers;

    /// <summary>Whether everything is seen in its own size; without it, what is farther away is smaller.</summary>
    [SceneData] public bool IsOrthographic { get; set; } = true;

    /// <summary>Half the height of what an orthographic camera sees, in the scene's units.</summary>
    [SceneData] public float OrthographicSize { get; set; } = 5;

    /// <summary>The angle from the lower to the upper edge, in degrees, for a camera without <see cref="IsOrthographic"/>.</summary>
    [SceneData] public float FieldOfView { get; set; } = 60;

    /// <summary>The distance at which the view begins: nothing nearer is seen, and what lies exactly there is.</summary>
    [SceneData] public float Near { get; set; } = 0.3f;
    [SceneData] public float Far { get; set; } = 1000;

    /// <summary>The part of the target that the camera fills, from 0 to 1 each way.</summary>
    [SceneData] public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>Where the camera draws; null is the screen.</summary>
    [SceneData] public RenderTexture? Target { get; set; }

    /// <summary>Draws now, whether the camera is on or not.</summary>
    public void Render() => Session.Current.Picture.Render(this);

    /// <summary>Takes over everything but the place in the scene.</summary>
    public void CopyFrom(Camera other)
    {
        Depth = other.Depth;
        Clear = other.Clear;
        Background = other.Background;
        Layers = other.Layers;
        IsOrthographic = other.IsOrthographic;
        OrthographicSize = other.OrthographicSize;
        FieldOfView = other.FieldOfView;
        Near = other.Near;
        Far = other.Far;
        Viewport = other.Viewport;
        Target = other.Target;
        m_Aspect = other.m_Aspect;
    }

    protected override void Enabled() => Session.Current.Picture.Join(this);
    protected override void Disabled() => Session.Current.Picture.Leave(this);
}
