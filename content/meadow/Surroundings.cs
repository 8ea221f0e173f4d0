using Content.Playset;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Time;

namespace Content.Meadow;

/// <summary>
/// What is heard near each place. Each adds a tune of its own to the music: all of them have the same harmony and begin together, so
/// that one melts into the next on the way.
/// </summary>
static class Surroundings
{
    /// <summary>How far away a tune can be heard, and a sound.</summary>
    const float FarTune = 8.5f, FarSound = 6.5f;

    public static void AddTo(Materials materials)
    {
        Add(materials, 330, "meadow-house", "house-loop");
        Add(materials, 1885, "meadow-pond", "pond-loop");
        // The mill creaks already.
        Sleep(Add(materials, 3012, "meadow-mill"));
        Sleep(Add(materials, 3590, "meadow-tree", "tree-loop"));
    }

    static MusicOnEnable[] Add(Materials materials, float x, string tune, string? sound = null)
    {
        SceneObject place = Author.Object(tune, materials.Stage.Scenery);
        place.Transform.LocalPosition = new(Meadow.Place(x, 0), 0);
        Moveable middle = Author.Add<Moveable>(place);
        // Rain has a tune of its own.
        MusicOnEnable music = Weather.Sound(materials.Sounds.Loop(tune, middle, FarTune), 1, 0.4f);
        return sound is null ? [music] : [music, Weather.Sound(materials.Sounds.Loop(sound, middle, FarSound), 1, 0.4f)];
    }

    /// <summary>Silent at night.</summary>
    static void Sleep(MusicOnEnable[] sounds) => Array.ForEach(sounds, static sound => Daylight.Sound(sound, TimeState.Day));
}
