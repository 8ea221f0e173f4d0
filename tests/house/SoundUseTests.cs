namespace Tests.House;

public sealed class SoundUseTests
{
    /// <summary>What is only packed for developers doesn't count.</summary>
    [Fact]
    public void Every_sound_of_the_game_belongs_to_something_that_plays_it()
    {
        const string Sounds = "content/sounds";
        HashSet<string> used = [];
        foreach (string file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content"))
            .Where(static file => Path.GetExtension(file) == "" && !Path.GetFileName(file).StartsWith("workshop", StringComparison.Ordinal)))
        {
            using Bundle bundle = Bundle.Open(file);
            used.UnionWith(bundle.AssetPaths);
        }
        string[] all = [.. Directory.GetFiles(Path.Combine(AreaTests.FindRoot(), Sounds), "*.ogg").Select(static file => $"{Sounds}/{Path.GetFileName(file)}")];
        Assert.NotEmpty(all);
        Assert.Empty(all.Except(used));
    }
}
