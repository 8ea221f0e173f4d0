using DezoPlayset.Effects.Fire;
using DezoPlayset.Effects.Weather;
using DezoPlayset.Panning;
using DezoPlayset.Pieces;
using DezoPlayset.Scene.Restoring;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Common;
using DezoPlayset.Spots.Vehicles;
using DezoPlayset.Time;

namespace Content.Playset;

/// <summary>Lets a playset that is left and entered again be as it was: the view, the time of day, the weather, fires, doors, vehicles, and every piece.</summary>
static class Memory
{
    /// <param name="root">Of a playset that is complete.</param>
    public static void AddTo(SceneObject root)
    {
        Author.Add<PlaysetSceneRestorer>(root).SocketBlockerMap = root.FindBelow<SocketBlockerMap>();
        // In the order of the tree: the view first, and whoever carries something before that.
        Add<TimeStateManager, RestorableTimeState>(root);
        Add<WeatherManager, RestorableWeather>(root);
        Add<Fire, RestorableFire>(root);
        Add<PanController, RestorablePanController>(root);
        Add<VehicleMover, RestorableVehicle>(root);
        Add<SlidingPanel, RestorableSlidingPanel>(root);
        Add<Socket, RestorableRootSocket>(root);
        int last = 0;
        foreach (IRestorableSceneObject part in root.FindAllBelow<IRestorableSceneObject>())
            part.Identifier = ++last;
    }

    static void Add<T, TRestorable>(SceneObject root) where T : Component where TRestorable : Component, new()
    {
        foreach (T part in root.FindAllBelow<T>())
        {
            // A piece brings its own places along, and in a hand or a mouth nothing stays.
            if (part.FindAbove<Piece>() is null && part.Find<GrabbedPieceAcceptor>() is null && part.Find<EdiblePieceSocket>() is null)
                Author.Add<TRestorable>(part.SceneObject);
        }
    }
}
