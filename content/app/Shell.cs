using Content.App.Intro;
using Packer;

namespace Content.App;

/// <summary>The scenes around the contents: start, intro, title, loading and error.</summary>
sealed class Shell : IContent
{
    public void AddTo(Workbench bench)
    {
        bench.Data(IntroScene.Film, () => new IntroFilm(bench).Build(bench));
        bench.Scene("content/app/scenes/Intro.scene", () => [IntroScene.Build()]);
        bench.Scene("content/app/scenes/Title.scene", () => [new TitleScene(bench).Build()]);
    }
}
