using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using static DezoMoments.DebugContext;

namespace DezoMoments;

// The folders of the accounts, and what comes into them and goes.
partial class MomentsCache
{
    const long UsualCacheSize = 100 << 20;

    /// <summary>Leaves out links, which would lead out of the folder that they lie in.</summary>
    static readonly EnumerationOptions s_NoLinks = new() { AttributesToSkip = FileAttributes.ReparsePoint };

    readonly record struct CleanupInfo(string MomentFolder, DateTime LastModified, long Size);

    /// <summary>The folder with the moments of all accounts; null while the game can keep nothing.</summary>
    public static string? UploadFolder => MomentsAdaptor.MomentsFolder is { } folder ? Path.Combine(folder, "Upload") : null;

    public static string? GetAccountUploadFolder(string accountId) =>
        accountId.Length > 0 && UploadFolder is { } folder ? Path.Combine(folder, FolderNameOf(accountId)) : null;

    /// <summary>
    /// Deletes what is incomplete, and the oldest moments while the account has too many. Forced, it deletes them all. One that is
    /// on its way to the service is left alone.
    /// </summary>
    public static void CleanUp(string accountFolder, bool isForced)
    {
        if (!Directory.Exists(accountFolder))
            return;
        try
        {
            if (!IsAccountFolder(accountFolder))
                throw new ArgumentException("This isn't the folder of an account.", nameof(accountFolder));
            List<CleanupInfo> moments = [];
            foreach (DirectoryInfo folder in new DirectoryInfo(accountFolder).EnumerateDirectories("*", s_NoLinks).ToArray())
            {
                if (folder.FullName == s_Leaving.Value)
                    continue;
                FileInfo[] files = folder.GetFiles();
                if (Array.Exists(files, static file => file.Name == MomentFilename))
                    moments.Add(new(folder.FullName, files.Max(static file => file.LastWriteTimeUtc), files.Sum(static file => file.Length)));
                else
                    folder.Delete(recursive: true);
            }
            long most = Configuration.DefaultCacheSize > 0 ? Configuration.DefaultCacheSize : UsualCacheSize, total = moments.Sum(static moment => moment.Size);
            if (total <= most && !isForced)
                return;
            foreach (CleanupInfo moment in moments.OrderBy(static moment => moment.LastModified))
            {
                Moments.Info($"Deleting old cached Moment data from the Upload queue because it is too full: {moment.MomentFolder}");
                Directory.Delete(moment.MomentFolder, recursive: true);
                total -= moment.Size;
                if (total < most && !isForced)
                    return;
            }
        }
        catch (Exception exception)
        {
            Moments.Error($"Exception while trying to clean up Moments in '{accountFolder}'");
            Moments.Exception(exception);
        }
    }

    /// <summary>Writes an image into a folder and returns the name of the new file, or null when it couldn't be written.</summary>
    public static string? WriteToUploadCache(Texture image, string folder)
    {
        string name = $"image-{Guid.NewGuid()}.png";
        try
        {
            byte[] png = ImageFile.ToPng(image);
            if (IsDiskSpaceLow?.Invoke(png.Length) == true)
                return null;
            SafeFile.WriteBytes(Path.Combine(folder, name), png);
            return name;
        }
        catch (Exception exception)
        {
            Moments.Error($"Exception while writing image to upload cache: {name}");
            Moments.Exception(exception);
            return null;
        }
    }

    /// <summary>Copies a video into a folder and returns the name of the copy, or null when there is none.</summary>
    public static string? CopyVideoToUploadCache(string sourceVideoPath, string folder)
    {
        string name = $"video-{Guid.NewGuid()}{Path.GetExtension(sourceVideoPath)}";
        try
        {
            if (IsDiskSpaceLow?.Invoke(new FileInfo(sourceVideoPath).Length) == true)
                return null;
            Directory.CreateDirectory(folder);
            File.Copy(sourceVideoPath, Path.Combine(folder, name));
            return name;
        }
        catch (Exception exception)
        {
            Moments.Error($"Exception while copying video to upload cache: {sourceVideoPath} => {name}");
            Moments.Exception(exception);
            return null;
        }
    }

    static void WriteImages(ref Moment moment, string folder)
    {
        foreach (Texture image in moment.Images)
        {
            if (image.Exists() && WriteToUploadCache(image, folder) is { } name)
                moment.MarkImageAsSaved(image, Path.Combine(folder, name));
        }
    }

    static void CopyVideos(ref Moment moment, string folder)
    {
        foreach (Moment.VideoAsset video in moment.VideoAssets)
        {
            if (!File.Exists(video.SourceVideoPath) || CopyVideoToUploadCache(video.SourceVideoPath, folder) is not { } name)
                continue;
            string? poster = video.PosterFrame.Exists() ? WriteToUploadCache(video.PosterFrame, folder) : null;
            moment.MarkVideoAsCopied(video, name, poster is null ? null : Path.Combine(folder, poster));
        }
    }

    static bool IsAccountFolder(string folder) =>
        UploadFolder is { } all && Path.GetDirectoryName(Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder))) == Path.TrimEndingDirectorySeparator(Path.GetFullPath(all));

    /// <summary>
    /// The name of an account's folder. The service calls its accounts as it likes, also by names that would lead to other folders, or to
    /// none. Different ones share a folder only where the disk takes their names for the same, as many do with small and capital letters;
    /// so each moment says whose it is.
    /// </summary>
    static string FolderNameOf(string accountId)
    {
        const int Longest = 128, LongestOnDisk = 255;
        string name = !IsPlainName(accountId) || accountId.Contains('%') ? Uri.EscapeDataString(accountId).Replace(".", "%2E")
            : DeviceName.IsMatch(accountId) ? $"%{(int)accountId[0]:X2}{accountId[1..]}"
            : accountId;
        return name.Length <= Longest && Encoding.UTF8.GetByteCount(name) <= LongestOnDisk ? name : Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(accountId)));
    }

    /// <summary>The names that Windows keeps for devices, with any ending.</summary>
    [GeneratedRegex(@"^(con|prn|aux|nul|conin\$|conout\$|(com|lpt)[0-9¹²³])(\..*)?$", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex DeviceName { get; }

    /// <summary>Whether something can be the name of a file or folder. The answer is the same on every system, so that a card can be carried from one to another.</summary>
    internal static bool IsPlainName([NotNullWhen(true)] string? name) =>
        !string.IsNullOrEmpty(name) && name.Trim('.', ' ') == name && !name.Any(static letter => char.IsControl(letter) || "/\\:*?\"<>|".Contains(letter));
}
