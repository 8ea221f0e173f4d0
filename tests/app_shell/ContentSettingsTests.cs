using DezoApp.Content;
using DezoApp.ContentSettings;
using DezoApp.Project;

namespace Tests.AppShell;

public sealed class ContentSettingsTests : TestSession
{
    [Fact]
    public void Leaving_a_content_brings_back_the_settings_of_the_beginning()
    {
        ProjectNavigator.CreateDefaultSettings();
        Assert.False(DynamicsManager.DefaultDynamicsManager!.GetIgnoreLayerCollision(3, 5));
        DynamicsManager dynamics = Author.Data<DynamicsManager>();
        Physics2DSettings flat = Author.Data<Physics2DSettings>();
        TimeManager time = Author.Data<TimeManager>();
        Assert.True(dynamics.GetIgnoreLayerCollision(3, 5));
        dynamics.IgnoreLayerCollision(5, 3, false);
        Assert.Equal((false, 1 << 5), (dynamics.GetIgnoreLayerCollision(3, 5), dynamics.m_LayerCollisionMatrix[3]));
        dynamics.m_Gravity = Vector3.UnitX;
        flat.m_Gravity = Vector2.UnitX;
        time.m_FixedTimestep = 0.01f;
        time.m_TimeScale = 0.5f;

        ProjectNavigator.ApplyContentSettings(new ContentInfo { DynamicsManager = dynamics, Physics2DSettings = flat, TimeManager = time });
        // What begins late must not take the settings of a content for the game's own.
        ProjectNavigator.CreateDefaultSettings();
        Assert.Equal((Vector3.UnitX, Vector2.UnitX, 0.01f, 0.5f), InForce());
        Assert.Equal((false, true), (Triggers.Current.IgnoredLayers[3, 5], Triggers.Current.IgnoredLayers[3, 4]));
        ProjectNavigator.ApplyDefaultSettings();
        Assert.Equal((new(0, -9.81f, 0), new(0, -9.81f), 0.02f, 1), InForce());
        Assert.False(Triggers.Current.IgnoredLayers[3, 4]);
    }

    static (Vector3, Vector2, float, float) InForce()
    {
        DynamicsManager dynamics = new();
        Physics2DSettings flat = new();
        dynamics.Pull();
        flat.Pull();
        return (dynamics.m_Gravity, flat.m_Gravity, Clock.FixedDelta, Clock.Scale);
    }

    [Fact]
    public void Layers_have_the_names_of_the_content()
    {
        string?[] map = Author.Data<TagManager>().Layers;
        (map[7], map[9]) = ("Sky", "Sky");
        Assert.Equal((7, -1, "Water"), (LayerMask.NameToLayer(map, "Sky"), LayerMask.NameToLayer(map, "Sea"), LayerMask.LayerToName(map, 4)));
        Assert.Equal(1 << 7 | 1, LayerMask.GetMask(map, "Sky", "Sea", "", "Default"));
        Assert.Equal(("", ""), (LayerMask.LayerToName(map, 32), LayerMask.LayerToName(map, -1)));
        // Numbers as people write them here: a minus isn't the same everywhere.
        Assert.Equal(["Layer index is out of bounds: 32", $"Layer index is out of bounds: {-1}"], TakeLog());
    }

    [Fact]
    public void A_title_knows_its_layers_wherever_it_is_described()
    {
        TagManager tags = Author.Data<TagManager>();
        tags.Layers[7] = "Sky";
        Assets.Adopt("tags", tags);
        Hobbin.ContentInfo title = new() { DynamicsManager = new(), Physics2DSettings = new(), TimeManager = new(), TagManager = tags };
        Assets.Adopt("title", title);
        new StoredContent([]).PutNamed(nameof(ProjectInfo), new ProjectInfo { ContentInfo = [title] });
        Assert.Equal(7, Hobbin.LayerMask.NameToLayer("Sky"));
    }

    [Fact]
    public void A_content_asks_for_what_its_title_has_set()
    {
        Assert.Null(ContentSettingsUtil.GetContentSettings<ThemeContentSettings>());
        Assert.StartsWith("[Content Settings Util] Content settings was never set", TakeLog().Single());
        ThemeContentSettings theme = new() { Theme = 4 };
        ContentSettingsUtil.SetContentSettings([theme, new ThemeContentSettings { Theme = 5 }]);
        Assert.Contains("(DezoApp.ContentSettings.ThemeContentSettings) already exists", TakeLog().Single());
        Assert.Same(theme, ContentSettingsUtil.GetContentSettings<ThemeContentSettings>());
        ContentSettingsUtil.SetContentSettings([]);
        Assert.Null(ContentSettingsUtil.GetContentSettings<ThemeContentSettings>());
        Assert.StartsWith("[Content Settings Util] Could not find type (DezoApp.ContentSettings.ThemeContentSettings)", TakeLog().Single());
    }
}
