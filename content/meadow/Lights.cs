using Content.Playset;
using DezoPlayset.Spots.Common;

namespace Content.Meadow;

/// <summary>Whatever is lit at night: windows, and the grass before them.</summary>
static class Lights
{
    /// <summary>Puts a light of the drawing "meadow-life" on something. It is on at night.</summary>
    /// <param name="place">In scene units, seen from the thing.</param>
    public static SceneObject Add(MeadowKit kit, SceneObject on, string light, Vector2 place)
    {
        SceneObject lit = kit.Bench.PlaceWhole(kit.Life(light), Daylight.AddNight(light, on));
        lit.Transform.LocalPosition = new(place, 0);
        return lit;
    }

    /// <summary>Puts a light on a door, seen only while the leaf with the window is closed.</summary>
    public static void AddToDoor(MeadowKit kit, SlidingPanel door, string light, Vector2 place)
    {
        PanelLeaf leaf = door.SceneObject.Parent!.FindBelow<PanelLeaf>()!;
        SceneObject lit = Add(kit, leaf.SceneObject, light, place);
        PanelLeaf shown = Author.Add<PanelLeaf>(lit);
        Mesh? open = leaf.Find<MeshFilter>()!.SharedMesh, closed = leaf.Frames[0] == open ? leaf.Frames[^1] : leaf.Frames[0];
        (shown.Panel, shown.Frames) = (door, [.. leaf.Frames.Select(frame => frame == closed ? lit.Find<MeshFilter>()!.SharedMesh : null)]);
    }
}
