using DezoAudio;
using DezoCrew.Creator.Views;
using DezoCrew.Creator.Views.Controls;
using DezoTouch;

namespace Desktop.Scenes;

/// <summary>
/// The wheels, lists and voices with which friends are made, without any friend. The big wheel leads to the voices with its last
/// picture, and with all others to a list and the colours.
/// </summary>
public sealed class DressingScene : Component
{
    const int Hidden = 0, Shown = 1;

    static readonly string[] s_Paints =
        ["#33384A", "#CF9A75", "#F2A6A0", "#D9583B", "#F08A4B", "#F6C445", "#7FB069", "#4F7F52", "#5FB3B3", "#BFE3E6", "#7B5A86", "#C9608F", "#9C6B47", "#FFF6E4", "#8E8B96"];

    /// <summary>Steps in which there is something new.</summary>
    static readonly string[] s_New = ["head", "wheelchair"];

    readonly Dictionary<string, WaypointMover> m_Pages = [];

    public static DressingScene Open()
    {
        DeveloperScenes.OpenScene("workshop", "Dressing");
        return Scene.FindAnywhere<WheelController>()!.Transform.Root.SceneObject.Add<DressingScene>();
    }

    T In<T>(string page) where T : class => m_Pages[page].FindBelow<T>(includeInactive: true)!;

    protected override void Start()
    {
        foreach (WaypointMover page in FindAllBelow<WaypointMover>())
        {
            m_Pages.Add(page.Name, page);
            page.MoveTo(Hidden, animated: false);
        }
        FillHub();
        FillList("options", StockOf("options"));
        FillColours(StockOf("paint")[0]);
        FillVoices();
        SceneObject back = SceneObject.FindChild("upper left corner/way back")!;
        back.Find<TouchAreaObserver>()!.TouchUpDelegate = (_, _) => Show("hub");
        Show("hub");
    }

    SceneObject[] StockOf(string kind) => [.. SceneObject.FindChild($"stock/{kind}")!.Transform.Children.Select(static item => item.SceneObject)];

    void FillHub()
    {
        WheelView wheel = In<WheelView>("hub");
        foreach (SceneObject step in StockOf("steps"))
        {
            string[] pages = step.Name == "voice" ? ["voices", "voice"] : ["options", "colours"];
            HubIconGift gift = step.FindBelow<HubIconGift>()!;
            step.Find<TouchAreaObserver>()!.TouchUpDelegate = (_, touch) =>
            {
                if (touch.IsTap && gift.IsVisible)
                    gift.OnTouchUp(touch);
                else if (touch.IsTap)
                    Show(pages);
            };
            wheel.Add(step, isFillerElement: false);
            if (!s_New.Contains(step.Name))
                continue;
            Find<HubGiftWrapper>()!.WrapGift(gift);
            gift.Show();
        }
    }

    void FillColours(SceneObject paint)
    {
        WheelView wheel = In<WheelView>("colours");
        foreach (string colour in s_Paints)
        {
            SceneObject drop = paint.Copy(SceneObject);
            drop.Find<ColorSample>()!.Color = Color.Parse(colour);
            wheel.Add(drop, isFillerElement: false);
        }
        In<ChosenColor>("colours").Sample!.Color = Color.Parse(s_Paints[0]);
    }

    void FillList(string page, SceneObject[] items)
    {
        ScrollView list = In<ScrollView>(page);
        foreach (SceneObject item in items)
            list.Add(item);
        list.SetSelectedObject(items[1], isAnimated: false);
        list.ScrollTo(items[1], animated: false);
    }

    void FillVoices()
    {
        SceneObject[] icons = StockOf("voices");
        AudioVisualizer bars = In<AudioVisualizer>("voice");
        bars.SetActive(false, 0);
        for (int i = 0; i < icons.Length; i++)
        {
            VoiceIcon icon = icons[i].Find<VoiceIcon>()!;
            icon.ElementIndex = i;
            icon.OnTap = Speak;
        }
        FillList("voices", icons);
        bars.SetColour(icons[1].Find<VoiceIcon>()!.Colour);

        void Speak(VoiceIcon icon)
        {
            bars.SetColour(icon.Colour);
            if (icon.Find<AudioSet>()?.Play("Hello") is { } voice)
                bars.SetActive(true, voice.Source.Clip!.Length);
        }
    }

    void Show(params string[] pages)
    {
        foreach ((string name, WaypointMover page) in m_Pages)
            page.MoveTo(pages.Contains(name) ? Shown : Hidden, animated: true);
        SceneObject.FindChild("upper left corner/way back")!.IsActive = !pages.Contains("hub");
    }
}
