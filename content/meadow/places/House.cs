using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Common;
using Packer.Art;

namespace Content.Meadow;

/// <summary>The hut under an old boat. There is a bed for one behind its door, and room for one in its window.</summary>
static class House
{
    /// <summary>What the colours of the room are multiplied with at night, when only the lamp is on.</summary>
    const string Lamplight = "#E6D0C8";

    static readonly Vector2 s_Door = new(-1.26f, 0.08f), s_Window = new(0.7f, 1.08f), s_LeftShutter = new(0.32f, 1.08f), s_RightShutter = new(1.08f, 1.08f);

    /// <returns>The seat in the window.</returns>
    public static Socket AddTo(MeadowKit kit)
    {
        Site site = new(kit, "house");
        SceneObject house = site.AddLayer("house", 296, 612);
        ArtPart hut = kit.Standing("hut");
        site.Draw(house, hut, "hut-shadow", "hut-wall", "hut-doorway", "hut-step", "hut-window");
        Daylight.Darken(site.Draw(house, kit.Life("hut-room"), s_Door), Lamplight);
        AddBed(site, kit, house);
        site.Draw(house, hut, "hut-lintel");
        Doors.AddWall(house, s_Door + new Vector2(0.48f, 2.05f), new(1.5f, 1));

        SceneObject opening = site.Draw(house, kit.Life("hut-window-room"), s_Window);
        Lights.Add(kit, PlaysetStage.AddLayer("lamp", house), "hut-window-lit", s_Window);
        Lights.Add(kit, PlaysetStage.AddLayer("light", house), "light-on-grass", new(0.96f, -0.2f));
        site.Draw(house, kit.Life("behind-shutter-left"), s_LeftShutter);
        site.Draw(house, kit.Life("behind-shutter-right"), s_RightShutter);
        Socket window = Stacks.AddSeat(house, "window", s_Window + new Vector2(0, -0.36f), 0.47f, rim: 0.6f);
        SlidingPanel door = Doors.Add(kit, house, "hut-door", isDrawnOpen: false, s_Door, new(0.48f, 0.78f), new(1.2f, 1.6f), "door-open");
        Lights.AddToDoor(kit, door, "hut-door-window-lit", new(0.49f, 1.04f));
        DualSlidingPanelDriver shutters = Author.Add<DualSlidingPanelDriver>(house);
        shutters.SlidingPanelA = Doors.Add(kit, house, "hut-shutter-left", isDrawnOpen: true, s_LeftShutter, new(0.19f, 0), new(0.37f, 0.84f), "shutter");
        shutters.SlidingPanelB = Doors.Add(kit, house, "hut-shutter-right", isDrawnOpen: true, s_RightShutter, new(-0.19f, 0), new(0.37f, 0.84f), "shutter");
        // Where nobody looks out, a finger between the shutters means them.
        Bounds shape = opening.Find<MeshFilter>()!.SharedMesh!.Bounds;
        kit.Stage.AddHandle(Author.Object("opening", opening), shape.Center.AsVector2(), shape.Extents.AsVector2(), shutters.SlidingPanelA.Find<Grabbable>());
        DuckBehindShutters duck = Author.Add<DuckBehindShutters>(window.SceneObject);
        (duck.Left, duck.Right) = (shutters.SlidingPanelA, shutters.SlidingPanelB);
        (duck.Size, duck.DuckedSize) = (window.Scale, 0.14f);
        Author.Add<SlidingPanelDriver>(house).SlidingPanel = door;
        site.Draw(house, hut, "hut-flower-box", "hut-chimney");
        Author.Add<SocketBlocker>(site.Draw(house, hut["hut-roof"]));
        site.Draw(house, hut, "hut-oar", "hut-sign");
        Springs.Give(house, 3.4f);
        return window;
    }

    /// <summary>Adds the bed behind the door. Whoever comes in there lies in it, and looks out of the quilt.</summary>
    static void AddBed(Site site, MeadowKit kit, SceneObject house)
    {
        Vector2 middle = s_Door + new Vector2(0.48f, 0);
        Daylight.LetShine(site.Draw(house, kit.Life("hut-lamp"), middle + new Vector2(0, 1.58f)));
        Socket place = Stacks.AddSeat(house, "room", middle + new Vector2(0, 0.1f), 0.62f, rim: 1.1f);
        Author.Add<LockAttachedLegs>(place.SceneObject).HideLegsToo = true;

        ArtPart drawing = kit.Life("hut-quilt");
        Bounds shape = drawing.ToSingleMesh()!.Bounds;
        SceneObject quilt = site.Draw(house, drawing, middle), breathing = Springs.AddJoint(quilt, "breathing", default), edge = Author.Object("edge", house);
        Daylight.Darken(breathing, Lamplight);
        Springs.Breathe(breathing, shape.Max.Y, 4, 0.03f);
        edge.Transform.LocalPosition = new(middle + new Vector2(0, shape.Max.Y + 0.07f), 0);
        StretchSpring soft = Springs.Squash(quilt, shape.Max.Y);
        kit.Answers.Add(shape, quilt, soft, "land-soft");

        Bed bed = Author.Add<Bed>(place.SceneObject);
        (bed.Edge, bed.Blanket) = (edge.Transform, soft);
        bed.Breath = breathing.Find<MinStretchSpringEnergy>();
        bed.Breath!.IsEnabled = false;
    }
}
