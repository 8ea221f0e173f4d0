using Packer;

namespace Content.App;

/// <summary>The scenes around the contents: start, intro, title, loading and error.</summary>
sealed class Shell : IContent
{
    public void AddTo(Workbench bench)
    {
        bench.Scene("content/app/scenes/Title.scene", () => [new TitleScene(bench).Build()]);
    }
}
