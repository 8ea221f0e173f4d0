using DezoCore.AssetBundles;
using DezoCore.Resources;
using DezoCore.Scenes;
using DezoCore.Submodules;

namespace Tests.Foundation;

/// <summary>What was packed is found by GUID, whatever bundle it lies in.</summary>
public sealed class ContentTests : TestSession, IClassFixture<PackedNursery>
{
    readonly PackedNursery m_Nursery;
    readonly Bundle m_App;

    public ContentTests(PackedNursery nursery) : base(contentFolder: nursery.Folder)
    {
        m_Nursery = nursery;
        m_App = Bundle.Open(nursery.FileOf("app"));
        Assets.Add(m_App);
    }

    public override void Dispose()
    {
        m_App.Dispose();
        base.Dispose();
    }

    static string[] Disposals(params string[] names) => [.. names.Select(name => $"AssetBundleReference.Dispose(): {name}")];

    static ResourceReference Ball => ResourceMap.GetResourceReference("content/nursery/Ball.template");

    [Fact]
    public void A_bundle_that_nobody_keeps_goes_when_it_has_come_but_not_what_was_loaded_from_it()
    {
        AssetBundleReference passing = AssetBundleReference.FindOrCreateReference("nursery");
        Assert.Same(passing, AssetBundleReference.FindOrCreateReference("nursery"));
        Until("the load has ended", () => passing.isDone);
        Assert.Equal(Disposals("nursery"), TakeLog());
        Assert.Equal((null, null, null), (passing.assetBundle, passing.assetBundleName, passing.error));
        Assert.Null(AssetBundleReference.FindReference("nursery"));

        AssetBundleReference kept = AssetBundleReference.FindOrCreateReference("nursery");
        Assert.NotSame(passing, kept);
        kept.Retain();
        Until("the bundle is there", () => kept.isDone);
        Tick(3);
        SceneObject ball = Assets.Load<SceneObject>("content/nursery/Ball.template")!;
        Assert.Equal((1, null), (kept.progress, kept.error));
        kept.Release();
        Assert.Equal(Disposals("nursery"), TakeLog());
        Assert.Null(Assets.Find("content/nursery/Ball.template"));
        Assert.Equal(3, ball.Copy().Find<Toy>()!.Size);
    }

    /// <summary>Whatever is wrong with a source, waiting for it ends, and it is tried again only once everybody has let go.</summary>
    [Theory]
    [InlineData("missing", "Could not load asset bundle from file: ")]
    [InlineData("damaged", "Could not load asset bundle from file: ")]
    [InlineData("unknown", "Could not create adaptor for asset bundle: unknown")]
    [InlineData("throws", "AssetBundleReference ended before it was done.")]
    [InlineData("fails later", "AssetBundleReference ended before it was done.")]
    [InlineData("on demand", "OnDemandResources is not available on the current platform: Android")]
    public void A_bundle_that_fails_ends_with_an_error(string name, string error)
    {
        AssetBundleReference.CreateAdaptor = asked => asked switch
        {
            "missing" or "damaged" => new StreamingAssetsAdaptor(asked, new(m_Nursery.Folder), downloadOnly: false),
            "throws" => throw new IOException("no such disk"),
            "fails later" => new BrokenSource(),
            "on demand" => new OnDemandResourcesAdaptor(asked, false, null),
            _ => null,
        };
        AssetBundleReference reference = AssetBundleReference.FindOrCreateReference(name);
        reference.Retain();
        Until("the load has ended", () => reference.isDone, limit: 1);
        Tick(3);
        Assert.StartsWith(error, reference.error);
        Assert.Equal((-1, null, null), (reference.progress, reference.adaptor, reference.assetBundle));
        Assert.Same(reference, AssetBundleReference.FindOrCreateReference(name));
        Tick(2);
        TakeLog();
        reference.Release();
        Assert.Equal(Disposals(name), TakeLog());
        Assert.Empty(AssetBundleReference.References);
    }

    sealed class BrokenSource : IAssetBundleAdaptor
    {
        int m_Asked;
        public Bundle? assetBundle => null;
        public string? assetBundleName => null;
        public string? error => null;
        public bool isDone => false;
        public float progress => 0.5f;
        public bool canSkipLowDiskSpaceCheck => false;
        public bool KeepWaiting => ++m_Asked < 3 ? true : throw new IOException("the line is dead");
        public void Dispose() => throw new IOException("and stays so");
    }

    [Fact]
    public void An_asset_in_a_bundle_comes_with_its_bundle_or_not_at_all()
    {
        ResourceReferenceLoaderRequest request = ResourceReferenceLoader.Load<Toy>(Ball);
        Assert.Equal((true, null, "Could not load asset from asset bundle: asset bundle not loaded: nursery"), (request.isDone, request.asset, request.error));

        request = ResourceReferenceLoader.LoadAsync<Toy>(Ball);
        Until("the ball is there", () => request.isDone);
        Assert.Equal((3, null), (((Toy)request.asset!).Size, request.error));
        Tick(2);
        Assert.Equal(Disposals("nursery"), TakeLog());

        using AssetBundleLoaderRequest bundle = AssetBundleLoader.LoadAsync("nursery");
        Until("the bundle is there", () => bundle.isDone);
        Assert.Same(request.asset, ResourceReferenceLoader.Load<Toy>(Ball).asset);
        Assert.Same(request.asset, ((SceneObject)ResourceReferenceLoader.Load<SceneObject>(Ball).asset!).Find<Toy>());
        // A template needn't have the component; a mesh it can't be.
        request = ResourceReferenceLoader.Load<Camera>(Ball);
        Assert.Equal((null, null), (request.asset, request.error));
        request = ResourceReferenceLoader.Load<Mesh>(Ball);
        Assert.Equal("Could not load asset from asset bundle: asset bundle name = nursery, asset path = content/nursery/Ball.template, asset type = Mesh", request.error);
        Assert.Equal(request.error, TakeLog().Single());
        Tick(2);
        bundle.Dispose();
        bundle.Dispose();
        Assert.Equal(Disposals("nursery"), TakeLog());
    }

    [Fact]
    public void An_asset_of_the_app_is_always_there()
    {
        ResourceReference lamp = ResourceMap.GetResourceReference("content/app/Lamp.template");
        ResourceReferenceLoaderRequest later = ResourceReferenceLoader.LoadAsync<Toy>(lamp);
        object? now = ResourceReferenceLoader.Load<Toy>(lamp).asset;
        Until("the lamp is there", () => later.isDone);
        Assert.Equal(3, Assert.IsType<Toy>(now).Size);
        Assert.Same(now, later.asset);
        Assert.Equal("Could not load asset from resources: resource path = content/app/Lamp.template, resource type = Camera", ResourceReferenceLoader.Load<Camera>(lamp).error);
        Assert.Equal("Invalid resource reference: ", ResourceReferenceLoader.Load<Toy>(null).error);
        Assert.Equal("Invalid resource reference: guid = ", ResourceReferenceLoader.Load<Toy>(new ResourceReference()).error);
        Assert.Equal("The referenced asset is not in an asset bundle or resources folder.", ResourceReferenceLoader.Load<Toy>(new ResourceReference { Guid = "?" }).error);
        Assets.Remove(m_App);
        Assets.Adopt("none", new ResourceReference());
        Assert.Contains("Could not load resource map.", ResourceReferenceLoader.Load<Toy>(lamp).error);
    }

    [Fact]
    public void A_scene_is_found_by_its_reference_once_its_bundle_is_there()
    {
        SceneReference room = SceneMap.GetSceneReference("content/nursery/Room.scene");
        Assert.Equal(("nursery-scenes", "nursery/Room", "content/nursery/Room.scene"), (room.AssetBundleName, room.ScenePath, room.AssetPath));
        Assert.Equal(("", "app/Title"), (SceneMap.GetSceneReference("content/app/Title.scene").AssetBundleName, SceneMap.GetSceneReference("content/app/Title.scene").ScenePath));
        Assert.Equal(room, new SceneReference(room.Guid));
        Assert.Equal((default, null), (SceneMap.GetSceneReference("content/nowhere.scene"), new SceneReference("?").ScenePath));

        AssetBundleReference bundle = AssetBundleReference.FindOrCreateReference(room.AssetBundleName!);
        bundle.Retain();
        Until("the bundle is there", () => bundle.isDone);
        SceneLoad load = Scene.Load(room.ScenePath!);
        Until("the scene is there", () => load.IsDone);
        Assert.Equal(room, SceneMap.GetSceneReference(load.Scene!.Path));
        bundle.Release();
        Assert.Equal("room", load.Scene.Roots.Single().Name);
        TakeLog();
    }

    [Theory]
    [InlineData(null, null)]
    [InlineData("", null)]
    [InlineData("Intro.scene", "")]
    [InlineData("Top/Scenes/Intro.scene", "Scenes/Intro")]
    [InlineData("Top/Scenes.old/Intro", "Scenes.old/Intro")]
    public void A_scene_path_lacks_the_top_folder_and_the_extension(string? assetPath, string? scenePath) => Assert.Equal(scenePath, SceneMap.AssetPathToScenePath(assetPath));

    [Fact]
    public void A_module_is_known_by_its_class_and_owns_whole_folders()
    {
        Assert.Equal(("nursery", "content/nursery"), (new Nursery().SubmoduleName, new Nursery().SubmodulePath));
        Assert.Equal(("nursery-shop", "content/nursery-shop"), (new Shop().SubmoduleName, new Shop().SubmodulePath));
        Assert.Null(new SubmoduleInfo().SubmodulePath);
        Assert.True(SubmoduleMap.IsInFolder("content/nursery/Room.scene", "content/nursery") && SubmoduleMap.IsInFolder("content/nursery/Room.scene", ""));
        Assert.False(SubmoduleMap.IsInFolder("content/nursery-shop/Shop.asset", "content/nursery"));
    }
}
