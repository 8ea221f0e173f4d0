using System.Globalization;
using System.Text.Json.Serialization;

namespace DezoBiz;

/// <summary>A message that the device is to show at some time, also when the game isn't running.</summary>
public sealed class DezoNotification
{
    /// <summary>Tells notifications apart: one of each is on the list.</summary>
    public string ID = "";

    /// <summary>A number made of the <see cref="ID"/>, for systems that want one. It is the same everywhere.</summary>
    public int IDNumber;

    public string? BodyText, ImageFile, SoundFile;

    [JsonInclude] string m_ScheduledTimeInvariantString = "";
    [JsonInclude] List<string> m_Keys = [], m_Values = [];

    [JsonConstructor]
    DezoNotification() { }

    public DezoNotification(string id, DateTime date, string bodyText, IReadOnlyDictionary<string, string>? extraData = null)
    {
        ID = id;
        IDNumber = HashOf(id);
        BodyText = bodyText;
        ScheduledTime = date;
        (m_Keys, m_Values) = ([.. extraData?.Keys ?? []], [.. extraData?.Values ?? []]);
    }

    [JsonIgnore]
    public DateTime ScheduledTime
    {
        get => DateTime.TryParse(m_ScheduledTimeInvariantString, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out DateTime time) ? time : DateTime.MinValue;
        set => m_ScheduledTimeInvariantString = value.ToString("o", CultureInfo.InvariantCulture);
    }

    [JsonIgnore] public string ScheduledTimeString => ScheduledTime.ToString("dd-MM-yyyy HH:mm:ss", CultureInfo.InvariantCulture);

    internal bool IsOver
    {
        get
        {
            DateTime time = ScheduledTime, now = Clock.UtcNow;
            // Some from earlier versions don't say any more whether they were UTC. Those are over when they would be either way.
            bool isClear = m_ScheduledTimeInvariantString.Contains('T');
            return Clock.ToUtc(time) < now && (isClear || time < now);
        }
    }

    public Dictionary<string, string>? GetExtraData()
    {
        if (m_Keys.Count == m_Values.Count)
            return m_Keys.Zip(m_Values).ToDictionary(static item => item.First, static item => item.Second);
        Log.Error($"[DezoNotification] incorrect number of keys ({m_Keys.Count}) and values ({m_Values.Count})");
        return null;
    }

    static int HashOf(string id)
    {
        int even = 352654597, odd = even;
        for (int i = 0; i < id.Length; i += 2)
        {
            even = unchecked(even * 33) ^ id[i];
            if (i + 1 < id.Length)
                odd = unchecked(odd * 33) ^ id[i + 1];
        }
        return unchecked(even + odd * 1566083941);
    }
}

/// <summary>The list of notifications as it is stored.</summary>
public sealed class DezoNotificationData
{
    public List<DezoNotification> notifications = [];
}
