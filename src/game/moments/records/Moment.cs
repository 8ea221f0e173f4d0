using System.Globalization;

namespace DezoMoments;

/// <summary>
/// Something that a child has made: whose it is, when and where it was made, and its pictures and films. Copies are cheap, and share
/// what has been added to any of them. Textures stay with whoever made them.
/// </summary>
public partial struct Moment
{
    /// <summary>The moment's own name, unlike any other's; its folder is called so.</summary>
    public string? CacheId;
    public string? AccountId;
    public string[]? UserIds;

    /// <summary>When the moment was made, in universal time.</summary>
    public DateTime DateTime;
    public string? ProductLine;
    public string? TopicId;
    public string? ActivityType;
    public string? ActivityId;
    public string? Message;

    /// <summary>Whatever else is to be said of the moment, in the order in which the names came.</summary>
    public Dictionary<string, string?>? Custom;

    public List<Texture>? UnsavedImages;
    public List<VideoAsset>? UncopiedVideoAssets;

    /// <summary>The files that have been written for the moment.</summary>
    public List<JsonAsset>? Assets;

    public readonly Texture[] Images => [.. UnsavedImages ?? []];
    public readonly VideoAsset[] VideoAssets => [.. UncopiedVideoAssets ?? []];

    /// <param name="PosterFrame">What is seen of it while it doesn't play.</param>
    /// <param name="Duration">In seconds.</param>
    public readonly record struct VideoAsset(Texture? PosterFrame, string? SourceVideoPath, float Duration, int Width, int Height);

    /// <summary>Makes a moment of whoever plays now, at what is played now.</summary>
    public static Moment Create() => new()
    {
        CacheId = Guid.NewGuid().ToString(),
        AccountId = MomentsAdaptor.GetCurrentAccountId(),
        UserIds = [MomentsAdaptor.GetCurrentUserId()],
        DateTime = Clock.UtcNow,
        ProductLine = MomentsAdaptor.GetProductLine(),
        TopicId = MomentsAdaptor.GetCurrentTopicId(),
        ActivityType = MomentsAdaptor.GetCurrentActivityType(),
        ActivityId = MomentsAdaptor.GetCurrentActivityId(),
    };

    public static Moment Create(string activityType, string activityId) => Create() with { ActivityType = activityType, ActivityId = activityId };

    public static Moment Create(string topicId, string activityType, string activityId) => Create(activityType, activityId) with { TopicId = topicId };

    public Moment AddImage(Texture texture)
    {
        (UnsavedImages ??= []).Add(texture);
        return this;
    }

    public Moment AddVideo(string videoPath, Texture? posterImage, float duration, int width, int height)
    {
        (UncopiedVideoAssets ??= []).Add(new(posterImage, videoPath, duration, width, height));
        return this;
    }

    public Moment AddCustom(string name, string? value)
    {
        (Custom ??= [])[name] = value;
        return this;
    }

    public Moment SetMessage(string? message)
    {
        Message = message;
        return this;
    }

    public Moment AddAsset(JsonAsset asset)
    {
        (Assets ??= []).Add(asset);
        return this;
    }

    public readonly void Save() => MomentsCache.Save(this);

    public void MarkImageAsSaved(Texture image, string assetPath)
    {
        UnsavedImages?.Remove(image);
        AddAsset(CreateImageAsset(assetPath, image));
    }

    /// <param name="videoPath">The copy's name.</param>
    /// <param name="imagePath">Where its poster was written, if it has one.</param>
    public void MarkVideoAsCopied(VideoAsset sourceVideoAsset, string videoPath, string? imagePath)
    {
        (Texture? poster, string? source, float duration, int width, int height) = sourceVideoAsset;
        AddAsset(CreateVideoAsset(source ?? "", imagePath, duration, width, height) with { filename = Path.GetFileName(videoPath) });
        if (!string.IsNullOrEmpty(imagePath) && poster.Exists())
            AddAsset(CreateImageAsset(imagePath, poster, new JsonCustom("video", videoPath)));
        if (UncopiedVideoAssets?.FindIndex(video => video.SourceVideoPath == source) is int index and >= 0)
            UncopiedVideoAssets.RemoveAt(index);
    }

    public static JsonAsset CreateImageAsset(string assetPath, Texture image, params ReadOnlySpan<JsonCustom> extraCustoms) =>
        new(Path.GetFileName(assetPath), TypeOf(assetPath, "image"), SizeOf(assetPath), [new("width", TextOf(image.Width)), new("height", TextOf(image.Height)), .. extraCustoms]);

    /// <summary>
    /// Describes a video for the moment's record. What isn't known of it is left out. The file is called by its whole path until it has a
    /// name among the moment's.
    /// </summary>
    public static JsonAsset CreateVideoAsset(string videoPath, string? imagePath, float duration, int width, int height)
    {
        List<JsonCustom> custom = [];
        if (!string.IsNullOrEmpty(imagePath))
            custom.Add(new("image", Path.GetFileName(imagePath)));
        foreach ((string name, float value) in (ReadOnlySpan<(string, float)>)[("width", width), ("height", height), ("duration", duration)])
        {
            if (value > 0)
                custom.Add(new(name, TextOf(value)));
        }
        return new(videoPath, TypeOf(videoPath, "video"), SizeOf(videoPath), [.. custom]);
    }

    static string TypeOf(string path, string otherwise) => MomentsAdaptor.ContentTypes.GetValueOrDefault(Path.GetExtension(path).ToLowerInvariant(), otherwise);

    static long SizeOf(string path) => File.Exists(path) ? new FileInfo(path).Length : 0;

    static string TextOf(float number) => number.ToString(CultureInfo.InvariantCulture);
}
