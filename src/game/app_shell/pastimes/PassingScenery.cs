namespace DezoApp.Pastimes;

/// <summary>Scenery that goes by while someone flies, and begins anew where it ends.</summary>
public sealed partial class PassingScenery : Component
{
    [SceneData] public FingerFollower Flyer { get; set; }

    /// <summary>After so many scene units it looks the same again.</summary>
    [SceneData] public float Length { get; set; }

    /// <summary>How much of the flyer's way it makes: little for what is far.</summary>
    [SceneData] public float Share { get; set; }

    /// <summary>In scene units a frame, when nobody flies.</summary>
    [SceneData] public float Breeze { get; set; }

    protected override void LateUpdate()
    {
        Vector3 place = Transform.LocalPosition;
        float x = place.X - (Flyer.Velocity.X + Breeze) * Share;
        Transform.LocalPosition = place with { X = x - MathF.Floor(x / Length) * Length };
    }
}
