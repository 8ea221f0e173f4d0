using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Common;
using DezoTouch;

namespace Content.Meadow;

/// <summary>Leaves that turn on their hinges when a finger drags or taps them. They begin open, for nobody goes in behind a closed one.</summary>
static class Doors
{
    /// <summary>Half of what a finger can take of a narrow leaf at least, in scene units. More would cover what is beside it, such as another door's knob.</summary>
    const float LeastHalf = 0.27f;

    /// <param name="frames">The leaf in the drawing "meadow-life".</param>
    /// <param name="isDrawnOpen">Whether the frames go from open to closed, and not the other way.</param>
    /// <param name="hinge">Seen from the object on which the leaf lies.</param>
    /// <param name="middle">Of the closed leaf, seen from the hinge.</param>
    /// <param name="sound">Heard while the leaf moves. Where it stops, there is a knock.</param>
    public static SlidingPanel Add(MeadowKit kit, SceneObject on, string frames, bool isDrawnOpen, Vector2 hinge, Vector2 middle, Vector2 size, string sound)
    {
        SceneObject group = PlaysetStage.AddLayer(frames, on, hinge), leaf = Author.Object("leaf", group), handle = Author.Object("panel", group);
        Mesh?[] drawn = [.. kit.Bench.Drawing("meadow-life").Frames(frames).Select(kit.Bench.Whole)];
        if (!isDrawnOpen)
            Array.Reverse(drawn);
        Author.Add<MeshFilter>(leaf).SharedMesh = drawn[0];
        Author.Add<MeshRenderer>(leaf).SharedMaterial = kit.Bench.Paper;

        // An open leaf lies on the other side of its hinge, and leaves the opening free for fingers.
        Bounds away = drawn[0]!.Bounds, shut = drawn[^1]!.Bounds;
        float closed = middle.X, side = Math.Sign(closed), open = (side > 0 ? away.Max.X : away.Min.X) - side * Math.Max(size.X / 2, LeastHalf);
        handle.Transform.LocalPosition = new(open, middle.Y, 0);
        SlidingPanel panel = AddPanel(kit, handle, Math.Min(open, closed), Math.Max(open, closed), size, sound);
        TouchArea area = handle.Find<TouchArea>()!;
        area.SmallestExtent = LeastHalf;
        // The open leaf is nearer, and so it is drawn higher.
        float low = Math.Min(away.Min.Y, shut.Min.Y), high = Math.Max(away.Max.Y, shut.Max.Y);
        (area.Center, area.Extents) = (new(0, (low + high) / 2 - middle.Y), new(size.X / 2, (high - low) / 2));
        Author.Add<BoxCollider2D>(handle).Size = size + new Vector2(0.1f);
        Author.Add<SocketBlocker>(handle);

        PanelLeaf picture = Author.Add<PanelLeaf>(leaf);
        (picture.Panel, picture.Frames) = (panel, open == panel.m_StopA ? drawn : [.. drawn.Reverse()]);
        PushOnTouch push = Author.Add<PushOnTouch>(handle);
        push.Target = Springs.Squash(leaf, size.Y);
        push.Force = new(0, -1);
        push.Audio = kit.Sounds.Takes("door-latch");
        return panel;
    }

    /// <summary>Adds the wall above a doorway, in front of what has been drawn so far. Nobody is seen behind it.</summary>
    /// <param name="middle">Seen from the object.</param>
    public static void AddWall(SceneObject on, Vector2 middle, Vector2 size)
    {
        SceneObject wall = PlaysetStage.AddLayer("wall", on, middle);
        Author.Add<BoxCollider2D>(wall).Size = size;
        Author.Add<SocketBlocker>(wall);
    }

    /// <summary>Lets an object be slid between two stops.</summary>
    public static SlidingPanel AddPanel(MeadowKit kit, SceneObject handle, float lowerStop, float upperStop, Vector2 size, string sound)
    {
        Author.Add<Moveable>(handle);
        kit.Stage.AddHandle(handle, default, size / 2);
        SlidingPanel panel = Author.Add<SlidingPanel>(handle);
        (panel.m_StopA, panel.m_StopB) = (lowerStop, upperStop);
        panel.DragStiffness = 0.4f;
        panel.Friction = 0.08f;
        panel.TapStrength = 0.3f;
        (panel.SwipeAudio, panel.SwipeVolumeRange) = (kit.Sounds.Takes(sound), 0.03f);
        (panel.ImpactAudio, panel.ImpactVolumeRange) = (kit.Sounds.Takes("land-wood"), 0.15f);
        return panel;
    }
}
