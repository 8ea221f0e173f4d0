using System.Runtime.CompilerServices;
using System.Text;

namespace Tests.House;

public sealed class ParticleCostTests : TestSession
{
    /// <summary>As many as a whole land has. With them, a frame takes a fifth of a millisecond longer.</summary>
    const float MostCorners = 100_000;

    /// <summary>A drawing that is fine enough for a whole screen costs just as much on a flake, and there are hundreds of those.</summary>
    [Fact]
    public void Nothing_in_the_air_is_heavier_than_the_land()
    {
        RuntimeHelpers.RunModuleConstructor(typeof(Quillory.Game).Module.ModuleHandle);
        Bundle[] bundles = [.. Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content")).Where(static file => Path.GetExtension(file) == "").Select(Bundle.Open)];
        Array.ForEach(bundles, Assets.Add);
        int seen = 0;
        foreach (StoredAsset asset in bundles.SelectMany(static bundle => bundle.AssetPaths.Select(path => bundle.Find(path)!)))
        {
            if (asset.Format is not (AssetFormats.Scene or AssetFormats.Template) || !Encoding.UTF8.GetString(asset.Read().Span).Contains(nameof(ParticleSystem)))
                continue;
            IEnumerable<SceneObject> roots = asset.Format == AssetFormats.Scene ? new AssetBuild().LoadScene(asset) : [(SceneObject)new AssetBuild().Load(asset)];
            foreach (ParticleRenderer renderer in roots.SelectMany(static root => root.FindAllBelow<ParticleRenderer>(includeInactive: true)))
            {
                ParticleSystem system = renderer.Find<ParticleSystem>()!;
                float count = system.Bursts.Sum(static burst => burst.Count) + system.Rate * MathF.Min(system.Life.Most, system.Loops ? float.MaxValue : system.Duration);
                double corners = MathF.Min(count, system.MaxCount) * renderer.Shapes.Average(static shape => shape.Vertices.Length);
                Assert.True(corners < MostCorners, $"'{renderer.Name}' in {asset.Path} has {corners:0} corners in the air. Draw its shapes more simply, or state their data-largest-size.");
                seen++;
            }
        }
        Assert.True(seen > 10, "The content has more particles than that.");
        Array.ForEach(bundles, static bundle => bundle.Dispose());
    }
}
