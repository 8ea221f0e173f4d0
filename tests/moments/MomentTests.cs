/*
 * Writes one moment as JSON under two cultures and compares it with a fixed text, then reads it
 * back. The moment starts with an unsaved image and an uncopied video. Marking them as saved and
 * copied turns them into entries of the list of assets, with the sizes of the files on the disk.
 */
using System.Globalization;
using DezoMoments;

namespace Tests.Moments;

public sealed class MomentTests() : TestSession(dataFolder: Directory.CreateTempSubdirectory("moment").FullName)
{
    string Data => Session.Settings.DataFolder!;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(Data, recursive: true);
    }

    [Fact]
    public void A_moment_has_one_text_whatever_language_the_device_speaks()
    {
        // Put back in the finally block, since the culture belongs to the thread and later tests
        // would inherit it.
        CultureInfo before = CultureInfo.CurrentCulture;
        string image = Path.Combine(Data, "image.PNG"), film = Path.Combine(Data, "film.mp4");
        // The 7 and 12 bytes come back as fileSize in the text.
        File.WriteAllBytes(image, new byte[7]);
        File.WriteAllBytes(film, new byte[12]);
        Texture picture = new(3, 2);
        // The second "colour" replaces the value of the first but keeps its place before "size".
        // The film's height of 0 means that it has none, and the text leaves it out.
        Moment moment = new Moment()
        {
            CacheId = "1",
            AccountId = "family",
            UserIds = ["Zoë"],
            DateTime = new(2025, 3, 2, 9, 5, 3, 7, DateTimeKind.Utc),
            ActivityType = "drawing",
        }.AddImage(picture).AddVideo(film, picture, 1.5f, 640, 0).AddCustom("colour", "red").AddCustom("size", "1").AddCustom("colour", "blue");
        try
        {
            // Arabic has another calendar, German another point, and both are common on tablets.
            foreach (string language in (string[])["de-DE", "ar-SA"])
            {
                CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo(language);
                // Each language starts from a copy with lists of its own, because marking empties
                // them.
                Moment written = moment with { UnsavedImages = [picture], UncopiedVideoAssets = [.. moment.VideoAssets], Assets = null };
                written.MarkImageAsSaved(picture, image);
                // Gives two entries: the film, which names its image, and that image once more,
                // which names its film. Together with the picture marked before, that makes three.
                written.MarkVideoAsCopied(written.VideoAssets[0], "copy.mp4", image);
                Assert.Equal((0, 0), (written.Images.Length, written.VideoAssets.Length));
                // The line breaks are only there for the reader and are taken out before
                // comparing.
                Assert.Equal(
                    """
                    {"cacheId":"1","accountId":"family","userIds":["Zoë"],"dateTime":"2025-03-02T09:05:03.007Z","productLine":"","topicId":"",
                    "activityType":"drawing","activityId":"","message":"","assets":[
                    {"filename":"image.PNG","contentType":"image/png","fileSize":7,"custom":[{"name":"width","value":"3"},{"name":"height","value":"2"}]},
                    {"filename":"copy.mp4","contentType":"video/mp4","fileSize":12,"custom":[{"name":"image","value":"image.PNG"},{"name":"width","value":"640"},{"name":"duration","value":"1.5"}]},
                    {"filename":"image.PNG","contentType":"image/png","fileSize":7,"custom":[{"name":"width","value":"3"},{"name":"height","value":"2"},{"name":"video","value":"copy.mp4"}]}],
                    "custom":[{"name":"colour","value":"blue"},{"name":"size","value":"1"}]}
                    """.ReplaceLineEndings(""), written.ToJson());
                Moment read = Moment.FromJson(written.ToJson());
                // The kind is compared on its own, because two DateTime values are equal whatever
                // their kinds.
                Assert.Equal((written.ToJson(), written.DateTime, DateTimeKind.Utc), (read.ToJson(), read.DateTime, read.DateTime.Kind));
            }
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }
}
