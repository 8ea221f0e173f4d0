/*
 * Drives scene music and landing sounds through simulated frames and compares the Volume numbers
 * of the players that come of it. AddLoop builds a looping sound with a place of its own, and
 * MusicManager fades on top of that, so a loop's volume is its own 0.5, times its nearness, times
 * the master volume. The landing test goes without both: there PieceAudio picks the volume for an
 * AudioSetElement by the speed of the impact. Changes are followed by some frames of Tick before
 * their effect is checked.
 */
using DezoAudio;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Scene;

namespace Tests.Playset;

public sealed class MusicTests : Playground
{
    /// <summary>
    /// All samples are zero and thus silent, which is enough, since the tests compare volumes and
    /// counts of players.
    /// </summary>
    static readonly SoundClip s_Tone = SoundClip.FromSamples("tone", new float[44100]);

    (MusicOnEnable, Moveable) AddLoop(string name, float x, bool mutes = false)
    {
        SceneObject place = Add(Root, name, new(x, 0, 0)), audio = Add(Root, $"{name} sound");
        SoundSource source = audio.Add<SoundSource>();
        (source.Clip, source.Loops) = (s_Tone, true);
        // Filled in off stage and put under Root last, so that the component has its sound, place
        // and rolloff when it comes into the scene.
        SceneObject player = SceneObject.OffStage($"{name} plays");
        MusicOnEnable music = player.Add<MusicOnEnable>();
        music.Audio = audio;
        music.Moveable = place.Add<Moveable>();
        music.Volume = 0.5f;
        music.MuteOnDisable = mutes;
        (music.AudioRolloffDistance, music.RolloffCurve) = (10, Curve.Linear(0, 1, 1, 0));
        player.Transform.SetParent(Root.Transform);
        return (music, music.Moveable);
    }

    [Fact]
    public void Music_is_as_loud_as_its_place_is_near()
    {
        MusicManager manager = Root.Add<MusicManager>();
        manager.StartFadeDuration = 0.5f;
        (MusicOnEnable brook, Moveable place) = AddLoop("brook", 5);
        Tick(3);
        Assert.True(brook.AudioPlayer!.IsPlaying);
        // Nothing is heard before the scene is shown, and then no more than the whole.
        Assert.Equal(0, brook.AudioPlayer.Volume);
        manager.FadeIn();
        Tick(6);
        // Five units away with a rolloff of 10 leaves half, so 0.5 * 0.5 = 0.25 is the whole. The
        // upper bound lies below that, so that a start without a fade fails here.
        Assert.InRange(brook.AudioPlayer.Volume, 0.05f, 0.21f);
        Tick(60);
        Assert.Equal(0.25f, brook.AudioPlayer.Volume, 0.001f);
        place.Position = new(-20, 0);
        Tick(30);
        Assert.Equal(0, brook.AudioPlayer.Volume, 0.001f);

        // While the scene rests, nothing new begins.
        Root.Find<PlaysetSceneController>()!.IsPaused = true;
        Tick();
        (MusicOnEnable bees, _) = AddLoop("bees", 0);
        Tick(5);
        Assert.Null(bees.AudioPlayer);
        Root.Find<PlaysetSceneController>()!.IsPaused = false;
        Tick(3);
        Assert.NotNull(bees.AudioPlayer);

        // Nobody can leave now: it plays on.
        Root.Find<PlaysetSceneController>()!.OnHomeButtonClick();
        Tick(40);
        Assert.Equal(1, manager.MasterVolume);

        manager.FadeOut();
        Tick(40);
        // The brook is silent by its distance already. The bees are at 0, so only the fade can
        // have silenced them.
        Assert.Equal(0, bees.AudioPlayer.Volume);
    }

    [Fact]
    public void Switched_off_it_ends_or_waits_and_nothing_of_it_outlives_the_scene()
    {
        MusicManager manager = Root.Add<MusicManager>();
        manager.MasterVolume = 1;
        (MusicOnEnable ends, _) = AddLoop("ends", 0);
        (MusicOnEnable waits, _) = AddLoop("waits", 0, mutes: true);
        Tick(30);
        // Kept here so that the same two players are looked at after the switch, whatever the
        // properties hold by then.
        AudioPlayer ended = ends.AudioPlayer!, waiting = waits.AudioPlayer!;
        ends.SceneObject.IsActive = waits.SceneObject.IsActive = false;
        Tick(2);
        // Without MuteOnDisable the player stops. With it the player runs on at volume 0, and of
        // the two proximity points one is left.
        Assert.Equal((false, true, 0, 1), (ended.IsPlaying, waiting.IsPlaying, waiting.Volume, manager.AudioProximityPoints.Count));
        waits.SceneObject.IsActive = true;
        Tick(30);
        Assert.Equal(0.5f, waiting.Volume, 0.001f);

        Root.Destroy();
        Tick(2);
        Assert.Null(AudioManager.Instance!.FindBelow<SoundSource>());
    }

    [Fact]
    public void A_piece_is_heard_the_louder_the_harder_it_lands()
    {
        SceneObject sounds = Add(Root, "sounds"), thud = Add(sounds, "thud");
        AudioSetElement element = thud.Add<AudioSetElement>();
        element.AudioClip = s_Tone;
        element.Volume = 1;
        element.MaxChannels = 4;
        sounds.Add<AudioSet>();
        Piece toy = AddToy("toy", new(0, Ground + 0.5f));
        PieceAudio audio = toy.SceneObject.Add<PieceAudio>();
        audio.LandAudio = thud;
        audio.SilentSpeed = 0.03f;
        audio.LoudSpeed = 0.3f;
        Until("it lies on the ground", () => Floor.Contains(toy));
        // Read before the second toy lands, because the last player in the list is another one
        // then.
        float soft = element.AudioPlayers[^1].Volume;
        Piece other = AddToy("other", new(3, Ground + 4));
        audio = other.SceneObject.Add<PieceAudio>();
        audio.LandAudio = thud;
        audio.SilentSpeed = 0.03f;
        audio.LoudSpeed = 0.3f;
        Until("it lies on the ground", () => Floor.Contains(other));
        Assert.InRange(soft, 0.2f, 0.6f);
        Assert.Equal(1, element.AudioPlayers[^1].Volume);
        Assert.Equal(2, element.AudioPlayers.Count);

        // Dragged over the ground, it is pressed down again and again, and has landed long since.
        Tick(20);
        for (int i = 0; i < 5; i++)
        {
            // Downward speed 1 is far above LoudSpeed, so if this counted as a landing, another
            // player would be added.
            other.Moveable!.Velocity = new(0, -1);
            other.Floorable!.SnapToFloor(other.Floorable.CurrentFloor);
            Tick(2);
        }
        Assert.Equal(2, element.AudioPlayers.Count);
    }
}
