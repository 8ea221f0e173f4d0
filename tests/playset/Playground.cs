using Content.Playset;
using DezoCore.Depth;
using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Panning;
using DezoPlayset.Parallax;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoTouch;

namespace Tests.Playset;

/// <summary>
/// A small playset on the stage of all playsets: flat ground three units below the middle of the screen, 48 units wide. The
/// screen shows 16 by 10 units, and the view can go 16 units to each side from the middle, where it begins.
/// </summary>
public abstract class Playground : TestSession
{
    protected const float Ground = -3;

    protected Playground()
    {
        PlaysetStage stage = Stage = new("playset", width: 48);
        Root = stage.Root;
        Camera = stage.Camera;
        Scenery = stage.Scenery.Find<Moveable>()!;
        Camera.OrthographicSize = 5;
        Root.FindBelow<PanBoundsFitter>()!.FirstView = 0;
        Floor = stage.AddGround("ground", new(-40, Ground), new(40, Ground));
        stage.Supply.Stagings.PanDistance = 0;
        Furnish(stage);
        stage.Finish();
        Air = Root.FindBelow<DroppedPieceAcceptor>()!.Find<Socket>()!;
        Hand = Root.FindBelow<GrabbedPieceAcceptor>()!.Find<Socket>()!;
        Stagehand.Scene.Active.Add(Root);
        // The view finds its bounds.
        Tick();
    }

    /// <summary>The stage of the playset, already finished; whatever else it can add comes on top.</summary>
    private protected PlaysetStage Stage { get; }
    protected SceneObject Root { get; }
    protected Camera Camera { get; }
    protected Moveable Scenery { get; }
    protected ParallaxProjector Projector => Scenery.Find<ParallaxProjector>()!;
    protected PanController Pan => Root.FindBelow<PanController>()!;
    protected Confiner Confiner => Root.FindBelow<Confiner>()!;
    protected Socket Floor { get; }
    protected Socket Air { get; }
    protected Socket Hand { get; }

    protected static SceneObject Add(SceneObject parent, string name, Vector3 place = default)
    {
        SceneObject added = new(name, parent);
        added.Transform.LocalPosition = place;
        return added;
    }

    /// <summary>Adds to the stage what has to be there when it begins.</summary>
    private protected virtual void Furnish(PlaysetStage stage) { }

    protected Piece AddToy(string name, Vector2 place, Socket? home = null)
    {
        Piece toy = MakeToy(name);
        toy.Transform.Position = place.AsVector3();
        Stagehand.Scene.Active.Add(toy.SceneObject);
        (home ?? Air).Attach(toy);
        return toy;
    }

    /// <summary>Makes a toy one unit wide and high, which stands on its origin. It isn't on stage yet.</summary>
    protected Piece MakeToy(string name)
    {
        SceneObject toy = SceneObject.OffStage(name);
        toy.Add<Moveable>();
        toy.Add<Layer>();
        toy.Add<Socketable>();
        toy.Add<Alignable>();
        toy.Add<Floorable>();
        toy.Add<Grabbable>();
        toy.Add<GrabbedPanTarget>();
        toy.Add<TouchAreaGrabber>();
        TouchArea area = toy.Add<TouchArea>();
        area.Camera = Camera;
        area.Center = new(0, 0.5f);
        area.Extents = new(0.5f);
        area.Priority = 1;
        Add(toy, "foot").Add<FootAnchor>();
        Piece piece = toy.Add<Piece>();
        (piece.SKU, piece.Mass) = (name, 1);
        return piece;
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
