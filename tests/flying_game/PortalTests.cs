using DezoEngine;
using Quillory.Actions.Portals;
using Quillory.Flows;
using Quillory.Players;

namespace Tests.FlyingGame;

public sealed class PortalTests : ActionStage
{
    static readonly Vector3 s_Other = new(45, 6, 0), s_OtherHole = new(0, 4, 0);

    PortalController Build(Vector3 at, string? disappear, string? appear, int exit = 4, bool hasLoader = true, PortalController? other = null, bool isItsOwnExit = false)
    {
        SceneObject root = new("portal", Contents) { IsActive = false }, container = new("Container", root);
        root.Transform.Position = at;
        PortalController portal = root.Add<PortalController>();
        portal.OtherPortalController = isItsOwnExit ? portal : other;
        if (hasLoader)
            AddExtent<PortalLoader>(root);
        container.Add<MeshSet>();
        AddBook(new("Poster", container), 1, 1);
        SceneObject going = new("Disappear", container), coming = new("Appear", container);
        going.Add<FixedFlow>();
        coming.Add<FixedFlow>();
        AddPlace(going, "Element1", disappear);
        if (isItsOwnExit)
            AddPlace(going, "Element2", disappear, offset: s_OtherHole);
        AddPlace(coming, "Element1", appear, exit);
        root.IsActive = true;
        Tick(2);
        return portal;
    }

    void Travel(PortalController from, Vector3 to)
    {
        FlyInto(from.Transform.Position, "it is swallowed", () => Player.State == PlayerState.Snapping);
        Until("it is out again", () => IsFree, limit: 15);
        // The way out is 3 m beside the portal.
        Assert.Equal(to.X + 3, Player.Transform.Position.X, 0.1f);
    }

    [Theory]
    [InlineData("10", "10", 4, true)]
    [InlineData("10", "10", 99, true)]
    [InlineData("1", "1", -1, true)]
    [InlineData(null, null, 4, true)]
    [InlineData("10", "10", 4, false)]
    [InlineData("10", "missing", 4, false)]
    public void What_one_swallows_comes_out_of_the_other(string? disappear, string? appear, int exit, bool hasExitLoader)
    {
        PortalController exitPortal = Build(s_Other, "10", appear, exit, hasExitLoader), entry = Build(Entry, disappear, "10", other: exitPortal);
        for (int round = 0; round < 2; round++)
        {
            Travel(entry, s_Other);
            Until("both are ready", () => (entry.State, exitPortal.State) == (PortalState.Idle, PortalState.Idle));
        }
        TakeLog();
    }

    [Theory]
    [InlineData(PortalState.DisappearSnap)]
    [InlineData(PortalState.DisappearTrapped)]
    public void It_swallows_also_when_it_went_out_of_sight(PortalState moment)
    {
        PortalController exitPortal = Build(s_Other, "10", "10"), entry = Build(Entry, "20", "10", other: exitPortal);
        FlyInto(Entry, "it is on its way", () => entry.State == moment);
        Show(entry, isSeen: false);
        Show(exitPortal, isSeen: false);
        Until("it is out again", () => IsFree, limit: 15);
        Assert.Equal(s_Other.X + 3, Player.Transform.Position.X, 0.1f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void One_without_a_way_out_gives_back_what_it_took(bool hasAppearance)
    {
        SceneObject bare = new("bare", Contents) { IsActive = false };
        if (hasAppearance)
        {
            SceneObject coming = new("Appear", new SceneObject("Container", bare));
            coming.Add<FixedFlow>();
            new SceneObject("Element1", coming).Add<FlowElement>();
        }
        PortalController exit = bare.Add<PortalController>();
        bare.IsActive = true;
        Travel(Build(Entry, "10", "10", other: exit), Entry);
    }

    [Fact]
    public void One_that_leads_to_itself_swallows_at_each_of_its_holes()
    {
        Travel(Build(Entry, "10", "10", isItsOwnExit: true), Entry);
        FlyInto(Entry + s_OtherHole, "the other hole swallows it, too", () => Player.State == PlayerState.Snapping);
    }

    [Fact]
    public void A_mere_exit_swallows_nobody()
    {
        PortalController portal = Build(Entry, "10", "10");
        Player.Move(Entry);
        Play(3);
        Assert.Equal((PortalState.Idle, PlayerState.Idle), (portal.State, Player.State));
    }
}
