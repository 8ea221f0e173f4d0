using DezoEngine;

namespace Quillory;

/// <summary>
/// The measures of the land that is flown through. It lies in the plane z = 0, in metres, with layers behind it at positive z; all
/// of it comes round again after <see cref="WidthInMeters"/>.
/// </summary>
public static class Game
{
    public const float MetersToPixelsRatio = 100;
    public const float PixelsToMetersRatio = 0.01f;

    /// <summary>How much the game's camera sees from the lower to the upper edge, in degrees.</summary>
    public const float FieldOfView = 30;

    /// <summary>The narrowest and the widest screen that the art is made for.</summary>
    public const float MinimumAspectRatio = 4f / 3, MaximumAspectRatio = 16f / 9;

    public const float HeightInPixels = 1320;
    public const float HeightInMeters = HeightInPixels * PixelsToMetersRatio;

    const float SpringWidth = 6144, WinterWidth = 5120;

    const int OldestFastSystem = 16;
    static readonly string[] s_SlowRenderers = ["PowerVR SGX 540"];

    static readonly PerSession<float> s_WidthInPixels = new(), s_WidthInMeters = new();
    static readonly PerSession<bool> s_IsSlowDevice = new();

    /// <summary>The length of one lap of the land, in pixels of the art; 0 until a season is chosen.</summary>
    public static float WidthInPixels { get => s_WidthInPixels.Value; set => s_WidthInPixels.Value = value; }
    public static float WidthInMeters { get => s_WidthInMeters.Value; set => s_WidthInMeters.Value = value; }

    public static Bounds BoundsInPixels => Bounds.FromMinMax(default, new(WidthInPixels, HeightInPixels, 0));
    public static Bounds BoundsInMeters => Bounds.FromMinMax(default, new(WidthInMeters, HeightInMeters, 0));

    public static bool IsLowMemoryDevice => false;

    /// <summary>Whether 60 frames a second are too many for this device. A developer can say yes, to see the game with half of them.</summary>
    public static bool IsSlowDevice
    {
        get => s_IsSlowDevice.Value || Array.IndexOf(s_SlowRenderers, Session.Current.Settings.Graphics?.Name) >= 0 || DeviceProfile.Current.SystemVersion < OldestFastSystem;
        set => s_IsSlowDevice.Value = value;
    }

    public static float MetersToPixels(float meters) => meters * MetersToPixelsRatio;
    public static float PixelsToMeters(float pixels) => pixels * PixelsToMetersRatio;

    /// <summary>The height in metres that a camera sees at a depth behind the plane when it sees exactly the land's height in the plane.</summary>
    public static float HeightInMetersAtZ(float z) => HeightInMeters + 2 * MathF.Tan(FieldOfView / 2 * Angles.ToRadians) * z;

    /// <summary>The length in metres of one lap of a layer that lies at a depth behind the plane.</summary>
    public static float WidthInMetersAtZ(float z) => HeightInMetersAtZ(z) * WidthInMeters / HeightInMeters;

    /// <summary>Sets the length of the land for a season, which it takes from the name of the active scene.</summary>
    public static void UpdateWidth() => UpdateWidth(Scene.Active.Name == "Game" ? MenuButtonType.Spring : MenuButtonType.Winter);

    public static void UpdateWidth(MenuButtonType season)
    {
        WidthInPixels = season == MenuButtonType.Spring ? SpringWidth : WinterWidth;
        WidthInMeters = PixelsToMeters(WidthInPixels);
    }

    /// <summary>Whether a point of the scene lies inside a collider.</summary>
    public static bool HitTest(Collider? collider, Vector3 scenePoint)
    {
        if (!collider.Exists())
            return false;
        Vector3 way = collider.Bounds.Center - scenePoint;
        float length = way.Length();
        // From outside, the way to the middle goes through the surface.
        return length < 1e-5f || !collider.IsHitBy(new Ray(scenePoint, way / length), length, out _);
    }

    /// <summary>Whether a point of the screen lies on a collider. Nobody can touch what is switched off.</summary>
    public static bool HitTest(Collider? collider, Camera? camera, float screenX, float screenY)
    {
        if (collider is not { IsOn: true } || !camera.Exists())
            return false;
        Vector3 center = collider.Bounds.Center, eye = camera.Transform.Position;
        Vector3 way = camera.ScreenToScene(new(screenX, screenY, center.Z - eye.Z)) - eye;
        return way != Vector3.Zero && collider.IsHitBy(new Ray(eye, Vector3.Normalize(way)), Vector3.Distance(eye, center), out _);
    }

    /// <summary>Whether any part of the animation lies in the camera's picture. One that isn't loaded has no place yet, so the answer is no.</summary>
    public static bool ScreenTest(Camera? camera, MeshAnimator? animator)
    {
        if (!animator.Exists() || !animator.IsLoaded || !camera.Exists())
            return false;
        Bounds crop = animator.Crop;
        Vector3 min = camera.SceneToViewport(crop.Min), max = camera.SceneToViewport(crop.Max);
        return min.X <= 1 && min.Y <= 1 && max.X >= 0 && max.Y >= 0;
    }

    /// <summary>Moves the particles that are in the air by whole laps of the land. Those that move with their object need no help.</summary>
    public static void WrapParticleSystem(ParticleSystem? system, int dx, int dy)
    {
        if (!system.Exists() || system.Space != ParticleSpace.Scene)
            return;
        Vector3 shift = new(WidthInMeters * dx, HeightInMeters * dy, 0);
        foreach (ref Particle particle in system.Living)
            particle.Position += shift;
    }
}
