using DezoUtils;

namespace DezoMoments;

/// <summary>What isn't kept of some moments.</summary>
public sealed class MomentSaveModifier
{
    public sealed class Json
    {
        public MomentFilter.Json? filter;
        public bool discardMoment, discardImages, discardVideos;
    }

    public MomentFilter Filter { get; init; } = new();
    public bool IsMomentDiscarded { get; set; }
    public bool AreImagesDiscarded { get; set; }
    public bool AreVideosDiscarded { get; set; }

    public static MomentSaveModifier Create(Json json) => new()
    {
        Filter = MomentFilter.Create(json.filter ?? new()),
        IsMomentDiscarded = json.discardMoment,
        AreImagesDiscarded = json.discardImages,
        AreVideosDiscarded = json.discardVideos,
    };

    public bool Affects(in Moment moment) => Filter.Includes(moment);

    /// <summary>Takes over all but the filter of another modifier.</summary>
    public void Apply(MomentSaveModifier other)
    {
        IsMomentDiscarded = other.IsMomentDiscarded;
        AreImagesDiscarded = other.AreImagesDiscarded;
        AreVideosDiscarded = other.AreVideosDiscarded;
    }

    public Json ToJson() => new() { filter = Filter.ToJson(), discardMoment = IsMomentDiscarded, discardImages = AreImagesDiscarded, discardVideos = AreVideosDiscarded };

    public string ToString(bool pretty) => JsonConvert.SerializeObject(ToJson(), pretty ? JsonConvert.Formatting.Indented : JsonConvert.Formatting.None);
    public override string ToString() => ToString(pretty: false);
}

/// <summary>Says which moments are meant, by their topic and activity. What is empty fits any.</summary>
public sealed class MomentFilter
{
    public sealed class Json
    {
        public string? topicId, activityType, activityId;
    }

    public string? TopicId { get; init; }
    public string? ActivityType { get; init; }
    public string? ActivityId { get; init; }

    public static MomentFilter Create(Json json) => new() { TopicId = json.topicId, ActivityType = json.activityType, ActivityId = json.activityId };

    public bool Includes(in Moment moment) => Fits(TopicId, moment.TopicId) && Fits(ActivityType, moment.ActivityType) && Fits(ActivityId, moment.ActivityId);

    public Json ToJson() => new() { topicId = TopicId ?? "", activityType = ActivityType ?? "", activityId = ActivityId ?? "" };

    public string ToString(bool pretty) => JsonConvert.SerializeObject(ToJson(), pretty ? JsonConvert.Formatting.Indented : JsonConvert.Formatting.None);
    public override string ToString() => ToString(pretty: false);

    static bool Fits(string? wanted, string? has) => string.IsNullOrEmpty(wanted) || wanted == has;
}
