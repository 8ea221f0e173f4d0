using Content.Playset;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Common;
using Packer.Art;

namespace Content.Meadow;

/// <summary>The hut under an old boat. There is room for one behind its door, and for one in its window.</summary>
static class House
{
    static readonly Vector2 s_Door = new(-1.26f, 0.08f), s_Window = new(0.7f, 1.08f), s_LeftShutter = new(0.32f, 1.08f), s_RightShutter = new(1.08f, 1.08f);

    /// <returns>The seat in the window.</returns>
    public static Socket AddTo(Materials materials)
    {
        Site site = new(materials, "house");
        SceneObject house = site.AddLayer("house", 296, 612);
        ArtPart hut = materials.Standing("hut");
        site.Draw(house, hut, "hut-shadow", "hut-wall", "hut-doorway", "hut-step", "hut-window");
        // At night the lamp is on.
        Daylight.LetShine(site.Draw(house, materials.Life("hut-room"), s_Door));
        site.Draw(house, materials.Life("hut-window-room"), s_Window);
        Lights.Add(materials, PlaysetStage.AddLayer("lamp", house), "hut-window-lit", s_Window);
        Lights.Add(materials, PlaysetStage.AddLayer("light", house), "light-on-grass", new(0.96f, -0.2f));
        site.Draw(house, materials.Life("behind-shutter-left"), s_LeftShutter);
        site.Draw(house, materials.Life("behind-shutter-right"), s_RightShutter);

        Stacks.AddPlace(house, "room", s_Door + new Vector2(0.48f, 0.03f), 0.62f);
        site.Draw(house, hut, "hut-lintel");
        Doors.AddWall(house, s_Door + new Vector2(0.48f, 2.1f), new(1.5f, 0.9f));
        Socket window = Stacks.AddSeat(house, "window", s_Window + new Vector2(0, -0.36f), 0.47f, rim: 0.6f);
        SlidingPanel door = Doors.Add(materials, house, "hut-door", isDrawnOpen: false, s_Door, new(0.48f, 0.78f), new(1.2f, 1.6f), "door-open");
        Lights.AddToDoor(materials, door, "hut-door-window-lit", new(0.49f, 1.04f));
        DualSlidingPanelDriver shutters = Author.Add<DualSlidingPanelDriver>(house);
        shutters.SlidingPanelA = Doors.Add(materials, house, "hut-shutter-left", isDrawnOpen: true, s_LeftShutter, new(0.19f, 0), new(0.37f, 0.84f), "shutter");
        shutters.SlidingPanelB = Doors.Add(materials, house, "hut-shutter-right", isDrawnOpen: true, s_RightShutter, new(-0.19f, 0), new(0.37f, 0.84f), "shutter");
        Author.Add<SlidingPanelDriver>(house).SlidingPanel = door;
        site.Draw(house, hut, "hut-flower-box", "hut-chimney");
        Author.Add<SocketBlocker>(site.Draw(house, hut["hut-roof"]));
        site.Draw(house, hut, "hut-oar", "hut-sign");
        return window;
    }
}
