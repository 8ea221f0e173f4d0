/*
 * Builds a character creator for tests, with real controllers and with views that record what they
 * are told. The constructor leaves the room inactive; steps are added next, and Open then wakes
 * everything together and hands over a dressed character. RootView notes details and counts hubs,
 * while ItemView plays the part of several step views at once. Tests act through Choose, Turn and
 * RequestAll, which reach the controllers by the same events and callbacks that a view on the
 * screen would use.
 */
using DezoCore.Depth;
using DezoCrew.Content;
using DezoCrew.Creator;
using DezoCrew.Creator.Outfits;
using DezoCrew.Creator.Providers;
using DezoCrew.Creator.Views;
using DezoCrew.Rigs;
using DezoPlayset.Rigs;

namespace Tests.Crew;

/// <summary>A creator whose views only remember. Two bodies, "body" and "giant", find their clothes in the wardrobe.</summary>
sealed class Studio
{
    public readonly Wardrobe Wardrobe = new();
    public readonly SceneObject Room = new("creator");
    public readonly CharacterCreatorController Creator;
    public readonly RootView View;
    public readonly PartInfo Body, Giant;
    /// <summary>
    /// One entry for each preview that was generated, naming the parts it wore.
    /// </summary>
    public readonly List<string> Told = [];

    public Studio()
    {
        // The giant needs the same slots as the clothes used here, or they would have nowhere to
        // go.
        SceneObject giant = Wardrobe.AddPart("giant");
        foreach (string slot in (string[])["coat", "hair", "hat"])
            Wardrobe.AddSlot(giant, slot, default, null);
        (Body, Giant) = (Info("body"), Info("giant"));

        // Switched off before any component is added, so that none wakes while its fields are
        // still empty.
        Room.IsActive = false;
        CrewCharacterFactory factory = Wardrobe.AddFactory();
        factory.Transform.SetParent(Room.Transform);
        View = Room.Add<RootView>();
        Creator = Room.Add<CharacterCreatorController>();
        (Creator.View, Creator.CharacterFactory) = (View, factory);
        Creator.CharacterPreviewLayer = new SceneObject("previews", Room).Add<Layer>();
        // A cap becomes a crown on the giant and stays a cap on the body. The plait is listed for
        // the giant alone, which gives tests a part with no counterpart for the body.
        Creator.ResourceEquivalenceInfo = new()
        {
            Rigs = [new(Body), new(Giant)],
            Equivalences =
            [
                new(Info("cap"), [new(Giant, Info("crown")), new(Body, Info("cap"))]),
                new(Info("plait"), [new(Giant, Info("plait"))]),
            ],
        };
        Creator.CharacterPreviewGenerated += character => Told.Add(Worn(character));
    }

    /// <summary>
    /// Name and identifier are the same, so tests can speak of a part by one word.
    /// </summary>
    public static PartInfo Info(string name) => new() { Name = name, Identifier = name };

    /// <summary>
    /// Lists parts in the order in which they are found, with inactive ones, separated by spaces.
    /// Tests compare this text, so the order matters to them.
    /// </summary>
    public static string Worn(Component character) => string.Join(' ', character.FindAllBelow<CrewPart>(includeInactive: true).Select(static part => part.Identifier));

    /// <summary>Adds a step whose subcontroller lies beside it.</summary>
    public (ItemView View, TSubcontroller Subcontroller) AddStep<TStep, TSubcontroller>() where TStep : ItemStepController, new() where TSubcontroller : StepSubcontroller, new()
    {
        // Each step gets an object of its own, so its subcontroller is the only one beside it. The
        // view lies on a child.
        SceneObject home = new(typeof(TStep).Name, Room);
        ItemView view = new SceneObject("view", home).Add<ItemView>();
        TSubcontroller subcontroller = home.Add<TSubcontroller>();
        TStep step = home.Add<TStep>();
        step.ItemView = view;
        // The steps are replaced by a longer array, so they keep the order in which they were
        // added.
        Creator.Steps = [.. Creator.Steps, step];
        return (view, subcontroller);
    }

    /// <summary>Adds a step with a list of what is worn in one slot: "cap", "crown", or "" for nothing.</summary>
    public ItemView AddOutfitStep<TStep>(string slot, params string[] parts) where TStep : ItemStepController, new()
    {
        (ItemView view, OutfitStepSubcontroller subcontroller) = AddStep<TStep, OutfitStepSubcontroller>();
        // Both bodies share the same list below, written in the names given here. What the giant
        // really wears then depends on the equivalents: "cap" has to turn into "crown".
        subcontroller.SceneObject.Add<OutfitOptionProvider>();
        OutfitCollectionInfo outfits = new() { Outfits = [.. parts.Select(part => new OutfitInfo { Name = part, PlainOutfitParts = [new(Wardrobe.Slot(slot), Info(part))] })] };
        subcontroller.SceneObject.Add<RigOutfitOptionProvider>().RigOutfitCollections = [new(Body, outfits), new(Giant, outfits)];
        return view;
    }

    /// <summary>A style for each part, each in all the colours.</summary>
    public ColoredPartOutfitCollectionSetInfo MakeStyles(string slot, string[] parts, params string[] swatches) => new()
    {
        ColoredPartOutfitCollections =
        [
            .. parts.Select(part => new ColoredPartOutfitCollectionInfo
            {
                Name = part,
                PropertyIdentifier = Wardrobe.Cloth,
                Palette = new() { Swatches = [.. swatches.Select(name => (ColorSwatchInfo)Wardrobe.Things[name])] },
                PlainOutfitParts = [new(Wardrobe.Slot(slot), Info(part))],
            }),
        ],
    };

    /// <summary>Wakes everything, with somebody who wears this.</summary>
    public void Open(string clothes)
    {
        // The room wakes first, so the controllers are ready when the character arrives.
        Room.IsActive = true;
        Creator.EditCharacter(Wardrobe.Dressed(clothes), null);
    }
}

public sealed partial class RootView : Component, ICharacterCreatorView
{
    /// <summary>
    /// Each call is kept, repeated ones too, in the order in which it came.
    /// </summary>
    public readonly List<(ICharacterCreatorStepView? View, StepViewDetail Detail)> Details = [];

    public event Action? RootViewWillShow;
    public event Action? RootViewDidShow;
    public event Action? RootViewWillHide;
    public event Action? RootViewDidHide;

    public ICharacterCreatorStepView? CurrentView => null;
    public int HubsShown { get; private set; }

    public void SetStepViewDetail(ICharacterCreatorStepView? stepView, StepViewDetail detail) => Details.Add((stepView, detail));

    public void ShowCharacterHub()
    {
        // Counted before the events, so a listener already sees the new number. Both events come
        // within the call, as nothing is animated.
        HubsShown++;
        RootViewWillShow?.Invoke();
        RootViewDidShow?.Invoke();
    }

    public void HideCharacterHub()
    {
        RootViewWillHide?.Invoke();
        RootViewDidHide?.Invoke();
    }
}

/// <summary>A view that asks for all of its options at once, and keeps what it is given.</summary>
public sealed partial class ItemView : Component, IClothingStepView, IHatStepView, IWheelchairStepView, IBodyStepView, IVoiceStepView
{
    /// <summary>
    /// Where the wheel rests, apart from SelectedColor: a chosen colour can be set while the wheel
    /// still has to follow. It starts at 0 and isn't reset with new colours.
    /// </summary>
    int m_WheelPosition;

    public event Action<ICharacterCreatorStepView>? WillHide;
    public event Action<ICharacterCreatorStepView>? DidHide;
    public event Action<ICharacterCreatorStepView>? WillShow;
    public event Action<ICharacterCreatorStepView>? DidShow;
    public event Action<int>? ItemOptionDidChange;
    public event Action<int>? ColorOptionDidChange;

    public bool AllowRandomCharacterPreviewReactions => true;
    /// <summary>
    /// Set from outside; RequestAll can't be used before that.
    /// </summary>
    public OptionRequest? RequestItemOption { get; set; }
    public Func<int, AudioClipWithVolume>? GetVoiceSample { get; set; }

    public CreatorOptionDetail[] Details { get; private set; } = [];
    public Color[] Colors { get; private set; } = [];
    /// <summary>
    /// Stays at -1 until a selection is given or made, so a test can tell "never set" from the
    /// first option.
    /// </summary>
    public int Selected { get; private set; } = -1;
    public int SelectedColor { get; private set; } = -1;
    /// <summary>
    /// What came for each option, by index. A null value means answered with nothing, a missing key
    /// not answered yet.
    /// </summary>
    public Dictionary<int, SceneObject?> Answers { get; } = [];

    public void Show(bool animated)
    {
        WillShow?.Invoke(this);
        DidShow?.Invoke(this);
    }

    public void Hide(bool animated)
    {
        WillHide?.Invoke(this);
        DidHide?.Invoke(this);
    }

    /// <summary>
    /// The assignment is the argument of the call, so Selected is already changed when listeners
    /// run. With no listener the argument isn't evaluated and Selected stays as it was. Turn works
    /// the same way.
    /// </summary>
    public void Choose(int index) => ItemOptionDidChange?.Invoke(Selected = index);
    public void Turn(int color) => ColorOptionDidChange?.Invoke(SelectedColor = color);

    public void InitializeItemOptions(CreatorOptionDetail[] optionDetails, int selectedIndex)
    {
        // Must come before the new details are taken, as clearing would otherwise empty them
        // again.
        ClearAllItemOptions();
        (Details, Selected) = (optionDetails, selectedIndex);
    }

    public void RequestAll()
    {
        for (int i = 0; i < Details.Length; i++)
        {
            // The answer may come during the call or later, so it brings its own index along.
            RequestItemOption!(i, (index, thing) =>
            {
                // Add throws on an index that is already there, so an option answered twice
                // doesn't pass unnoticed. Asking for everything again needs a clearing first.
                Answers.Add(index, thing);
                // The view takes the thing under itself and destroys it when the options are
                // cleared.
                thing?.Transform.SetParent(Transform);
            });
        }
    }

    /// <summary>
    /// Takes the colours and the chosen one. Like a real wheel, the view tells when it comes to rest somewhere else, whoever has turned it.
    /// </summary>
    public void InitializeColorOptions(Color[] colors, int selectedIndex)
    {
        (Colors, SelectedColor) = (colors, selectedIndex);
        // Passes the chosen index on to the wheel. With the wheel at 0 and 2 chosen,
        // ColorOptionDidChange tells 2; the same call again is silent.
        SelectColorOption(selectedIndex, false);
    }

    public void SelectColorOption(int index, bool animated)
    {
        // Telling only of a real change keeps a controller that answers the event by selecting the
        // same colour from going round for ever. The position is stored before listeners run.
        if (index != m_WheelPosition)
            ColorOptionDidChange?.Invoke(m_WheelPosition = index);
    }

    public void SelectItemOption(int index, bool animated) => Selected = index;
    public void ItemOptionWasModified(int index) { }
    public void ClearAllColorOptions() => Colors = [];
    public void OnCharacterPreviewDidGenerate(CrewCharacter character) { }

    public void ClearAllItemOptions()
    {
        // Destroys what was handed over, so things don't pile up under the view from one list to
        // the next. An answer may be null, hence OrNull.
        foreach (SceneObject? thing in Answers.Values)
            thing.OrNull()?.Destroy();
        Answers.Clear();
        Details = [];
    }
}
