using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoTouch;

namespace DezoPlayset.Spots;

/// <summary>Lets a finger on its object start a machine anew, on what that has given back and nobody has taken out.</summary>
public sealed partial class Crank : GrabListener
{
    [SceneData] public partial MapPieceSpawnerDriver? Machine { get; set; }

    protected override void OnGrab(Grabbable grabbable, Touch touch) => Machine?.StartAnew();
}
