using DezoCore.Depth;
using DezoNavigation.Depth;
using DezoPlayset.Core;
using DezoPlayset.Eating;
using DezoPlayset.Flooring;
using DezoPlayset.Looking;
using DezoPlayset.Panning;
using DezoPlayset.Parallax;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Scene;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;
using DezoPlayset.Spots.Air;
using DezoPlayset.Spots.Common;
using DezoPlayset.Spots.Water;
using DezoPlayset.Time;
using DezoTouch;
using DezoTouch.Depth;

namespace Content.Playset;

/// <summary>
/// What every playset stands on: a view that a finger pans, scenery in layers, air to fall through and a hand to hold things.
/// Fill it from the back to the front, then <see cref="Finish"/> it. Velocities and forces are those of one step.
/// </summary>
sealed class PlaysetStage
{
    /// <summary>How far the view can be pulled past an end; drawings run on as far as that beyond their edges.</summary>
    const float Bleed = 0.65f;

    readonly SceneObject m_Rig;
    readonly Layer m_Layers;
    readonly ParallaxProjector m_Projector;
    readonly Confiner m_Confiner;
    readonly List<SpindleDriver> m_Spinners = [];
    readonly List<SnapOnlyOnto> m_Rules = [];
    readonly List<PondDriver> m_Ponds = [];

    /// <param name="width">Of the scenery at depth 0; its middle is the middle of the scene.</param>
    public PlaysetStage(string name, float width)
    {
        Root = Author.Object(name);
        Author.Add<PlaysetSceneController>(Root);
        Author.Add<SocketManager>(Root);
        Author.Add<RigManager>(Root);
        Author.Add<SpotManager>(Root);
        Author.Add<PieceManager>(Root);
        Author.Add<TimeStateManager>(Root);
        m_Rig = Author.Object("rig", Root);

        SceneObject eye = Author.Object("camera", m_Rig);
        eye.Tag = "MainCamera";
        eye.Transform.LocalPosition = new(0, 0, -100);
        Camera = Author.Add<Camera>(eye);
        Camera.OrthographicSize = 4;

        m_Layers = Author.Add<Layer>(Author.Object("layers", m_Rig));
        Author.Add<LayerRootHelper>(Root).RootLayers = [m_Layers];
        Scenery = AddLayer("scenery", m_Layers.SceneObject);
        Moveable scenery = Author.Add<Moveable>(Scenery);
        m_Projector = Author.Add<ParallaxProjector>(Scenery);
        m_Projector.FocalLength = 10;
        Author.Add<ParallaxTransform>(Scenery);
        // Steps the springs of everything that hangs there.
        Author.Add<RigDriver>(Scenery);
        Floors = Author.Add<FloorGroup>(Scenery);
        Supply = new(Root, Scenery);

        m_Confiner = Author.Add<Confiner>(m_Rig);
        m_Confiner.BoundaryInset = 0.4f;
        AddPan(scenery, width);
        (m_Confiner.Bounds, m_Confiner.Projector) = (m_Rig.Find<PanBounds>(), m_Projector);
        Supply.Stagings.PanController = m_Rig.Find<PanController>();
    }

    public SceneObject Root { get; }
    public Camera Camera { get; }
    public SceneObject Scenery { get; }

    /// <summary>The ground of the playset; none before it has been added.</summary>
    public Socket? Ground { get; private set; }

    /// <summary>All floors of the playset, the ground first.</summary>
    public FloorGroup Floors { get; }

    /// <summary>The pieces of the playset, and where they are when it begins.</summary>
    public PieceSupply Supply { get; }

    /// <summary>Adds a layer of scenery in front of those before it.</summary>
    /// <param name="slide">How far it moves when the ground moves by one: less than 1 is far away, more is close by.</param>
    public SceneObject AddScenery(string name, float slide)
    {
        SceneObject layer = AddLayer(name, Scenery);
        Author.Add<ParallaxTransform>(layer).LocalParallaxDepth = m_Projector.FocalLength * (1 / slide - 1);
        return layer;
    }

    /// <summary>Adds a layer in front of those before it that slides with the ground: for what stands there, and whatever goes into it.</summary>
    public SceneObject AddLayer(string name, Vector2 place = default) => AddLayer(name, Scenery, place);

    /// <summary>Adds the ground, on which everything falls in the end, so it has to reach from end to end.</summary>
    /// <param name="points">From left to right.</param>
    public Socket AddGround(string name, params ReadOnlySpan<Vector2> points)
    {
        Socket socket = AddFloor(name, Scenery, points);
        socket.FindBelow<FloorPath>()!.Thickness = 2;
        Floors.Floors = [Floors.Floors[^1], .. Floors.Floors[..^1]];
        return Ground = socket;
    }

    /// <summary>Adds a place where toys can stand, drawn in front of all that came before it. What falls past it lands on the ground.</summary>
    /// <param name="layer">The one that it belongs to.</param>
    /// <param name="points">From left to right.</param>
    public Socket AddFloor(string name, SceneObject layer, params ReadOnlySpan<Vector2> points)
    {
        Socket socket = AddSocket(name, layer);
        FloorPath floor = Author.Add<FloorPath>(Author.Object($"{name} floor", socket.SceneObject));
        for (int i = 0; i < points.Length; i++)
        {
            SceneObject point = Author.Object($"{name} {i + 1}", floor.SceneObject);
            point.Transform.LocalPosition = new(points[i], 0);
            Author.Add<Moveable>(point);
        }
        Author.Add<DetachOnGrab>(socket.SceneObject);
        // Where there is little room, none is pushed off.
        Author.Add<MakeRoom>(socket.SceneObject).Distance = Math.Min(0.75f, (points[^1].X - points[0].X) / 2);
        FlooredPieceDriver driver = Author.Add<FlooredPieceDriver>(socket.SceneObject);
        driver.Confiner = m_Confiner;
        driver.Friction = 0.12f;
        driver.BoundaryBounciness = 0.4f;
        AddSight(socket).LeastSpeed = 0.05f;
        Floors.Floors = [.. Floors.Floors, floor];
        return socket;
    }

    /// <summary>Lets fingers take hold of something there. A thing that is its own handle can be held however small it is or becomes.</summary>
    /// <param name="other">What fingers hold when they take the thing. Without one, the thing itself.</param>
    public void AddHandle(SceneObject thing, Vector2 middle, Vector2 extents, Grabbable? other = null) => AddHandle<TouchArea>(thing, middle, extents, other);

    /// <summary>Lets fingers take hold of something there, by an area that knows better where it is.</summary>
    public void AddHandle<T>(SceneObject thing, Vector2 middle, Vector2 extents, Grabbable? other = null) where T : TouchArea, new()
    {
        if (other is null && thing.Find<Grabbable>() is null)
            Author.Add<Grabbable>(thing);
        Author.Add<TouchAreaGrabber>(thing).Grabbable = other;
        TouchArea area = Author.Add<T>(thing);
        area.Camera = Camera;
        area.UseRendererBounds = false;
        // A cover isn't enlarged: it would take fingers from what looks out above it.
        area.SmallestExtent = other is null ? 0.45f : 0;
        (area.Center, area.Extents) = (middle, extents);
        Author.Add<LayerRankedTouchPriority>(thing);
    }

    /// <summary>Lets whatever flies or is carried past spin a thing.</summary>
    public void AddSpinner(SpindleDriver driver) => m_Spinners.Add(driver);

    /// <summary>Lets the view go up and down as well, in a playset that is higher than the screen.</summary>
    /// <param name="top">Where the scenery ends.</param>
    public void AddTilt(float top, float bottom)
    {
        TiltBounds bounds = Author.Add<TiltBounds>(m_Rig);
        TiltBoundsFitter fitter = Author.Add<TiltBoundsFitter>(m_Rig);
        fitter.Top = top;
        fitter.Bottom = bottom;
        fitter.Bleed = 0.4f;
        m_Rig.Find<PanController>()!.TiltBounds = bounds;
        TiltDragger dragger = Author.Add<TiltDragger>(m_Rig);
        (dragger.PanDragger, dragger.Bounds) = (m_Rig.Find<PanDragger>(), bounds);
        Author.Add<TiltGrabber>(m_Rig).PanGrabber = m_Rig.Find<PanGrabber>();
        TiltLimiter limiter = Author.Add<TiltLimiter>(m_Rig);
        (limiter.PanLimiter, limiter.Bounds) = (m_Rig.Find<PanLimiter>(), bounds);
        TiltTargetTracker tracker = Author.Add<TiltTargetTracker>(m_Rig);
        tracker.PanTargetTracker = m_Rig.Find<PanTargetTracker>();
        tracker.Bounds = bounds;
        tracker.SafeArea = 0.7f;
    }

    /// <summary>Lets the rule hold wherever something is let go.</summary>
    public void AddRule(SnapOnlyOnto rule) => m_Rules.Add(rule);

    /// <summary>Lets whatever falls into the pond float.</summary>
    public void AddPond(PondDriver driver) => m_Ponds.Add(driver);

    /// <summary>Adds the air in front of all floors, and the hand in front of everything.</summary>
    public SceneObject Finish()
    {
        // A held toy slides along the ground, but can be carried past whatever lies behind it; let go above, it lands there.
        Floorer ground = Author.Add<Floorer>(m_Rig);
        ground.Floor = Floors.Floors[0];
        // Whatever places there are by now, none carries anything to where it can't be seen.
        foreach (Socket place in Scenery.FindAllBelow<Socket>(includeInactive: true))
        {
            Author.Add<PruneOffscreenStack>(place.SceneObject).CountsFaces = true;
            Author.Add<PruneBlockedStack>(place.SceneObject).CountsFaces = true;
            Author.Add<PruneRisenStack>(place.SceneObject).Bounds = m_Rig.Find<TiltBounds>();
        }
        Socket air = AddAir(ground), hand = AddHand(ground);
        foreach (SpindleDriver spinner in m_Spinners)
            (spinner.AirSocket, spinner.HandSocket) = (air, hand);
        foreach (PondDriver pond in m_Ponds)
        {
            AttachToPond falling = Author.Add<AttachToPond>(air.SceneObject);
            (falling.PassThroughSocket, falling.PondDriver) = (air, pond);
        }
        AddCatchers();
        Supply.Finish();
        Memory.AddTo(Root);
        return Root;
    }

    /// <summary>Adds a layer for a part of something: it lies in front of what the object holds so far.</summary>
    /// <param name="place">Seen from the object.</param>
    public static SceneObject AddLayer(string name, SceneObject below, Vector2 place = default)
    {
        SceneObject layer = Author.Object(name, below);
        Author.Add<Layer>(layer);
        layer.Transform.LocalPosition += place.AsVector3();
        return layer;
    }

    static Socket AddSocket(string name, SceneObject below) => Author.Add<Socket>(AddLayer(name, below));

    void AddPan(Moveable scenery, float width)
    {
        PanBounds bounds = Author.Add<PanBounds>(m_Rig);
        bounds.BleedLimit = Bleed;
        PanBoundsFitter fitter = Author.Add<PanBoundsFitter>(m_Rig);
        fitter.Left = -width / 2;
        fitter.Right = width / 2;
        fitter.FirstView = -width / 2;

        Author.Add<PanDamper>(m_Rig).Damping = 0.08f;
        Grabbable grabbable = Author.Add<Grabbable>(m_Rig);
        PanGrabber grabber = Author.Add<PanGrabber>(m_Rig);
        (grabber.IsGrabEnabled, grabber.DragOverAllowance) = (true, 0.3f);
        PanTargetTracker tracker = Author.Add<PanTargetTracker>(m_Rig);
        // At the very side the view comes along by half a screen in a second: a child still sees where it is.
        tracker.Strength = 0.003f;
        tracker.SafeArea = 0.6f;
        tracker.ResponseFade = 1;
        PanDragger dragger = Author.Add<PanDragger>(m_Rig);
        dragger.Moveable = scenery;
        dragger.MotionScale = 0.25f;
        dragger.Stiffness = 0.5f;
        dragger.TargetTracker = tracker;
        PanLimiter limiter = Author.Add<PanLimiter>(m_Rig);
        // As strong as it can be without swinging past the end on its way back.
        limiter.SpringStiffness = 0.0135f;
        limiter.SpringDamping = 0.3f;
        limiter.BleedStepLimit = 0.1f;
        limiter.Grabbable = grabbable;
        Author.Add<PanController>(m_Rig);
    }

    Socket AddAir(Floorer ground)
    {
        Socket socket = AddSocket("air", Scenery);
        SceneObject air = socket.SceneObject;
        Author.Add<AirSpot>(air);
        Author.Add<DroppedPieceAcceptor>(air).AcceptorPriority = (int)AcceptorOrder.Air;
        Author.Add<FlooredPieceAcceptor>(air).AcceptorPriority = (int)AcceptorOrder.Floor;
        Author.Add<StartAboveFloor>(air).Floorer = ground;
        Author.Add<AttachToFloor>(air);
        Author.Add<DetachOnGrab>(air).Mode = DetachOnGrab.DetachMode.Immediate;
        Author.Add<TossedPieceDiscarder>(air);
        Floorer floorer = Author.Add<Floorer>(air);
        floorer.Floor = Floors;
        Dropper dropper = Author.Add<Dropper>(air);
        dropper.GravityStrength = 0.015f;
        DroppedPieceDriver driver = Author.Add<DroppedPieceDriver>(air);
        driver.Confiner = m_Confiner;
        driver.Dropper = dropper;
        driver.Floorer = floorer;
        driver.BoundaryBounciness = 0.4f;
        driver.OffscreenFriction = 0.1f;
        driver.OffscreenGravityScale = 1;
        AddSight(socket);
        return socket;
    }

    /// <summary>Keeps whoever is thrown hard in the picture.</summary>
    static StayInSight AddSight(Socket socket)
    {
        StayInSight sight = Author.Add<StayInSight>(socket.SceneObject);
        // A little more than that of the confiner, off which they would bounce at the ends of the scene.
        sight.Inset = 0.5f;
        return sight;
    }

    /// <summary>Lets whatever is let go near a free place, or food near a mouth, go there. What is thrown flies on.</summary>
    void AddCatchers()
    {
        const float Reach = 0.9f, Speed = 0.2f;
        // Above the hand as well: one finger can build on what another holds.
        SceneObject all = m_Layers.SceneObject;
        SocketProximityMap places = Author.Add<SocketProximityMap>(all);
        SocketBlockerMap blockers = Author.Add<SocketBlockerMap>(all);
        SnappingPieceAcceptor snapping = Author.Add<SnappingPieceAcceptor>(all);
        snapping.AcceptorPriority = (int)AcceptorOrder.NearestPlace;
        snapping.DistanceLimit = Reach;
        snapping.SpeedLimit = Speed;
        (snapping.ProximityMaps, snapping.BlockerMap) = ([places], blockers);

        LandWhereMeant landing = Author.Add<LandWhereMeant>(all);
        landing.AcceptorPriority = (int)AcceptorOrder.PlaceMeant;
        landing.FlooredDistanceLimit = 0.7f;
        landing.Floor = Floors;
        Author.Add<ShowFaces>(all);
        foreach (SnapOnlyOnto rule in m_Rules)
            rule.Acceptor = snapping;

        EdiblePieceAcceptor eating = Author.Add<EdiblePieceAcceptor>(all);
        eating.AcceptorPriority = (int)AcceptorOrder.Mouth;
        eating.DistanceLimit = Reach;
        eating.SpeedLimit = Speed;
        (eating.EaterMap, eating.BlockerMap) = (Author.Add<EaterMap>(all), blockers);
        Author.Add<LookTargetMap>(all);
        eating.EdiblePieceSocket = Author.Add<EdiblePieceSocket>(AddSocket("meal", Scenery).SceneObject);
    }

    Socket AddHand(Floorer ground)
    {
        Socket socket = AddSocket("hand", m_Layers.SceneObject);
        SceneObject hand = socket.SceneObject;
        Author.Add<GrabbedPieceAcceptor>(hand).AcceptorPriority = (int)AcceptorOrder.Hand;
        Author.Add<DetachOnRelease>(hand);
        Author.Add<LiftFromFloor>(hand).Floorer = ground;
        Dragger dragger = Author.Add<Dragger>(hand);
        (dragger.Stiffness, dragger.GrabOffsetDecayRate) = (0.4f, 0.1f);
        PieceDragger driver = Author.Add<PieceDragger>(hand);
        driver.Confiner = m_Confiner;
        driver.Dragger = dragger;
        driver.Floorer = ground;
        return socket;
    }
}
