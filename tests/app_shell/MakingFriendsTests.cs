using DezoCrew.Creator;
using DezoCrew.Creator.Views;
using DezoCrew.Creator.Views.Controls;
using DezoCrew.Home;
using DezoCrew.Rigs;
using DezoCrew.Storage;

namespace Tests.AppShell;

/// <summary>From the title into an empty cabin, through the dressing room, and back to where the new friend lives.</summary>
public sealed class MakingFriendsTests : PackedGame
{
    /// <summary>That of the star.</summary>
    const int Cabin = 2;

    public MakingFriendsTests()
    {
        DeviceProfile.Current.Screen.Resize(1280, 800);
        UntilTitle(limit: 5);
        Tap("hub-crew");
        UntilIn<CrewHomeSceneController>();
        Tap(640, 520);
        UntilIn<CharacterCreatorSceneController>();
        Until("the wheel of steps is there", static () => Views.CurrentView is HubStepView { WaypointMover: { } mover } && mover.IsAtWaypoint(1));
    }

    static CharacterCreatorView Views => Current!.FindBelow<CharacterCreatorView>()!;
    static ICharacterCreator Creator => Current!.FindBelow<ICharacterCreator>()!;

    /// <summary>All there are, seen or not.</summary>
    static int People => Scene.FindAllAnywhere<CrewCharacter>(includeInactive: true).Length;

    static string? Kept
    {
        get
        {
            string? kept = null;
            CrewCharacterStorage.Load(Cabin, result => kept = result.Character.Definition?.ToJson(isPrettyFormat: false));
            return kept;
        }
    }

    void UntilIn<T>() where T : class => Until($"a child is in {typeof(T).Name}", static () => Current is T && Navigator.IsReady && Current.IsReady, limit: 20);

    /// <summary>From the upper left corner of the screen.</summary>
    void Finger(FingerPhase phase, float x, float y)
    {
        Input.Post(new FingerInput(1, phase, new(x, 800 - y)));
        Tick();
    }

    void Tap(float x, float y)
    {
        Finger(FingerPhase.Began, x, y);
        Finger(FingerPhase.Ended, x, y);
        Tick(60);
    }

    void Open(PlainItemStepView step)
    {
        Views.Show(step, animated: true);
        Until("its list is there", () => step.WaypointMover!.IsAtWaypoint(1) && step.ItemOptions.Any(static option => option is { IsPlaceholder: false, ShouldOptionLoad: false }));
    }

    [Theory]
    [InlineData("the button")]
    [InlineData("the back key")]
    [InlineData("the background")]
    public void Whichever_way_out_keeps_the_same_work(string way)
    {
        Open(Views.FindBelow<HairStepView>(includeInactive: true)!);
        string before = Creator.CharacterDefinition.ToJson(isPrettyFormat: false);
        Tap(770, 420);
        Tap(770, 580);
        string made = Creator.CharacterDefinition.ToJson(isPrettyFormat: false);
        Assert.NotEqual(before, made);
        switch (way)
        {
            case "the button":
                Tap(75, 75);
                Tap(75, 75);
                UntilIn<CrewHomeSceneController>();
                Assert.Equal([Cabin], Current!.FindAllBelow<Cabin>().Where(static cabin => cabin.IsInhabited).Select(static cabin => cabin.Index));
                break;
            case "the back key":
                Input.Post(new KeyInput(KeyCode.Escape, true));
                Tick();
                Input.Post(new KeyInput(KeyCode.Escape, false));
                UntilTitle(limit: 5);
                break;
            default:
                Session.Pause(true);
                Session.Pause(false);
                break;
        }
        Assert.Equal(made, Kept);
    }

    [Fact]
    public void A_flung_wheel_leaves_nobody_behind()
    {
        Tick(60);
        int before = People;
        foreach (ColoredItemStepView step in Views.FindAllBelow<ColoredItemStepView>(includeInactive: true))
        {
            Open(step);
            for (int fling = 0; fling < 10; fling++)
            {
                Finger(FingerPhase.Began, 1000, 300);
                for (int i = 1; i <= 5; i++)
                    Finger(FingerPhase.Moved, 1000, 300 + 50 * i);
                Finger(FingerPhase.Ended, 1000, 550);
                Tick(20);
                // Another choice while everybody is still changing colours.
                if (fling % 4 == 3)
                    Tap(770, 420);
            }
            Views.ShowCharacterHub();
            Tick(90);
            CrewCharacter seen = Assert.Single(Scene.FindAllAnywhere<CrewCharacter>());
            Assert.Equal(Current!.FindBelow<CharacterPreview>()!.PreviewCharacter, seen);
        }
        // Steps keep their lists until they are opened again; nobody in them is awake.
        Creator.EditCharacter(new(Creator.CharacterDefinition), null);
        Tick(60);
        Assert.Equal(before, People);
    }

    [Fact]
    public void Whoever_only_looks_costs_no_memory()
    {
        PlainItemStepView[] steps = Views.FindAllBelow<PlainItemStepView>(includeInactive: true);
        Assert.Equal(10, steps.Length);
        // With the hub, each view belongs to a step.
        Assert.Equal(Views.ViewOptions.Select(static option => option.StepView), Current!.FindBelow<CharacterCreatorController>()!.Steps.Select(static step => step!.View));
        Tick(240);
        AssertCostsNoMemory(() => Tick(10));
        foreach (PlainItemStepView step in steps)
        {
            Open(step);
            Tick(240);
            AssertCostsNoMemory(() => Tick(10));
        }
    }
}
