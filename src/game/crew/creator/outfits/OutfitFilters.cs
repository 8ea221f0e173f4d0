using DezoCrew.Utils;
using DezoUtils;

namespace DezoCrew.Creator.Outfits;

/// <summary>Keeps back what is released later than its date: today, unless an author or a developer says otherwise.</summary>
public sealed partial class ReleaseAfterOutfitFilter : Component, IOutfitFilter
{
    static readonly PerSession<ReleaseAfterOutfitFilter?> s_Instance = new();
    static readonly PerSession<DateTime> s_TestingCurrentDateTime = new();
    DateTime m_CurrentDateTime;

    /// <summary>The filter that woke last.</summary>
    public static ReleaseAfterOutfitFilter? Instance { get => s_Instance.Value.OrNull(); set => s_Instance.Value = value; }

    /// <summary>For developers: the date that outfits are filtered by, whatever day it is. The first day of year 1 stands for none.</summary>
    public static DateTime TestingCurrentDateTime
    {
        get => s_TestingCurrentDateTime.Value;
        set
        {
            s_TestingCurrentDateTime.Value = value;
            Instance?.ChooseDate();
        }
    }

    /// <summary>Whether the date is the author's, and not today's.</summary>
    [SceneData] public bool SetManually { get; internal set; }
    [SceneData, DateTime(2010, 2050, true)] internal string? CurrentDate { get; set; }

    /// <summary>The date up to which outfits are released. While there is none, nothing that has a release date is shown.</summary>
    public DateTime CurrentDateTime
    {
        get => m_CurrentDateTime == default ? m_CurrentDateTime = DateTimeUtil.ToDateTime(CurrentDate) : m_CurrentDateTime;
        set => (m_CurrentDateTime, CurrentDate) = (value, DateTimeUtil.ToString(value));
    }

    public bool IsOutfitIncluded(IOutfit? outfit) => outfit is not null && (outfit.ReleaseAfter == default || CurrentDateTime >= outfit.ReleaseAfter);

    protected override void Wake()
    {
        Instance = this;
        ChooseDate();
    }

    protected override void Destroyed()
    {
        if (s_Instance.Value == this)
            Instance = null;
    }

    void ChooseDate()
    {
        if (TestingCurrentDateTime != default)
            CurrentDateTime = TestingCurrentDateTime;
        else if (!SetManually)
            CurrentDateTime = Clock.LocalNow;
    }
}

/// <summary>Shows what all of its filters include.</summary>
public sealed partial class CompoundOutfitFilter : Component, IOutfitFilter
{
    [SceneData] public IOutfitFilter?[] Filters { get; internal set; } = [];

    public bool IsOutfitIncluded(IOutfit? outfit) => outfit is not null && Filters.All(filter => filter.OrNull()?.IsOutfitIncluded(outfit) != false);
}
