using System.Runtime.CompilerServices;
using DezoCrew.Content;
using DezoCrew.Identifiers;
using DezoCrew.Utils.Coroutines;

namespace Tests.Crew;

/// <summary>What a character's definition names is found, and who asks for it is always answered.</summary>
public sealed class CatalogTests : TestSession
{
    readonly StoredContent m_App;

    public CatalogTests()
    {
        m_App = new([], "red", "blue", "cap", "lost");
        m_App.PutNamed("red", new ColorSwatchInfo { Identifier = "red" });
        m_App.PutNamed("blue", new ColorSwatchInfo { Identifier = "blue" });
        m_App.PutNamed("cap", new PartInfo { PrefabGuid = "red" });
        m_App.PutNamed(CrewAssetCatalog.DefaultResourceCatalogResourcePath, Catalog(("red", "red"), ("skin", "red"), ("skin", "blue"), ("cap", "cap"), ("lost", "lost"), ("", "red")));
    }

    static CrewResourceCatalogInfo Catalog(params (string Identifier, string Guid)[] entries) =>
        new() { m_Entries = Array.ConvertAll(entries, static entry => new CrewResourceCatalogInfo.AssetEntry(entry.Identifier, entry.Guid)) };

    static CrewRemapCatalogInfo Remap(int priority, params (string Identifier, string Guid)[] entries) => new()
    {
        Name = "party",
        SearchPriority = priority,
        m_Entries = Array.ConvertAll(entries, static entry => new CrewRemapCatalogInfo.AssetEntry(new SlotIdentifierInfo { Identifier = entry.Identifier }, entry.Guid)),
    };

    /// <summary>The identifiers of what is found, in the order of the answers.</summary>
    readonly Diary m_Answers = [];

    void Ask<T>(string? id) where T : class, IIdentifiable => CrewAssetCatalog.Load<T>(id, found => m_Answers.Add($"{id}={found?.Identifier}"));

    string Answers(int count)
    {
        Until("everybody is answered", () => m_Answers.Count >= count, 1);
        Tick(3);
        Assert.Equal(count, m_Answers.Count);
        return m_Answers.Take();
    }

    [Fact]
    public void The_apps_own_catalogue_is_always_there_and_others_can_overrule_it()
    {
        Assert.Equal("blue", CrewAssetCatalog.LoadSync<ColorSwatchInfo>("skin")!.Identifier);
        ICrewAssetCatalog own = Assert.Single(CrewAssetCatalog.Catalogs);
        CrewRemapCatalogInfo late = Remap(-1, ("skin", "red"), ("new", "blue")), party = Remap(1, ("skin", "red"), ("skin", "blue"), ("red", ""));
        CrewAssetCatalog.AddCatalog(late);
        CrewAssetCatalog.AddCatalog(party);
        CrewAssetCatalog.AddCatalog(party);
        CrewAssetCatalog.AddCatalog(null);
        Assert.Equal([party, own, late], CrewAssetCatalog.Catalogs);
        Ask<ColorSwatchInfo>("skin");
        Ask<ColorSwatchInfo>("red");
        Ask<ColorSwatchInfo>("new");
        Assert.Equal("new=blue red=red skin=red", string.Join(' ', Answers(3).Split(' ').Order()));
        Assert.Equal(["party already contains identifier skin; skipping."], TakeLog());

        foreach (ICrewAssetCatalog catalog in (ICrewAssetCatalog[])[party, late, own])
            CrewAssetCatalog.RemoveCatalog(catalog);
        Assert.Equal("blue", CrewAssetCatalog.LoadSync<ColorSwatchInfo>("skin")!.Identifier);
    }

    [Fact]
    public void A_part_stands_for_its_template_and_what_does_not_fit_is_no_answer()
    {
        Assert.Equal("red", CrewAssetCatalog.LoadSync<ColorSwatchInfo>("cap")!.Identifier);
        Assert.IsType<PartInfo>(CrewAssetCatalog.LoadSync<PartInfo>("cap"));
        Assert.Null(CrewAssetCatalog.LoadSync<VoiceInfo>("cap"));
        Assert.Null(CrewAssetCatalog.LoadSync<VoiceInfo>("lost"));
        Ask<ColorSwatchInfo>("cap");
        Assert.Equal("cap=red", Answers(1));
        Ask<VoiceInfo>("cap");
        Assert.Equal("cap=", Answers(1));
        Ask<VoiceInfo>("lost");
        Assert.Equal("lost=", Answers(1));
        string[] log = TakeLog();
        Assert.Equal("cap was found, but is not the type requested VoiceInfo, or is not a valid ICrewResourceAlias with a ResourceGuid", log[0]);
        Assert.Equal("Error when loading lost: Could not load asset from resources: resource path = lost, resource type = EngineObject", log[^1]);
        Ask<VoiceInfo>(null);
        Ask<VoiceInfo>("unheard of");
        Assert.Equal("= unheard of=", m_Answers.Take());
    }

    [Fact]
    public void What_a_scene_offers_goes_with_it()
    {
        SceneObject room = new("room");
        room.IsActive = false;
        CrewObjectCatalog catalog = room.Add<CrewObjectCatalog>();
        (catalog.m_RegisterOnEnable, catalog.SearchPriority) = (true, 5);
        SlotIdentifierInfo skin = new() { Identifier = "skin" };
        catalog.m_ObjectRemappings = [new(skin, null), new(null, room), new(skin, new ColorSwatchInfo { Identifier = "gold" }), new(skin, room)];
        room.IsActive = true;
        Ask<ColorSwatchInfo>("skin");
        Assert.Equal("skin=gold", m_Answers.Take());
        Assert.Equal(["Duplicated Part remapping skin; skipping"], TakeLog());
        Assert.True(catalog.TryGetAsset("skin", out VoiceInfo? voice) && voice is null);
        Assert.False(catalog.TryGetAsset("red", out VoiceInfo? _));
        room.Destroy();
        Tick();
        Ask<ColorSwatchInfo>("skin");
        Assert.Equal("skin=blue", Answers(1));
    }

    /// <summary>A child who is quick leaves while the party is still being laid out.</summary>
    [Fact]
    public void A_content_that_leaves_while_it_loads_is_not_remembered()
    {
        CrewAssetCatalog.IsResourceCacheEnabled = true;
        CrewRemapCatalogInfo party = Remap(1, ("skin", "red")), hidden = Remap(0, ("skin", "cap"));
        CrewAssetCatalog.AddCatalog(party);
        Ask<ColorSwatchInfo>("skin");
        Ask<ColorSwatchInfo>("skin");
        Assert.Empty(m_Answers);
        CrewAssetCatalog.RemoveCatalog(party);
        CrewAssetCatalog.AddCatalog(hidden);
        CrewAssetCatalog.RemoveCatalog(hidden);
        Assert.Equal("skin=red skin=red", Answers(2));
        Ask<ColorSwatchInfo>("skin");
        Assert.Equal("skin=blue", Answers(1));
        // Now it is known, and comes at once.
        Ask<ColorSwatchInfo>("skin");
        Assert.Equal("skin=blue", m_Answers.Take());
    }

    [Fact]
    public void What_only_the_cache_remembers_goes_with_its_content()
    {
        CrewAssetCatalog.IsResourceCacheEnabled = true;
        LoadAndForget();
        m_App.Remove("named/blue");
        IWaitable release = Assets.ReleaseUnused();
        Until("the unused are released", () => !release.KeepWaiting, 1);
        Ask<ColorSwatchInfo>("skin");
        Assert.Equal("skin=", Answers(1));
        Assert.StartsWith("Error when loading skin: ", TakeLog()[^1]);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    void LoadAndForget()
    {
        Ask<ColorSwatchInfo>("skin");
        Assert.Equal("skin=blue", Answers(1));
    }

    sealed class Broken : ICrewResourceCatalog
    {
        public int SearchPriority => 9;
        public bool TryGetAssetGuid(string assetId, out string? assetGuid) => throw new InvalidOperationException("torn pages");
    }

    sealed class Strange : ICrewAssetCatalog
    {
        public int SearchPriority => 9;
    }

    [Fact]
    public void However_a_search_ends_it_is_answered()
    {
        foreach (ICrewAssetCatalog catalog in (ICrewAssetCatalog[])[new Broken(), new Strange()])
        {
            CrewAssetCatalog.AddCatalog(catalog);
            Ask<ColorSwatchInfo>("skin");
            Assert.Equal("skin=", m_Answers.Take());
            CrewAssetCatalog.RemoveCatalog(catalog);
        }
        string[] log = TakeLog();
        Assert.Contains("torn pages", log[0]);
        Assert.StartsWith("NotSupportedException: Strange has neither", log[1]);

        Ask<ColorSwatchInfo>("skin");
        CoroutineRunner.Instance!.SceneObject.Destroy();
        Assert.Equal("skin=", Answers(1));
        Ask<ColorSwatchInfo>("skin");
        Assert.Equal("skin=blue", Answers(1));
    }

    [Fact]
    public void Without_the_apps_own_catalogue_nothing_is_found()
    {
        m_App.Remove($"named/{CrewAssetCatalog.DefaultResourceCatalogResourcePath}");
        Assert.Equal("Failed to load default crew asset catalog", Assert.Throws<InvalidOperationException>(() => CrewAssetCatalog.LoadSync<ColorSwatchInfo>("skin")).Message);
        Ask<ColorSwatchInfo>("skin");
        Assert.Equal("skin=", m_Answers.Take());
        Assert.Contains("Failed to load default crew asset catalog", Assert.Single(TakeLog()));
    }
}
