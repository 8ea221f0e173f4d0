using System.Runtime.CompilerServices;
using DezoCrew.Content;
using DezoCrew.Creator;
using DezoCrew.Rigs;
using DezoCrew.Utils;
using DezoNavigation;
using static DezoCrew.CrewCharacterDefinition;

namespace Tests.Crew;

/// <summary>All that children can really choose, tried on by strangers.</summary>
public sealed class DressingRoomTests : TestSession
{
    /// <summary>By its place on the wheels.</summary>
    const int Dye = 6;

    readonly CharacterCreatorController m_Creator;
    readonly ItemView[] m_Views;

    public DressingRoomTests() : base(contentFolder: Path.Combine(AppContext.BaseDirectory, "content"))
    {
        RuntimeHelpers.RunModuleConstructor(typeof(SceneController).Module.ModuleHandle);
        foreach (string bundle in (string[])["app", "workshop", "workshop-scenes"])
            Assets.Add(Bundle.Open(Path.Combine(Session.Settings.ContentFolder, bundle)));
        Scene.Load("content/workshop/Crew.scene").Finish();
        m_Creator = Scene.FindAnywhere<CharacterCreatorController>(includeInactive: true)!;
        m_Views = [.. m_Creator.Steps.OfType<ItemStepController>().Select(static step => step.ItemView = new SceneObject("view", step.SceneObject).Add<ItemView>()).Cast<ItemView>()];
        m_Creator.SceneObject.IsActive = true;
    }

    [Fact]
    public void Every_stranger_finds_itself_in_every_step_and_can_become_anybody()
    {
        CrewCharacter? shown = null;
        m_Creator.CharacterPreviewGenerated += character => shown = character;
        for (int stranger = 0; stranger < 4; stranger++)
        {
            m_Creator.CreateNewCharacter(null);
            foreach (ItemView view in m_Views)
            {
                string step = view.SceneObject.Parent!.Name;
                Until("the character is there", () => m_Creator.CharacterPreview is not null);
                string before = m_Creator.CharacterDefinition.ToJson(true);
                view.Show(false);
                Tick(5);
                Assert.True(view.Selected >= 0, $"{step} doesn't know what it wears: {before}");
                // Whoever only looks changes nothing.
                string after = m_Creator.CharacterDefinition.ToJson(true);
                Assert.True(before == after, $"{step} made {before} into {after}");
                int count = view.Details.Length;
                Assert.True(count > 1, step);
                view.RequestAll();
                Until($"{step} shows all", () => view.Answers.Count == count);
                int chosen = Chance.Range(0, count);
                view.Choose(chosen);
                if (view.Colors.Length > 0)
                    view.Turn(Chance.Range(0, view.Colors.Length));
                Tick(20);
                view.Hide(false);
                view.Show(false);
                Assert.True(chosen == view.Selected, $"{step}: {chosen} was chosen and {view.Selected} is worn");
                view.Hide(false);
            }
        }
        foreach (ItemView view in m_Views)
            view.ClearAllItemOptions();
        Assert.Empty(TakeLog());
    }

    /// <summary>Whoever tries on a hat still has the scarf, and whoever combs the hair, too.</summary>
    [Fact]
    public void No_choice_takes_away_what_was_chosen_in_another_list()
    {
        m_Creator.CreateNewCharacter(null);
        Until("the character is there", () => m_Creator.CharacterPreview is not null);
        // Wearing something of everything: "nothing" comes first.
        foreach (ItemView view in m_Views)
            Choose(view, 1);
        foreach (ItemView changed in m_Views)
        {
            int count = Open(changed);
            for (int i = count - 1; i >= 0; i--)
            {
                Choose(changed, i);
                Assert.All(m_Views, view =>
                {
                    Open(view);
                    Assert.True(view.Selected == (view == changed ? i : 1), $"After {i} in {NameOf(changed)}, {view.Selected} is worn of {NameOf(view)}.");
                    Assert.True(view == changed || view.Colors.Length == 0 || view.SelectedColor == Dye, $"After {i} in {NameOf(changed)}, {NameOf(view)} has the colour {view.SelectedColor}.");
                });
            }
            Choose(changed, 1);
        }
    }

    /// <summary>Nobody arrives in anything that the lists don't have.</summary>
    [Fact]
    public void Whoever_has_tried_on_something_else_can_look_as_before()
    {
        for (int stranger = 0; stranger < 20; stranger++)
        {
            m_Creator.CreateNewCharacter(null);
            Until("the character is there", () => m_Creator.CharacterPreview is not null);
            foreach (ItemView view in m_Views)
            {
                string[] before = Looks();
                int count = Open(view, isToStay: true);
                (int worn, int color) = (view.Selected, view.SelectedColor);
                view.Choose((worn + 1) % count);
                Tick(5);
                view.Choose(worn);
                Tick(5);
                if (view.Colors.Length > 0)
                    view.Turn(color);
                view.Hide(false);
                Assert.Equal(before, Looks());
            }
        }

        string[] Looks() => [.. m_Creator.CharacterDefinition.Parts!.SelectMany(LooksOf).Order()];
    }

    [Fact]
    public void Every_picture_in_a_list_shows_what_its_choice_gives()
    {
        m_Creator.CreateNewCharacter(null);
        Until("the character is there", () => m_Creator.CharacterPreview is not null);
        // Bodies have clothes of their own there, and voices have no parts.
        foreach (ItemView view in m_Views[1..^1])
        {
            int count = Open(view, isToStay: true);
            view.RequestAll();
            Until($"{NameOf(view)} shows all", () => view.Answers.Count == count);
            string[][] pictures = [.. Enumerable.Range(0, count).Select(i => PartsOf(view.Answers[i]!.Find<CrewCharacter>()!))];
            IEnumerable<string> common = pictures.Aggregate(static IEnumerable<string> (all, own) => all.Intersect(own));
            Assert.Equal(count, pictures.Select(static parts => string.Join(' ', parts)).Distinct().Count());
            for (int i = 0; i < count; i++)
            {
                view.Choose(i);
                Tick(5);
                Assert.Empty(pictures[i].Except(common).Except(PartsOf(m_Creator.CharacterPreview!)));
            }
            view.Hide(false);
        }
    }

    static string NameOf(ItemView view) => view.SceneObject.Parent!.Name;
    static string[] PartsOf(CrewCharacter character) => [.. character.FindAllBelow<CrewPart>(includeInactive: true).Select(static part => part.Identifier!)];

    /// <summary>Returns how much there is to choose.</summary>
    static int Open(ItemView view, bool isToStay = false)
    {
        view.Show(false);
        int count = view.Details.Length;
        if (!isToStay)
            view.Hide(false);
        return count;
    }

    /// <summary>In the same colour, if there are any.</summary>
    void Choose(ItemView view, int option)
    {
        Open(view, isToStay: true);
        view.Choose(option);
        if (view.Colors.Length > 0)
            view.Turn(Dye);
        view.Hide(false);
        Tick(5);
    }

    /// <summary>Small fingers wait for nothing.</summary>
    [Fact]
    public void Whoever_stands_there_after_careless_play_is_who_will_be_kept()
    {
        m_Creator.CreateNewCharacter(null);
        ItemView open = m_Views[0];
        for (int touch = 1; touch <= 240; touch++)
        {
            int what = Chance.Range(0, 8);
            if (what == 0)
            {
                open.Hide(false);
                open = Chance.Pick(m_Views);
                open.Show(false);
                open.RequestAll();
            }
            else if (what < 5 && open.Details.Length > 0)
                open.Choose(Chance.Range(0, open.Details.Length));
            else if (open.Colors.Length > 0)
                open.Turn(Chance.Range(0, open.Colors.Length));
            Tick(Chance.Range(0, 4));
            if (touch % 40 > 0)
                continue;
            Tick(40);
            Assert.Equal(m_Creator.CharacterDefinition.Parts!.SelectMany(LooksOf).Order(), LooksOf(m_Creator.CharacterPreview!).Order());
        }
        open.Hide(false);
        m_Creator.CreateNewCharacter(null);
        Tick(40);
        Assert.Single(Scene.FindAllAnywhere<CrewCharacter>(includeInactive: true));
        Assert.Empty(TakeLog());
    }

    [Fact]
    public void A_list_that_nobody_touches_costs_no_memory()
    {
        m_Creator.CreateNewCharacter(null);
        ItemView hairs = m_Views[3];
        Until("the character is there", () => m_Creator.CharacterPreview is not null);
        hairs.Show(false);
        hairs.RequestAll();
        Until("all are there", () => hairs.Answers.Count == hairs.Details.Length);
        Tick(600);
        AssertCostsNoMemory(() => Tick());
    }

    /// <summary>Each part with its own colour, if it has one: the author's, unless the definition has another.</summary>
    static IEnumerable<string> LooksOf(CrewPartDefinition part)
    {
        if (string.IsNullOrEmpty(part.Identifier))
            return [];
        string? dye = DyeOf(CrewAssetCatalog.LoadSync<SceneObject>(part.Identifier)!.Find<CrewPart>()!);
        return [$"{part.Identifier} {(dye is null ? null : part.Properties?.GetValueOrDefault("cloth") ?? dye)}", .. (part.Slots ?? []).SelectMany(static slot => LooksOf(slot.Part ?? new()))];
    }

    static IEnumerable<string> LooksOf(CrewCharacter character) => character.FindAllBelow<CrewPart>(includeInactive: true).Select(static part => $"{part.Identifier} {DyeOf(part)}");

    static string? DyeOf(CrewPart part) => part.GetComponentInChildrenUntilAnother<ICrewPartProperty, CrewPart>(includeInactive: true)?.PropertyValue;
}
