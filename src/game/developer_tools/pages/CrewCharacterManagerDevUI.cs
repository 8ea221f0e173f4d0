/*
 * Registers a page with DevUI in Start, and is drawn again in each frame in which the panel shows
 * it. The three sections hand their drawing to DrawDates, DrawSaveFiles and DrawMoments, and a
 * button acts within the same draw that reports its press. Of the dates, the page keeps only the
 * typed text: the override in force lives in ReleaseAfterOutfitFilter and the last session in
 * CharacterCreatorUtil.
 */
using DezoCrew.Creator;
using DezoCrew.Creator.Moments;
using DezoCrew.Creator.Outfits;
using DezoCrew.Storage;
using DezoDebug;
using DezoUtils;

namespace DezoCrew.Utils;

/// <summary>A page about the character creator: which day it believes today to be, and what it remembers of the past.</summary>
public sealed class CrewCharacterManagerDevUI : Component
{
    /// <summary>
    /// Erasing covers indexes 0 to 4. This has to grow with the number of characters that are
    /// stored, or files from index 5 on stay behind.
    /// </summary>
    const int CharactersKept = 5;

    readonly Section m_Dates = new("Dates"), m_SaveFiles = new("Save Files"), m_Moments = new("Moments");
    readonly CarefulButton m_Erase = new("All friends that were made here will be gone for good. Really?");

    static GuiStyle Label => Gui.Skin.Label;
    GuiStyle ButtonStyle => field ??= new(Gui.Skin.Button) { FixedHeight = 50, FixedWidth = 300 };
    GuiStyle InfoStyle => field ??= new(Label) { FontSize = Label.FontSize - 4 };
    GuiStyle LabelStyle => field ??= new(Label) { FixedWidth = 150 };
    GuiStyle SubtitleStyle => field ??= new(Label) { FontSize = 14, TextColor = new(0.8f, 0.5f, 0.75f) };

    /// <summary>The date that the creator is to believe in, as it was typed. Empty is today.</summary>
    public string DateEntryText { get; set; } = "";

    public void OnDrawDevUIPage(DevUI.DevUIPage page)
    {
        m_Dates.Draw(ButtonStyle, DrawDates);
        m_SaveFiles.Draw(ButtonStyle, DrawSaveFiles);
        m_Moments.Draw(ButtonStyle, DrawMoments);
    }

    protected override void Start() => DevUI.AddPage("Character Creator", this, OnDrawDevUIPage);

    void DrawDates()
    {
        Gui.Label("Release Date", style: SubtitleStyle);
        // The text is parsed in each draw, before the field below is drawn, so an edit takes
        // effect one draw later. A date of default means no override, and the filter is written
        // only when its value differs.
        bool isDate = DateTimeUtil.TryParse(DateEntryText, out DateTime date);
        if (ReleaseAfterOutfitFilter.TestingCurrentDateTime != date)
            ReleaseAfterOutfitFilter.TestingCurrentDateTime = date;
        using (Gui.Row())
        {
            Gui.Label("Creator Will Use", style: LabelStyle);
            Gui.Label(date == default ? "Current date/time" : DateTimeUtil.ToString(date));
        }
        using (Gui.Row())
        {
            Gui.Label("Override Date", style: LabelStyle);
            // White is an empty entry, yellow a text that parsed, and red one that did not.
            using (Gui.Tint(DateEntryText.Length == 0 ? Color.White : isDate ? new(1, 0.92f, 0.016f) : new(1, 0, 0)))
                DateEntryText = Gui.Field(DateEntryText, 250);
            if (Gui.Button("X", 25))
                DateEntryText = "";
        }
        Gui.Label("Last Opened Creator", style: SubtitleStyle);
        using (Gui.Row())
        {
            // Read before the button is drawn, so after a press on "Clear" the old value stands
            // until the next draw.
            DateTime last = CharacterCreatorUtil.GetLastSessionDateTime();
            Gui.Label("Saved value", style: LabelStyle);
            Gui.Label(last == default ? "n/a" : DateTimeUtil.ToString(last));
            if (Gui.Button("Clear", 60))
                CharacterCreatorUtil.ClearLastSessionDateTime();
        }
    }

    void DrawSaveFiles()
    {
        Gui.Label("Erase the saved character definitions.  You will need to exit the character manager to see the effect.", style: InfoStyle);
        // Nothing is deleted in a draw unless the button returns true.
        if (!m_Erase.Draw("Erase Character Save Files", style: ButtonStyle))
            return;
        for (int index = 0; index < CharactersKept; index++)
            CrewCharacterStorage.Delete(index, null);
    }

    void DrawMoments()
    {
        Gui.Label("The Character Creator keeps copies of the characters and when they were saved to determine when to send (and not send) new Moments.", style: InfoStyle);
        Gui.Label("Clearing this history will ensure a Moment is created the next time each character leaves the Creator.", style: InfoStyle);
        if (Gui.Button("Clear Creator Moment History", style: ButtonStyle))
            CreatorMomentsController.ClearHistory();
    }
}
