using System.Collections;
using DezoAudio;
using DezoCore.EventSystems;
using DezoLocalization;
using DezoTouch;
using DezoUtils;
using Stagehand.UI;

namespace Desktop.Scenes;

/// <summary>
/// A morning and a night that greet in every language of the game, whichever is chosen below. The sun and the moon are
/// buttons: each touch bounces, rings, gives a star and leads to the other scene, and the music goes along.
/// </summary>
public sealed class GreetingsScene : Component
{
    const string Music = "Music";
    const float FadeOut = 1.2f, FadeIn = 0.4f;

    Label m_Greeting = null!, m_Stars = null!;
    AudioSet m_Sounds = null!;
    Scene? m_Place;
    bool m_IsLeaving;

    /// <summary>The greeting that is read at the moment.</summary>
    public string Greeting => m_Greeting.Text;
    public string Stars => m_Stars.Text;

    public int StarCount { get; private set; }
    public bool IsNight { get; private set; }
    public Transform Light { get; private set; } = null!;

    /// <summary>What plays the music: that of the scene which is left until it is silent, then that of the next one.</summary>
    public AudioPlayer? Melody { get; private set; }

    public static GreetingsScene Open()
    {
        DeveloperScenes.OpenContent();
        LocaleProvider.Init();
        EventSystemProvider.InitializeOnLoad();
        LocalizationUtil.AddLocalizedStringReference(NamedResources.Load<LocalizedStringReference>("Workshop/Greetings"));
        SceneObject page = new("Greetings");
        page.KeepAcrossLoads();
        page.Add<Canvas>();
        page.Add<CanvasScaler>();
        return page.Add<GreetingsScene>();
    }

    /// <summary>Changes the language as a parent would: the choice is stored, and everything that shows a text hears of it.</summary>
    public static void Speak(Language language)
    {
        LocaleProvider.WriteToPreferences(LocaleProvider.ReadFromPreferences().localeIdentifier, [language.Identifier]);
        Locale.Current = LocaleProvider.GetLocale();
    }

    protected override void Wake()
    {
        m_Greeting = AddText("Greeting", 76, FontStyle.Bold, 0.5f, 0.62f);
        m_Stars = AddText("Stars", 34, FontStyle.Normal, 0.42f, 0.5f);
        AddLanguages();
        Locale.OnLocaleDidChange += Read;
        Enter(isNight: false);
    }

    protected override void Destroyed() => Locale.OnLocaleDidChange -= Read;

    void Read(Locale previous, Locale current) => Read();

    void Read()
    {
        m_Greeting.Text = LocalizationUtil.GetString(IsNight ? "Night" : "Morning", "");
        m_Stars.Text = LocalizationUtil.GetPluralStringFormat("Stars", "", StarCount, [StarCount]);
        m_Greeting.Color = m_Stars.Color = Color.Parse(IsNight ? "#FFF6E4" : "#33384A");
    }

    void Enter(bool isNight)
    {
        Scene? left = m_Place;
        Scene.Active = m_Place = Scene.Create(isNight ? "night" : "morning");
        IsNight = isNight;
        Build();
        left?.Unload();
        Melody = m_Sounds.FadeIn(Music, FadeIn);
        Melody?.Source.Pitch = isNight ? 0.75f : 1;
        Read();
    }

    IEnumerator Leave()
    {
        m_IsLeaving = true;
        m_Sounds.FadeOut(Music, FadeOut);
        yield return Wait.Seconds(FadeOut);
        Enter(!IsNight);
        m_IsLeaving = false;
    }

    void Build()
    {
        // Every screen shows the same height: the sun has its place above the words.
        Camera camera = DeveloperScenes.AddCamera(IsNight ? "#4A4468" : "#BFE3E6", width: 4);
        new PaperCutter().Hill(-1.4f, 0.6f, IsNight ? 4 : 1, Color.Parse(IsNight ? "#3D4F5C" : "#A9CBA4")).PutOnStage("Far hill", new(0, 0, 4));
        new PaperCutter().Hill(-2.2f, 0.3f, IsNight ? 6 : 3, Color.Parse(IsNight ? "#2F4348" : "#7FB069")).PutOnStage("Meadow", new(0, 0, 2));

        PaperCutter light = new PaperCutter().Piece(default, new(1.1f, 1.1f), Color.Parse(IsNight ? "#FFF6E4" : "#F6C445"), 0.015f);
        Light = light.PutOnStage(IsNight ? "Moon" : "Sun", new(0, 2.3f, 6)).Transform;
        BounceScaleBehaviour bounce = Light.SceneObject.Add<BounceScaleBehaviour>();
        (bounce.IsEnabled, bounce.AmplitudeInPercent) = (false, 12);
        TouchArea area = Light.SceneObject.Add<TouchArea>();
        (area.Camera, area.UseRendererBounds) = (camera, true);
        Light.SceneObject.Add<TouchAreaObserver>().TouchDownDelegate = (_, _) =>
        {
            bounce.Trigger();
            m_Sounds.Play("Chime");
            StarCount++;
            Read();
            if (!m_IsLeaving)
                StartRoutine(Leave());
        };

        SceneObject sounds = new("Sounds");
        AddSound(sounds, Music, "title").Loop = true;
        for (int take = 1; take <= 3; take++)
            AddSound(sounds, "Chime", $"chime-star-{take}").MaxChannels = 8;
        m_Sounds = sounds.Add<AudioSet>();
    }

    /// <summary>Adds a sound to a set. Several under one name take turns.</summary>
    static AudioSetElement AddSound(SceneObject set, string name, string clip)
    {
        SceneObject holder = set.Transform.Children.Select(static child => child.SceneObject).FirstOrDefault(child => child.Name == name) ?? new(name, set);
        AudioSetElement element = holder.Add<AudioSetElement>();
        (element.AudioClip, element.Volume) = (Assets.Load<SoundClip>($"content/sounds/{clip}.ogg"), 1);
        return element;
    }

    Label AddText(string name, float size, FontStyle style, float bottom, float top)
    {
        Label label = new SceneObject(name, SceneObject).Add<Label>();
        label.Settings = new() { Size = size, Style = style, Alignment = TextAlignment.MiddleCenter };
        (label.Transform.AnchorMin, label.Transform.AnchorMax) = (new(0, bottom), new(1, top));
        (label.Transform.OffsetMin, label.Transform.OffsetMax) = (default, default);
        return label;
    }

    void AddLanguages()
    {
        SceneObject row = new("Languages", SceneObject);
        HorizontalGroup group = row.Add<HorizontalGroup>();
        group.Spacing = 10;
        group.FillsWidth = true;
        group.FillsHeight = true;
        (row.Transform.AnchorMin, row.Transform.AnchorMax) = (default, new(1, 0));
        (row.Transform.OffsetMin, row.Transform.OffsetMax) = (new(24, 24), new(-24, 76));
        string[] names = ["Deutsch", "English", "Français", "日本語", "Русский", "简体中文", "繁體中文", "Español", "Português"];
        foreach ((string name, Language language) in names.Zip(Language.DefaultLanguages))
        {
            SceneObject box = new(name, row);
            (PaperBox paper, box.Transform.Pivot) = (box.Add<PaperBox>(), new(0.5f, 0.5f));
            paper.Color = Color.Parse("#FFF6E4");
            Label label = new SceneObject("Name", box).Add<Label>();
            label.Settings = new() { Size = 22, HasBestFit = true, MinSize = 10, MaxSize = 22, Wraps = false, Alignment = TextAlignment.MiddleCenter };
            label.Color = Color.Parse("#33384A");
            label.Transform.Stretch(8);
            BounceScaleBehaviour bounce = box.Add<BounceScaleBehaviour>();
            (bounce.IsEnabled, bounce.AmplitudeInPercent) = (false, 12);
            label.Text = name;
            box.Add<Button>().Clicked = () =>
            {
                bounce.Trigger();
                Speak(language);
            };
        }
    }
}
