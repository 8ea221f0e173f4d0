/*
 * Writes a PNG for each page it is handed and gathers a row about it in m_Lines. InitializeCapture
 * has to come first, since it empties the rows and puts in the heading. CompleteCapture then
 * writes the rows as a table beside the pictures.
 */
using System.Collections;
using DezoLocalization;

namespace DezoStore.Dev;

/// <summary>Keeps one picture of each page, and a table of them.</summary>
public sealed class CSVViewCapture : ILocalizationScreenCapture
{
    const string Folder = "CSVViewScreens";

    readonly List<string> m_Lines = [];

    public string FilePath { get; } = ScreenFile.FolderCalled(Folder);

    /// <summary>
    /// A view "Main Page" with the Guid "ab" gives "ab_MainPage.png". Neither language nor suffix
    /// enters the name.
    /// </summary>
    public static string FileName(ViewStruct viewStruct) =>
        viewStruct.View is { } view ? string.Concat($"{viewStruct.Guid}_{view.Name}.png".Where(static letter => !char.IsWhiteSpace(letter))) : "";

    public void InitializeCapture()
    {
        m_Lines.Clear();
        m_Lines.Add("GUID, Name, Image");
    }

    public IEnumerator CaptureScreenshot(string? suffix, ViewStruct viewStruct, Language language)
    {
        string image = FileName(viewStruct), picture = Path.Combine(FilePath, image);
        string line = $"""{viewStruct.Guid},{viewStruct.View?.Name},<img src="{image}" alt="{image}" height="300">""";
        m_Lines.Add(line);
        StoreContext.Store.Info($"<b>{line}</b>");
        if (!ScreenFile.TryWrite(picture))
            StoreContext.Store.Error($"Capture time expired \"{picture}\"");
        yield break;
    }

    public void CompleteCapture()
    {
        // Without InitializeCapture or a captured page there are no rows, and no table is written.
        if (m_Lines.Count > 0)
            SafeFile.WriteText(Path.Combine(FilePath, $"{Folder}.csv"), string.Join('\n', m_Lines));
    }
}
