using Content.Playset;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Time;

namespace Content.Meadow;

/// <summary>
/// What is heard all the time: music and the air everywhere, by the time and the weather, and something of its own near each place.
/// All tunes have the same harmony and begin together, so that one melts into the next on the way.
/// </summary>
static class Surroundings
{
    /// <summary>How far away a tune and a sound can be heard, in scene units.</summary>
    const float FarTune = 8.5f, FarSound = 6.5f;

    public static void AddTo(MeadowKit kit)
    {
        AddEverywhere(kit.Sounds);
        Add(kit, 330, "meadow-house", "house-loop");
        Add(kit, 1885, "meadow-pond", "pond-loop");
        // The mill creaks already.
        Sleep(Add(kit, 3012, "meadow-mill"));
        Sleep(Add(kit, 3590, "meadow-tree", "tree-loop"));
    }

    static void AddEverywhere(Sounds sounds)
    {
        Daylight.Sound(Weather.Sound(sounds.Loop("meadow-day"), 1, 0.6f), TimeState.Day);
        Daylight.Sound(Weather.Sound(sounds.Loop("meadow-night"), 1, 0.6f), TimeState.Night);
        Daylight.Sound(Weather.Sound(sounds.Loop("cricket-loop"), 1, 0), TimeState.Night);
        Weather.Sound(sounds.Loop("wind-loop"), 1, 0.4f);
        Weather.Sound(sounds.Loop("playset-rain"), 0, 1);
        Weather.Sound(sounds.Loop("rain-loop"), 0, 1);
    }

    static MusicOnEnable[] Add(MeadowKit kit, float x, string tune, string? sound = null)
    {
        SceneObject place = Author.Object(tune, kit.Stage.Scenery);
        place.Transform.LocalPosition = new(Meadow.Place(x, 0), 0);
        Moveable middle = Author.Add<Moveable>(place);
        // Rain has a tune of its own.
        MusicOnEnable music = Weather.Sound(kit.Sounds.Loop(tune, middle, FarTune), 1, 0.4f);
        return sound is null ? [music] : [music, Weather.Sound(kit.Sounds.Loop(sound, middle, FarSound), 1, 0.4f)];
    }

    /// <summary>Lets sounds be silent at night.</summary>
    static void Sleep(MusicOnEnable[] sounds) => Array.ForEach(sounds, static sound => Daylight.Sound(sound, TimeState.Day));
}
