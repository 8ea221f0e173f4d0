using DezoCrew.Content;
using DezoCrew.Creator.Outfits;
using DezoCrew.Creator.Providers;
using DezoCrew.Rigs;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Creator;

/// <summary>The styles there are for one body.</summary>
[SceneData]
public readonly partial record struct RigColoredPartOutfitCollection(PartInfo? RigPartInfo, IColoredPartOutfitCollectionSet? ColoredPartOutfitCollectionSet)
{
    public string? RigIdentifier => RigPartInfo.OrNull()?.Identifier;
}

/// <summary>One style in one colour.</summary>
/// <param name="OutfitCollectionIndex">The index of the style among those of the body.</param>
/// <param name="OutfitIndex">The index of the colour among those of the style.</param>
public sealed record OutfitData(int OutfitCollectionIndex, int OutfitIndex, ColoredPartOutfit ColoredPartOutfit)
{
    List<CrewSlotDefinition>? m_OutfitSlotDefinitions;

    public Color Color { get; } = ColorPaletteInfo.ColorOf(ColoredPartOutfit.Palette?.Swatches?.ElementAtOrDefault(ColoredPartOutfit.SwatchIndex));
    public List<CrewSlotDefinition> OutfitSlotDefinitions => m_OutfitSlotDefinitions ??= OutfitUtil.GetDefinitions(ColoredPartOutfit.Outfit);
}

/// <summary>
/// Offers styles, and the colours of the one that the character has. Whoever takes another style keeps the colour as nearly as
/// that allows.
/// </summary>
public abstract partial class ColoredSubcontroller : StepSubcontroller
{
    readonly OptionPreviews m_Previews;
    List<OutfitData[]>? m_Styles;

    protected ColoredSubcontroller()
    {
        m_Previews = new(this, (style, definition) =>
        {
            if (GetOutfitWithClosestColor(style, SelectedColor) is { } outfit)
                Dress(definition, outfit);
        });
        m_Previews.OptionWasUpdated += style => View?.ItemOptionWasModified(style);
    }

    [SceneData] public RigColoredPartOutfitCollection[] RigOutfitCollections { get; internal set; } = [];

    /// <summary>The style and colour that the character has of what this step offers, if any.</summary>
    public OutfitData? SelectedOutfitData { get; private set; }

    public override bool HasContent => Array.Exists(RigOutfitCollections, rig => rig.ColoredPartOutfitCollectionSet.OrNull()?.GetColoredPartOutfitCollectionCount(Filter) > 0);

    /// <summary>The styles of the current body that have an outfit to show, each in its colours. None for a body without an entry.</summary>
    protected List<OutfitData[]> Styles => m_Styles ??= [.. StylesIn(Array.FindLast(RigOutfitCollections, rig => rig.RigIdentifier == CurrentRigIdentifier).ColoredPartOutfitCollectionSet)];

    /// <summary>The style whose colours the wheel shows.</summary>
    protected OutfitData[] SelectedStyle => Styles.ElementAtOrDefault(SelectedOutfitData?.OutfitCollectionIndex ?? 0) ?? [];

    /// <summary>The colour that a new style should come near to.</summary>
    protected virtual Color SelectedColor => SelectedOutfitData?.Color ?? Color.White;

    IOutfitFilter? Filter => CharacterCreator?.OutfitFilter;

    public override bool HasUpdatedContent(CreatorSessionDetail sessionDetail) => RigOutfitCollections
        .SelectMany(rig => StylesIn(rig.ColoredPartOutfitCollectionSet))
        .Any(style => IsNew(style, sessionDetail));

    public override void GetOption(int index, Action<int, SceneObject?> completed) => m_Previews.GetOption(index, completed);

    public override void ChooseOption(int index)
    {
        if (GetOutfitWithClosestColor(index, SelectedColor) is { } outfit)
            Choose(outfit);
    }

    public override void ChooseColor(int index)
    {
        if (SelectedStyle.ElementAtOrDefault(index) is { } outfit)
            Choose(outfit);
    }

    /// <summary>The outfit of a style that comes nearest to a colour, the first of several.</summary>
    protected OutfitData? GetOutfitWithClosestColor(int style, Color color) => Styles.ElementAtOrDefault(style)?.MinBy(outfit => Distance(outfit.Color, color));

    /// <summary>The outfit that the character has or comes nearest to, the first of several. Only that of distance 0 is really it.</summary>
    protected OutfitData? FindNearest(Func<OutfitData, int> distanceTo, out int distance)
    {
        OutfitData[] all = [.. Styles.SelectMany(static style => style)];
        return all.ElementAtOrDefault(BestMatch.Find(all, distanceTo, out distance));
    }

    /// <summary>Finds what the character has of what this step offers. One that has nothing of it may be given something.</summary>
    protected abstract OutfitData? FindWorn(CrewCharacterDefinition definition, out bool isToBeApplied);

    protected abstract void Dress(CrewCharacterDefinition definition, OutfitData outfit);

    protected abstract void Apply(OutfitData outfit);

    protected override void Begin(CrewCharacter preview, CrewCharacterDefinition definition)
    {
        SelectedOutfitData = FindWorn(definition, out bool isToBeApplied);
        m_Previews.Initialize(preview, definition);
        CreatorSessionDetail session = CharacterCreator?.SessionDetail ?? default;
        InitializeOptions([.. Styles.Select(style => new CreatorOptionDetail(IsNew(style, session)))], SelectedOutfitData?.OutfitCollectionIndex ?? -1);
        InitializeColorsOfStyle();
        if (isToBeApplied)
            Apply(SelectedOutfitData!);
    }

    protected override void Follow(CrewCharacter preview, CrewCharacterDefinition definition)
    {
        Select(FindWorn(definition, out _));
        m_Previews.Update(preview, definition);
    }

    protected override void ClearOptions()
    {
        m_Previews.Clear();
        (m_Styles, SelectedOutfitData) = (null, null);
    }

    protected override void Update() => m_Previews.Step();

    /// <summary>Gives the character an outfit. It counts as selected at once: the next touch may come before the character has changed.</summary>
    void Choose(OutfitData outfit)
    {
        Select(outfit);
        Apply(outfit);
    }

    void Select(OutfitData? outfit)
    {
        OutfitData? before = SelectedOutfitData;
        SelectedOutfitData = outfit;
        if (outfit?.OutfitCollectionIndex != before?.OutfitCollectionIndex)
            InitializeColorsOfStyle();
        // Whoever wore nothing from this step may have begun with a colour, and the style came with it.
        if (before is null && outfit is not null)
            View?.SelectItemOption(outfit.OutfitCollectionIndex, animated: false);
    }

    void InitializeColorsOfStyle() => InitializeColors(Array.ConvertAll(SelectedStyle, static outfit => outfit.Color), SelectedOutfitData?.OutfitIndex ?? 0);

    IEnumerable<OutfitData[]> StylesIn(IColoredPartOutfitCollectionSet? set)
    {
        int count = set.OrNull()?.GetColoredPartOutfitCollectionCount(Filter) ?? 0, kept = 0;
        for (int i = 0; i < count; i++)
        {
            if (set!.GetColoredPartOutfitCollection(i, Filter) is not { } collection || collection.GetOutfitCount(Filter) is not (> 0 and int colors))
                continue;
            int style = kept++;
            yield return [.. Enumerable.Range(0, colors).Select(color => new OutfitData(style, color, collection.GetColoredPartOutfit(color, Filter)))];
        }
    }

    static bool IsNew(OutfitData[] style, CreatorSessionDetail session) => Array.Exists(style, outfit => session.IsNew(outfit.ColoredPartOutfit.Outfit));

    /// <summary>The squared distance between two colours. How transparent they are doesn't count.</summary>
    static float Distance(Color a, Color b) => (new Vector3(a.R, a.G, a.B) - new Vector3(b.R, b.G, b.B)).LengthSquared();
}
