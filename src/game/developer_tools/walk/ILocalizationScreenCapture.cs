using System.Collections;
using DezoLocalization;

namespace DezoStore.Dev;

public enum CaptureOutputTypes { Default = 0, CSVCapture = 1 }

/// <summary>The page that is shown.</summary>
public readonly record struct ViewStruct(View? View, string Guid);

/// <summary>Keeps pictures of pages in a folder.</summary>
public interface ILocalizationScreenCapture
{
    string FilePath { get; }

    void InitializeCapture();
    void CompleteCapture();

    /// <summary>Keeps the latest frame. It ends once the picture is there, or can't be kept.</summary>
    IEnumerator CaptureScreenshot(string? suffix, ViewStruct viewStruct, Language language);
}

static class ScreenFile
{
    /// <summary>A folder beside the game's content.</summary>
    public static string FolderCalled(string name) => Path.GetFullPath(Path.Combine(Session.Current.Settings.ContentFolder, "..", name));

    /// <summary>Writes the latest frame to a file. False where nothing can be written.</summary>
    public static bool TryWrite(string path)
    {
        try
        {
            SafeFile.WriteBytes(path, ImageFile.ToPng(Session.Current.Picture.Capture()));
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            StoreContext.Store.Warning(problem.Message);
            return false;
        }
    }
}
