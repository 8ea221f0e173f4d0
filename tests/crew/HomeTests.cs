using DezoApp.Project;
using DezoCrew;
using DezoCrew.Home;
using DezoCrew.Rigs;
using DezoCrew.Storage;
using PaperTheatre;
using Tests.AppShell;
using static DezoCrew.CrewCharacterDefinition;

namespace Tests.Crew;

/// <summary>The friends' home, with somebody in the first and the last cabin and nobody between them.</summary>
public sealed class HomeTests : PackedGame
{
    readonly Cabin[] m_Cabins;

    public HomeTests()
    {
        CrewPartDefinition head = new() { Identifier = "head-soft-almond" }, body = new() { Identifier = "body-tall", Slots = [new() { Identifier = "head", Part = head }] };
        foreach (int index in (int[])[0, 4])
            CrewCharacterStorage.Save(new(index, new CrewCharacterDefinition { Parts = [body] }), null);
        TakeLog();
        UntilTitle(limit: 5);
        Beginning.OpenTitle("friends");
        UntilHome();
        m_Cabins = Current!.FindAllBelow<Cabin>();
    }

    [Fact]
    public void Who_is_at_home_looks_out_first_and_a_second_tap_leads_in()
    {
        Assert.Equal((true, false), (m_Cabins[0].IsInhabited, m_Cabins[0].IsOpen));
        Tap("cabin-sun");
        Tick(30);
        Assert.True(m_Cabins[0].IsOpen && m_Cabins[0].Friend!.SceneObject.IsActiveInTree);
        Tap("cabin-sun");
        Until("the dressing room is there", static () => Current is not CrewHomeSceneController && Navigator.IsReady);
    }

    [Fact]
    public void Whoever_looks_out_is_there_as_soon_as_the_curtain_opens()
    {
        m_Cabins[0].LookOut();
        for (int frame = 0; frame < 60; frame++)
        {
            Tick();
            Assert.Equal(m_Cabins[0].Curtain!.CurrentIndex > 0, m_Cabins[0].Friend!.SceneObject.IsActiveInTree);
        }
        Assert.Equal(m_Cabins[0].Curtain!.LastIndex, m_Cabins[0].Curtain!.CurrentIndex);
    }

    [Fact]
    public void An_empty_cabin_leads_straight_in_for_its_own_place()
    {
        Assert.Equal((false, true), (m_Cabins[3].IsInhabited, m_Cabins[3].IsOpen));
        Tap("cabin-drop");
        Until("the dressing room is there", static () => Current is not CrewHomeSceneController && Navigator.IsReady);
        Assert.Equal(3, CrewProjectConfig.CreatorConfig.SelectedCharacterIndex);
        Assert.True(CrewProjectConfig.ExitCreator!());
        UntilHome();
    }

    [Theory]
    [InlineData("cabin-sun")]
    [InlineData("cabin-drop")]
    public void A_finger_on_a_cabin_is_heard_before_it_is_lifted(string cabin)
    {
        int heard = 0;
        Session.Sound.Began += _ => heard++;
        Input.Post(new FingerInput(1, FingerPhase.Began, PlaceOf(cabin)));
        Tick();
        Assert.Equal(1, heard);
    }

    [Fact]
    public void A_curtain_with_nobody_behind_it_leads_in_as_well()
    {
        m_Cabins[0].Friend!.SceneObject.DestroyNow();
        Tap("cabin-sun");
        Until("the dressing room is there", static () => Current is not CrewHomeSceneController && Navigator.IsReady);
    }

    [Fact]
    public void Whoever_looks_out_is_answered_from_behind_the_next_curtain_and_spins_with_its_sign()
    {
        List<string> heard = [];
        Session.Sound.Began += sound => heard.Add(sound.Clip!.Name);
        Tap("cabin-sun");
        Until("the other one says hello", () => heard.Exists(static name => name.Contains("-hello-")), limit: 2);
        Assert.False(m_Cabins[4].IsOpen);

        Tap("cabin-sun-sign");
        Transform friend = m_Cabins[0].Friend!.Transform;
        Until("its back is seen", () => friend.LocalScale.X < -0.9f, limit: 1);
        Tick(600);
        Assert.Equal(1, friend.LocalScale.X, 0.01f);
    }

    /// <summary>Also one who comes out later, and whichever of two hands stays.</summary>
    [Fact]
    public void Who_is_held_is_looked_at_for_as_long()
    {
        m_Cabins[0].LookOut();
        Tick(60);
        Input.Post(new FingerInput(1, FingerPhase.Began, PlaceOf("cabin-sun")));
        Tick(60);
        m_Cabins[4].LookOut();
        Tick(180);
        CrewBehaviourCatalog held = m_Cabins[0].Friend!.FindBelow<CrewBehaviourCatalog>()!, other = m_Cabins[4].Friend!.FindBelow<CrewBehaviourCatalog>()!;
        Assert.Equal((held.Idle, other.Look), (held.RigBehaviourDriver!.Behaviour, other.RigBehaviourDriver!.Behaviour));

        Input.Post(new FingerInput(2, FingerPhase.Began, PlaceOf("cabin-sun")));
        Tick();
        Input.Post(new FingerInput(1, FingerPhase.Ended, default));
        Tick(180);
        Assert.Same(other.Look, other.RigBehaviourDriver.Behaviour);
        Input.Post(new FingerInput(2, FingerPhase.Ended, default));
        Until("it is let go", () => other.RigBehaviourDriver.Behaviour == other.Idle, limit: 1);
        Assert.True(Current is CrewHomeSceneController && Navigator.IsReady);
    }

    [Fact]
    public void Left_alone_they_look_out_by_themselves() => Until("the curtain has opened", () => m_Cabins[0].IsOpen, limit: 6);

    /// <summary>By way of the title it would be a long way back.</summary>
    [Fact]
    public void Whoever_comes_from_a_playset_goes_back_there()
    {
        Navigator.NavigateToProject();
        UntilTitle(limit: 5);
        Beginning.OpenTitle("meadow");
        Until("the meadow is there", static () => Navigator.State == ProjectNavigatorState.Content && Navigator.IsReady);
        Assert.True(CrewProjectConfig.NavigateToCrewScene!());
        UntilHome();
        Assert.True(CrewTravel.LeaveHome());
        Until("the meadow is there again", static () => Navigator.State == ProjectNavigatorState.Content && Navigator.IsReady && Current!.Name == "meadow");

        Navigator.NavigateToProject();
        UntilTitle(limit: 5);
        Beginning.OpenTitle("friends");
        UntilHome();
        CrewTravel.LeaveHome();
        UntilTitle(limit: 5);
    }

    void UntilHome() => Until("home", static () => Navigator.State == ProjectNavigatorState.Content && Navigator.IsReady && Current is CrewHomeSceneController);
}
