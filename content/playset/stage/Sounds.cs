using DezoAudio;
using DezoPlayset.Audio;
using DezoPlayset.Core;

namespace Content.Playset;

/// <summary>The sounds of a playset, each an object by which others name it.</summary>
sealed class Sounds
{
    readonly SceneObject m_Set;
    readonly SceneObject m_Loops;

    public Sounds(SceneObject root)
    {
        m_Set = Author.Object("sounds", root);
        Author.Add<AudioSet>(m_Set);
        m_Loops = Author.Object("music", root);
        // Does not move: what belongs to it is heard everywhere.
        Author.Add<Moveable>(m_Loops);
        MusicManager music = Author.Add<MusicManager>(root);
        (music.StartFadeDuration, music.VolumeResponse) = (1, 0.5f);
    }

    /// <summary>A sound whose takes follow each other, so that none is heard twice in a row.</summary>
    public SceneObject Takes(string name, int count = 3, float volume = 1) =>
        m_Set.FindChild(name) ?? Add(name, Enumerable.Range(1, count).Select(take => $"{name}-{take}"), volume);

    /// <summary>A sound that has a single take.</summary>
    public SceneObject Single(string name) => m_Set.FindChild(name) ?? Add(name, [name], 1);

    SceneObject Add(string name, IEnumerable<string> files, float volume)
    {
        SceneObject sound = Author.Object(name, m_Set);
        foreach (string file in files)
        {
            AudioSetElement take = Author.Add<AudioSetElement>(sound);
            take.AudioClip = Author.Asset<SoundClip>($"content/sounds/{file}.ogg");
            take.Volume = volume;
            take.MaxChannels = 4;
        }
        Author.Add<AudioSetElementCollection>(sound);
        return sound;
    }

    /// <summary>Lets a sound go on without end, everywhere in the playset.</summary>
    public MusicOnEnable Loop(string name) => Loop(name, m_Loops.Find<Moveable>()!, 1);

    /// <summary>Lets a sound be heard only while the body moves: the faster, the louder.</summary>
    public void Rolling(string name, Moveable body)
    {
        MotionControlledAudio rolling = Author.Add<MotionControlledAudio>(body.SceneObject);
        rolling.Moveable = body;
        Follow(rolling, name, 0.06f);
    }

    /// <summary>Lets a sound be heard only while the wheel turns.</summary>
    /// <param name="loudSpeed">How fast the wheel's end point goes when the sound is as loud as it gets, in scene units a step.</param>
    public void Turning(string name, Rotatable wheel, float loudSpeed)
    {
        RotationControlledAudio turning = Author.Add<RotationControlledAudio>(wheel.SceneObject);
        turning.Rotatable = wheel;
        Follow(turning, name, loudSpeed);
    }

    void Follow(SpeedControlledAudio audio, string name, float loudSpeed)
    {
        audio.Audio = AddSource(name);
        audio.MaxSpeed = loudSpeed;
        audio.VolumeFalloffDistance = 6;
        (audio.MinPitch, audio.MaxPitch) = (0.9f, 1.15f);
    }

    /// <summary>Lets a sound go on without end where the body is; it can be heard as far away as the reach.</summary>
    /// <param name="when">The object that has to be active for it. Without one it always is.</param>
    public MusicOnEnable Loop(string name, Moveable place, float reach, SceneObject? when = null)
    {
        MusicOnEnable music = Author.Add<MusicOnEnable>(when ?? Author.Object($"{name} plays", m_Loops));
        music.Audio = AddSource(name);
        music.Moveable = place;
        music.Volume = 1;
        (music.AudioRolloffDistance, music.RolloffCurve) = (reach, Curve.EaseInOut(0, 1, 1, 0));
        return music;
    }

    SceneObject AddSource(string name)
    {
        SceneObject sound = Author.Object(name, m_Loops);
        SoundSource source = Author.Add<SoundSource>(sound);
        (source.Clip, source.Loops) = (Author.Asset<SoundClip>($"content/sounds/{name}.ogg"), true);
        return sound;
    }
}
