using DezoCrew.Creator;
using DezoCrew.Creator.Moments;
using DezoCrew.Creator.Outfits;
using DezoCrew.Storage;
using DezoDebug;
using DezoUtils;

namespace DezoCrew.Utils;

/// <summary>Changes what the character creator believes about today and about the past.</summary>
public sealed class CrewCharacterManagerDevUI : Component
{
    const int CharactersKept = 5;

    readonly GuiStyle m_ButtonStyle = new() { IsCentered = true, FixedHeight = 50, FixedWidth = 300 };
    readonly GuiStyle m_LabelStyle = new() { Padding = 1, FixedWidth = 150 };
    readonly GuiStyle m_InfoStyle = new() { Padding = 1, FontSize = 11, WordWrap = true };
    readonly GuiStyle m_SubtitleStyle = new() { Padding = 1, FontSize = 14, TextColor = new(0.8f, 0.5f, 0.75f) };
    readonly Section m_Dates = new("Dates"), m_SaveFiles = new("Save Files"), m_Moments = new("Moments");
    readonly CarefulButton m_Erase = new("All friends that were made here will be gone for good. Really?");

    /// <summary>The date that the creator is to believe in, as it was typed. Empty is today.</summary>
    public string DateEntryText { get; set; } = "";

    public void OnDrawDevUIPage(DevUI.DevUIPage page)
    {
        m_Dates.Draw(m_ButtonStyle, DrawDates);
        m_SaveFiles.Draw(m_ButtonStyle, DrawSaveFiles);
        m_Moments.Draw(m_ButtonStyle, DrawMoments);
    }

    protected override void Start() => DevUI.AddPage("Character Creator", this, OnDrawDevUIPage);

    void DrawDates()
    {
        Gui.Label("Release Date", style: m_SubtitleStyle);
        bool isDate = DateTimeUtil.TryParse(DateEntryText, out DateTime date);
        if (ReleaseAfterOutfitFilter.TestingCurrentDateTime != date)
            ReleaseAfterOutfitFilter.TestingCurrentDateTime = date;
        using (Gui.Row())
        {
            Gui.Label("Creator Will Use", style: m_LabelStyle);
            Gui.Label(date == default ? "Current date/time" : DateTimeUtil.ToString(date));
        }
        using (Gui.Row())
        {
            Gui.Label("Override Date", style: m_LabelStyle);
            using (Gui.Tint(DateEntryText.Length == 0 ? Color.White : isDate ? new(1, 0.92f, 0.016f) : new(1, 0, 0)))
                DateEntryText = Gui.Field(DateEntryText, 250);
            if (Gui.Button("X", 25))
                DateEntryText = "";
        }
        Gui.Label("Last Opened Creator", style: m_SubtitleStyle);
        using (Gui.Row())
        {
            DateTime last = CharacterCreatorUtil.GetLastSessionDateTime();
            Gui.Label("Saved value", style: m_LabelStyle);
            Gui.Label(last == default ? "n/a" : DateTimeUtil.ToString(last));
            if (Gui.Button("Clear", 60))
                CharacterCreatorUtil.ClearLastSessionDateTime();
        }
    }

    void DrawSaveFiles()
    {
        Gui.Label("Erase the saved character definitions.  You will need to exit the character manager to see the effect.", style: m_InfoStyle);
        if (!m_Erase.Draw("Erase Character Save Files", style: m_ButtonStyle))
            return;
        for (int index = 0; index < CharactersKept; index++)
            CrewCharacterStorage.Delete(index, null);
    }

    void DrawMoments()
    {
        Gui.Label("The Character Creator keeps copies of the characters and when they were saved to determine when to send (and not send) new Moments.", style: m_InfoStyle);
        Gui.Label("Clearing this history will ensure a Moment is created the next time each character leaves the Creator.", style: m_InfoStyle);
        if (Gui.Button("Clear Creator Moment History", style: m_ButtonStyle))
            CreatorMomentsController.ClearHistory();
    }
}
