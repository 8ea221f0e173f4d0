using DezoCore.Depth;
using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Panning;
using DezoPlayset.Parallax;
using DezoPlayset.Pieces;
using DezoPlayset.Scene;
using DezoPlayset.Sockets;
using DezoTouch;

namespace Tests.Playset;

/// <summary>
/// A small playset: flat ground three units below the middle of the screen, 48 units wide, with air above it and a hand. The
/// screen shows 16 by 10 units, and the view can go 16 units to each side.
/// </summary>
public abstract class Playground : TestSession
{
    protected const float Ground = -3;

    protected Playground()
    {
        SceneObject root = SceneObject.OffStage("playset");
        root.Add<PlaysetSceneController>();
        root.Add<SocketManager>();
        SceneObject rig = Add(root, "rig");
        Camera = Add(rig, "camera", new(0, 0, -10)).Add<Camera>();
        Camera.SceneObject.Tag = "MainCamera";
        SceneObject scenery = Add(rig, "scenery");
        Scenery = scenery.Add<Moveable>();
        Projector = scenery.Add<ParallaxProjector>();
        scenery.Add<ParallaxTransform>();
        Pan = AddPan(rig);
        Confiner = rig.Add<Confiner>();
        (Confiner.Bounds, Confiner.Projector, Confiner.BoundaryInset) = (Pan.Find<PanBounds>(), Projector, 0.5f);

        (Floor, FloorSegment floor) = AddFloor(scenery, "ground", new(-40, Ground), new(40, Ground));
        Floorer floorer = rig.Add<Floorer>();
        floorer.Floor = floor;
        Air = AddAir(scenery, floorer);
        Hand = AddHand(rig, floorer);
        Root = root;
        Stagehand.Scene.Active.Add(root);
    }

    protected SceneObject Root { get; }
    protected Camera Camera { get; }
    protected Moveable Scenery { get; }
    protected ParallaxProjector Projector { get; }
    protected PanController Pan { get; }
    protected Confiner Confiner { get; }
    protected Socket Floor { get; }
    protected Socket Air { get; }
    protected Socket Hand { get; }

    protected static SceneObject Add(SceneObject parent, string name, Vector3 place = default)
    {
        SceneObject added = new(name, parent);
        added.Transform.LocalPosition = place;
        return added;
    }

    /// <summary>A toy one unit wide and high, which stands on its origin.</summary>
    protected Piece AddToy(string name, Vector2 place, Socket? home = null)
    {
        SceneObject toy = SceneObject.OffStage(name);
        toy.Transform.Position = place.AsVector3();
        toy.Add<Moveable>();
        toy.Add<Layer>();
        toy.Add<Socketable>();
        toy.Add<Alignable>();
        toy.Add<Floorable>();
        toy.Add<Grabbable>();
        toy.Add<GrabbedPanTarget>();
        toy.Add<TouchAreaGrabber>();
        TouchArea area = toy.Add<TouchArea>();
        (area.Camera, area.Center, area.Extents, area.Priority) = (Camera, new(0, 0.5f), new(0.5f), 1);
        Add(toy, "foot").Add<FootAnchor>();
        Piece piece = toy.Add<Piece>();
        (piece.SKU, piece.Mass) = (name, 1);
        Stagehand.Scene.Active.Add(toy);
        (home ?? Air).Attach(piece);
        return piece;
    }

    protected static (Socket, FloorSegment) AddFloor(SceneObject scenery, string name, Vector2 left, Vector2 right)
    {
        SceneObject home = Add(scenery, name);
        home.Add<Layer>();
        Socket socket = home.Add<Socket>();
        FloorSegment floor = home.Add<FloorSegment>();
        Add(home, "left", left.AsVector3()).Add<Moveable>();
        Add(home, "right", right.AsVector3()).Add<Moveable>();
        return (socket, floor);
    }

    PanController AddPan(SceneObject rig)
    {
        PanBounds bounds = rig.Add<PanBounds>();
        (bounds.ViewMarginLeft, bounds.ViewMarginRight, bounds.BleedLimit) = (-16, 16, 1.5f);
        rig.Add<PanDamper>().Damping = 0.08f;
        Grabbable grabbable = rig.Add<Grabbable>();
        PanGrabber grabber = rig.Add<PanGrabber>();
        grabber.DragOverAllowance = 0.3f;
        PanTargetTracker tracker = rig.Add<PanTargetTracker>();
        (tracker.Strength, tracker.SafeArea, tracker.ResponseFade) = (0.02f, 0.6f, 1);
        PanDragger dragger = rig.Add<PanDragger>();
        (dragger.MotionScale, dragger.Stiffness, dragger.TargetTracker) = (0.25f, 0.5f, tracker);
        PanLimiter limiter = rig.Add<PanLimiter>();
        (limiter.SpringStiffness, limiter.SpringDamping, limiter.BleedStepLimit, limiter.Grabbable) = (0.0135f, 0.3f, 0.1f, grabbable);
        return rig.Add<PanController>();
    }

    Socket AddAir(SceneObject scenery, Floorer floorer)
    {
        SceneObject air = Add(scenery, "air");
        air.Add<Layer>();
        Socket socket = air.Add<Socket>();
        air.Add<DroppedPieceAcceptor>();
        air.Add<FlooredPieceAcceptor>().AcceptorPriority = 1;
        air.Add<StartAboveFloor>().Floorer = floorer;
        air.Add<AttachToFloor>();
        air.Add<DetachOnGrab>();
        air.Add<TossedPieceDiscarder>();
        Dropper dropper = air.Add<Dropper>();
        dropper.GravityStrength = 0.015f;
        DroppedPieceDriver driver = air.Add<DroppedPieceDriver>();
        (driver.Confiner, driver.Dropper, driver.Floorer) = (Confiner, dropper, floorer);
        (driver.BoundaryBounciness, driver.OffscreenFriction, driver.OffscreenGravityScale) = (0.4f, 0.1f, 1);
        Floor.SceneObject.Add<DetachOnGrab>().Mode = DetachOnGrab.DetachMode.TapDeferred;
        FlooredPieceDriver ground = Floor.SceneObject.Add<FlooredPieceDriver>();
        (ground.Confiner, ground.Friction, ground.BoundaryBounciness) = (Confiner, 0.12f, 0.4f);
        return socket;
    }

    Socket AddHand(SceneObject rig, Floorer floorer)
    {
        SceneObject hand = Add(rig, "hand");
        hand.Add<Layer>();
        Socket socket = hand.Add<Socket>();
        hand.Add<GrabbedPieceAcceptor>().AcceptorPriority = 10;
        hand.Add<DetachOnRelease>();
        Dragger dragger = hand.Add<Dragger>();
        (dragger.Stiffness, dragger.GrabOffsetDecayRate) = (0.35f, 0.1f);
        PieceDragger driver = hand.Add<PieceDragger>();
        (driver.Confiner, driver.Dragger, driver.Floorer) = (Confiner, dragger, floorer);
        return socket;
    }

    /// <summary>A finger comes down, moves on or is lifted at a place of the scene, as it is seen now. The frame isn't played yet.</summary>
    protected void Finger(int finger, FingerPhase phase, Vector2 place) =>
        Input.Post(new FingerInput(finger, phase, Camera.SceneToScreen(place.AsVector3()).AsVector2()));

    /// <summary>A finger goes from one place to another in so many frames, and stays down.</summary>
    protected void Draw(int finger, Vector2 from, Vector2 to, int frames)
    {
        Finger(finger, FingerPhase.Began, from);
        Tick();
        Carry(finger, from, to, frames);
    }

    protected void Carry(int finger, Vector2 from, Vector2 to, int frames)
    {
        for (int i = 1; i <= frames; i++)
        {
            Finger(finger, FingerPhase.Moved, Vector2.Lerp(from, to, (float)i / frames));
            Tick();
        }
    }

    protected void Lift(int finger, Vector2 place)
    {
        Finger(finger, FingerPhase.Ended, place);
        Tick();
    }

    protected static Vector2 Middle(Piece toy) => toy.Moveable!.Position + new Vector2(0, 0.5f);
}
