/*
 * Writes the latest frame once, under the folder of its language, and lets the folders for the
 * view and the platform lead to that file. CaptureScreenshot makes the three folders, writes the
 * picture and then links it, with a copy where a link fails. A folder or picture that can't be
 * written is logged and ends the capture. Nothing is kept between calls, so there is nothing to
 * prepare or complete.
 */
using System.Collections;
using DezoLocalization;
using DezoPlatform;

namespace DezoStore.Dev;

/// <summary>Keeps each picture three times: by its language, by its page, and by the store that the game is built for.</summary>
public sealed class DefaultViewCapture : ILocalizationScreenCapture
{
    public string FilePath => ScreenFile.FolderCalled("ZumaraStoreScreens");

    /// <summary>
    /// A view named "Shop" of the type ItemView gives "Shop-ItemView"; one named like its type
    /// gives the type's name alone.
    /// </summary>
    public static string? GetViewShotName(View? view)
    {
        if (view is null)
            return null;
        string kind = view.GetType().Name;
        return view.Name == kind ? kind : $"{view.Name}-{kind}";
    }

    /// <summary>
    /// A slash at the end would make a Uri take the last part for a folder, and so shift relative
    /// paths by one step.
    /// </summary>
    public static string GetAbsolutePath(string relativePath) => Path.GetFullPath(relativePath).TrimEnd('/', '\\');

    /// <summary>
    /// The base is a file, and the way starts in its folder: from /a/Platforms/q.png to
    /// /a/Languages/en/p.png it is ../Languages/en/p.png. Unescaping turns %20 back into a space.
    /// </summary>
    public static string GetRelativePath(string absolutePath, string basePath) =>
        Uri.UnescapeDataString(new Uri(GetAbsolutePath(basePath)).MakeRelativeUri(new Uri(GetAbsolutePath(absolutePath))).ToString());

    /// <summary>Lets the second path lead to the first, so that a picture takes its room once. False where files can't be linked.</summary>
    public static bool CreateSymLink(string srcPath, string dstPath)
    {
        try
        {
            // A link can't be made where a file already stands. Deleting a file that isn't there
            // does nothing.
            File.Delete(dstPath);
            File.CreateSymbolicLink(dstPath, GetRelativePath(srcPath, dstPath));
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            StoreContext.Store.Error($"Cannot symlink asset: {srcPath} -> {dstPath}");
            return false;
        }
    }

    public void InitializeCapture() { }
    public void CompleteCapture() { }

    public IEnumerator CaptureScreenshot(string? suffix, ViewStruct viewStruct, Language language)
    {
        string? shot = GetViewShotName(viewStruct.View);
        string languages = Path.Combine(FilePath, "Languages", language.Identifier);
        string views = Path.Combine(FilePath, "StoreLocalizationView", shot ?? "");
        string platforms = Path.Combine(FilePath, "Platforms", $"{PlatformUtil.ActivePlatform}");
        foreach (string folder in (ReadOnlySpan<string>)[languages, views, platforms])
        {
            if (!TryCreate(folder))
            {
                StoreContext.Store.Error($"Failed to create folder: '{folder}'");
                yield break;
            }
        }
        string picture = Path.Combine(languages, $"{language.Identifier}-{shot}{suffix}.png");
        if (!ScreenFile.TryWrite(picture))
        {
            StoreContext.Store.Error($"Failed to capture '{picture}'");
            yield break;
        }
        foreach (string folder in (ReadOnlySpan<string>)[views, platforms])
        {
            // For "Shop" in "en" without a suffix, en-Shop.png in the language's folder becomes
            // Shop-en.png here.
            string other = Path.Combine(folder, $"{shot}-{language.Identifier}{suffix}.png");
            if (!CreateSymLink(picture, other))
                File.Copy(picture, other, overwrite: true);
        }
    }

    static bool TryCreate(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
