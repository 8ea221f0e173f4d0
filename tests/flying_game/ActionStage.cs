using DezoEngine;
using Quillory;
using Quillory.Actions;
using Quillory.Cameras;
using Quillory.Flows;
using Quillory.Players;
using Quillory.Triggers;

namespace Tests.FlyingGame;

/// <summary>A season in which a test builds actions, a little to the right of the flyer.</summary>
public abstract class ActionStage : FlightStage
{
    /// <summary>A layer that no camera sees.</summary>
    const int Unseen = 31;

    protected static Vector3 Entry { get; } = new(33, 6, 0);
    protected static Vector3 Exit { get; } = new(36, 6, 0);

    /// <summary>Adds animations that have to be loaded, and are called by their number of pictures; "missing" isn't there.</summary>
    protected ActionStage()
    {
        StoredContent content = new([], "1", "10", "20", "missing");
        foreach (int pictures in (int[])[1, 10, 20])
            content.PutNamed($"{pictures}", new MeshAnimationAsset { Name = $"{pictures}", Meshes = new MeshAsset?[pictures], Duration = pictures / 20f });
    }

    /// <summary>Builds an action that is there when the call returns; its conditions and places are made in between.</summary>
    protected TController Build<TController, TFlow, TLoader>(Vector3 at, Action<SceneObject> addPlaces)
        where TController : AbstractController, new() where TFlow : Flow, new() where TLoader : ActionLoader, new()
    {
        SceneObject root = new("action", Contents) { IsActive = false };
        root.Transform.Position = at;
        TController controller = root.Add<TController>();
        AddExtent<TLoader>(root);
        SceneObject places = new("places", root);
        places.Add<MeshSet>();
        places.Add<TFlow>();
        AddBook(new("Poster", places), 1, 1);
        addPlaces(places);
        root.IsActive = true;
        Tick(2);
        return controller;
    }

    protected static void AddExtent<TLoader>(SceneObject root) where TLoader : ActionLoader, new()
    {
        SceneObject extent = new("extent", root);
        extent.Add<MeshFilter>().SharedMesh = Primitives.Create(Primitive.Quad);
        extent.Add<MeshRenderer>();
        extent.Add<TLoader>();
    }

    /// <param name="hit">The animation to be loaded; null for a place that shows nothing.</param>
    protected static FlowElement AddPlace(SceneObject places, string name, string? hit, int exit = -1, int earlyExit = -1, Vector3 offset = default)
    {
        SceneObject place = new(name, places);
        place.Transform.LocalPosition = offset;
        if (hit is not null)
        {
            MeshAnimator animator = new SceneObject("Hit", place).Add<MeshAnimator>();
            (animator.AnimationAssetGuid, animator.IsAsync) = (hit, true);
        }
        SceneObject trigger = new("trigger", place);
        trigger.Add<BoxCollider>().IsTrigger = true;
        trigger.Add<PlayerTrigger>();
        trigger.Add<PlayerTriggerAdaptor>();
        trigger.Add<TouchTrigger>();
        PlayerBlocking blocking = place.Add<PlayerBlocking>();
        (blocking.ExitFrame, blocking.EarlyExitFrame) = (exit, earlyExit);
        new SceneObject("PlayerOut", place).Transform.LocalPosition = Exit - Entry;
        place.Add<CameraBlocking>();
        return place.Add<FlowElement>();
    }

    protected static void Show(Component action, bool isSeen) => action.FindBelow<ActionLoader>()!.SceneObject.Layer = isSeen ? 0 : Unseen;

    protected bool IsFree => Player.State is PlayerState.Idle or PlayerState.Move;

    /// <summary>Lets the flyer fly to that place until something has caught it.</summary>
    protected void FlyInto(Vector3 place, string sentence, Func<bool> isCaught)
    {
        Player.Move(place);
        Until(sentence, isCaught, limit: 5);
    }
}
