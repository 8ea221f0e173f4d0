using DezoEngine;
using Quillory;
using Quillory.Audio;
using Quillory.Cameras;
using Quillory.Players;

namespace Tests.FlyingGame;

/// <summary>A season with nothing in it but the flyer, its camera and what a test puts there.</summary>
public abstract class FlightStage : TestSession
{
    const float Seconds = 1 / 60f;

    protected FlightStage()
    {
        SceneObject root = new("season") { IsActive = false };
        Game = root.Add<GameController>();
        Voices = root.Add<AudioController>();
        Contents = new("Contents", root);
        Wrapping = Contents.Add<WrapController>();
        SceneObject flyer = new("Player", Contents) { Tag = "Player" };
        flyer.Transform.Position = new(30, 6, -0.02f);
        CapsuleCollider body = flyer.Add<CapsuleCollider>();
        (body.Radius, body.Height) = (0.4f, 1.05f);
        SceneObject animations = new("Animations", flyer);
        foreach ((string name, int pictures, int rate) in (ReadOnlySpan<(string, int, int)>)
            [("Idle", 8, 16), ("IdleToTurn", 3, 30), ("Turn", 14, 15), ("TurnToIdle", 4, 30), ("Timeout0", 15, 15), ("Timeout1", 15, 15), ("Timeout2", 15, 15)])
            AddBook(new(name, animations), pictures, rate, isLoop: name == "Idle");
        Player = flyer.Add<PlayerController>();
        SceneObject rig = new("Camera", Contents);
        Rig = rig.Add<CameraController>();
        Camera eye = new SceneObject("Eye", rig).Add<Camera>();
        (eye.IsOrthographic, eye.FieldOfView) = (false, Quillory.Game.FieldOfView);
        root.IsActive = true;
        // The flyer and the camera have taken their places.
        Tick(2);
    }

    protected GameController Game { get; }
    protected AudioController Voices { get; }
    protected SceneObject Contents { get; }
    protected WrapController Wrapping { get; }
    protected PlayerController Player { get; }
    protected CameraController Rig { get; }

    /// <summary>The picture of the flyer that is seen, such as "Turn".</summary>
    protected string Look => string.Join(" ", Player.FindAllBelow<MeshAnimator>().Where(static book => book.MeshRenderer.IsEnabled).Select(static book => book.Name));

    protected static MeshAnimator AddBook(SceneObject on, int pictures, int rate, bool isLoop = false)
    {
        bool wasActive = on.IsActive;
        on.IsActive = false;
        MeshAnimator animator = on.Add<MeshAnimator>();
        animator.AnimationAsset = new() { Meshes = [.. Enumerable.Range(0, pictures).Select(static _ => new MeshAsset { Mesh = new() })], Duration = (float)pictures / rate };
        animator.Loop = isLoop ? -1 : 0;
        on.IsActive = wasActive;
        return animator;
    }

    /// <summary>Puts a finger down, or moves it, in parts of the screen from its lower left corner.</summary>
    protected void Touch(float x, float y, FingerPhase phase = FingerPhase.Began)
    {
        DeviceScreen screen = DeviceProfile.Current.Screen;
        Input.Post(new FingerInput(1, phase, new(x * screen.Width, y * screen.Height)));
    }

    protected void Lift() => Input.Post(new FingerInput(1, FingerPhase.Ended, Input.Fingers.IsEmpty ? default : Input.Fingers[0].Position));

    /// <summary>Where the flyer is seen, in parts of the screen.</summary>
    protected Vector2 OnScreen => Rig.Camera!.SceneToViewport(Player.Transform.Position).AsVector2();

    protected void Play(float seconds) => Tick((int)MathF.Round(seconds / Seconds));
}
