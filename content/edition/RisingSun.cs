using Content.App;
using Content.Intro;
using DezoAudio;
using DezoMesh;
using Packer;
using Standalone.Branding;

namespace Content.Edition;

/// <summary>The sun of the title's ornament: it rises from the sea with a chime, and shines from then on.</summary>
sealed class RisingSun : IContent
{
    const string Part = "ornament-sun", Folder = "content/edition/sun";
    const float RiseSeconds = 1.8f, ShineSeconds = 1.6f, Depth = 36;

    /// <summary>When the sun is up and chimes, in seconds.</summary>
    const float Chimes = 0.7f;

    public void AddTo(Workbench bench)
    {
        bench.Data($"{Folder}/Rise.asset", () => Draw(bench, "rising-sun", RiseSeconds, static (sun, time) =>
        {
            // Small at first, so that the sea hides all of it.
            float up = time.Spring(0.3f, 0.45f, 0.12f);
            return sun.Stretch(0.5f + up / 2).Move(new(0, Depth * (1 - up)));
        }));
        bench.Data($"{Folder}/Shine.asset", () => Draw(bench, "shining-sun", ShineSeconds, static (sun, time) => sun.Stretch(1 + 0.05f * MathF.Sin(MathF.Tau * time / ShineSeconds))));
        for (int take = 1; take <= 3; take++)
        {
            SoundPath sound = new(take);
            bench.Data(sound.Track, () => Score(sound));
        }
    }

    /// <summary>Puts the rising sun in the place of the one that was drawn on the ornament.</summary>
    public static void Place(SceneObject ornament)
    {
        SceneObject sun = ornament.Part(Part);
        foreach (Transform drawn in sun.Transform.Children.ToArray())
            drawn.SceneObject.DestroyNow();
        sun.Find<MeshRenderer>()?.IsEnabled = false;
        Author.Add<MeshAnimatorMultiplexer>(sun);
        TitleAnimationController controller = Author.Add<TitleAnimationController>(sun);
        controller.IntroClip = Play(sun, "Rise", isLoop: false);
        controller.LoopedClip = Play(sun, "Shine", isLoop: true);
        Author.Add<MeshAudioAnimator>(controller.IntroClip.SceneObject).AudioAnimations = [.. Enumerable.Range(1, 3).Select(static take => Author.Asset<AudioAnimation>(new SoundPath(take).Track))];
    }

    static MeshAnimator Play(SceneObject sun, string name, bool isLoop)
    {
        MeshAnimator player = FlipBook.Play(Author.Object(name, sun), Author.Asset<MeshAnimation>($"{Folder}/{name}.asset"), isLoop);
        player.AutoPlay = false;
        return player;
    }

    static MeshAnimation Draw(Workbench bench, string name, float seconds, Func<Sketch, float, Sketch> move)
    {
        Sketch sun = Sketch.Of(bench.DrawingSource("edition-title"), Part);
        return Reel.Of(bench, name, (int)(seconds * Reel.FramesPerSecond), default, [new(name, time => move(sun, time))]);
    }

    static AudioAnimation Score(SoundPath sound)
    {
        AudioAnimation score = Author.Data<AudioAnimation>();
        (score.FrameCount, score.FramesPerSecond) = ((int)(RiseSeconds * Reel.FramesPerSecond), Reel.FramesPerSecond);
        score.Elements = [new(Author.Asset<SoundClip>(sound.Clip), (int)(Chimes * Reel.FramesPerSecond), "", IsLoop: false, Pitch: 1, Volume: 0.5f)];
        return score;
    }

    readonly record struct SoundPath(int Take)
    {
        public string Track => $"{Folder}/Chime-{Take}.asset";
        public string Clip => $"content/sounds/chime-star-{Take}.ogg";
    }
}
