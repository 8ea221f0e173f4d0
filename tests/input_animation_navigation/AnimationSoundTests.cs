/*
 * Plays mesh animations and a screen wipe in a test session and compares what a SoundRecording has
 * heard. Each test builds its objects, lets time pass with Tick, sixty to the second, and reads
 * Heard, which gives clip, time and pitch of each sound as one string.
 */
using DezoMesh;
using DezoMesh.Audio;
using DezoNavigation;

namespace Tests.Navigation;

public sealed class AnimationSoundTests : TestSession
{
    readonly SoundRecording m_Sound;

    public AnimationSoundTests() => m_Sound = new(Session);

    /// <summary>
    /// All samples are zero, at 44100 to the second; tests that look at the pitch give a length of
    /// their own.
    /// </summary>
    static SoundClip Clip(string name, float seconds = 0.01f) => SoundClip.FromSamples(name, new float[(int)(44100 * seconds)]);

    string[] Heard => [.. m_Sound.Heard.Select(static sound => FormattableString.Invariant($"{sound.Clip} {sound.At:0.0} x{sound.Pitch}"))];

    [Fact]
    public void Frames_are_heard_when_play_comes_to_them()
    {
        MeshAnimation animation = new() { FramesPerSecond = 10 };
        animation.Frames = [.. ((string?[])["chime", null, "clap", null]).Select(static name => new MeshAnimationFrame { AudioClips = name is null ? [] : [null, Clip(name)] })];
        SceneObject home = new("toy");
        home.Add<MeshAnimationSource>().Animation = animation;
        home.Add<MeshAnimatorAudioObserver>();
        MeshAnimator animator = home.Add<MeshAnimator>();
        // Jumps at rest are silent: Heard has no entry for either of these.
        animator.Jump(2);
        animator.Jump(0);
        Tick(6);
        animator.IsLoop = true;
        // Play begins at 0.1, after six ticks. With a tenth for each frame, frame 2 comes at 0.3
        // and frame 0 again at 0.5; the thirty ticks end before the next clap at 0.7.
        animator.Play();
        Tick(30);
        Assert.Equal(["chime 0.1 x1", "clap 0.3 x1", "chime 0.5 x1"], Heard);
    }

    [Fact]
    public void Pages_are_heard_when_they_turn()
    {
        DezoEngine.MeshAudioAsset sounds = new();
        sounds.AddAudioClip(0, Clip("chime"));
        sounds.AddAudioClip(2, Clip("clap"));
        SceneObject home = SceneObject.OffStage("toy");
        home.Add<DezoEngine.MeshAnimatorDelegate>();
        DezoEngine.MeshAnimator animator = home.Add<DezoEngine.MeshAnimator>();
        // Four pages share 0.4 seconds, so page 2 turns at 0.2.
        animator.Animation = new() { Meshes = new DezoEngine.MeshAsset[4], Duration = 0.4f, Audio = sounds };
        Scene.Active.Add(home);
        Tick();
        animator.Play();
        Tick(20);
        Assert.Equal(["chime 0.0 x1", "clap 0.2 x1"], Heard);
    }

    [Theory]
    [InlineData(SceneTransition.Directions.Out, "closes 0.2 x2")]
    [InlineData(SceneTransition.Directions.In, "opens 0.2 x4")]
    public void A_wipe_is_heard_as_long_as_it_moves(SceneTransition.Directions direction, string expected)
    {
        CircleWipeTransition wipe = new SceneObject("wipe").Add<CircleWipeTransition>();
        wipe.Direction = direction;
        wipe.Delay = 0.2f;
        wipe.Duration = 0.5f;
        // The pitch is the clip's length divided by the wipe's: 1 / 0.5 gives x2 and 2 / 0.5 gives
        // x4. Going out plays AudioClipIn, coming in plays AudioClipOut, both after the delay.
        wipe.ScalePitchWithDuration = true;
        (wipe.AudioClipIn, wipe.AudioClipOut) = (Clip("closes", 1), Clip("opens", 2));
        wipe.StartRoutine(wipe.Run());
        Tick(60);
        Assert.Equal([expected], Heard);
    }

    public override void Dispose()
    {
        m_Sound.Dispose();
        base.Dispose();
    }
}
