using Content.Playset;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Stagings;

namespace Tests.Playset;

/// <summary>How a playset begins.</summary>
public sealed class StagingTests : Playground
{
    StagingController m_Stagings = null!;

    private protected override void Furnish(PlaysetStage stage)
    {
        m_Stagings = stage.Supply.Stagings;
        m_Stagings.PanDistance = 4;
        stage.Supply.View.ProjectorX = 10;
        Piece crate = MakeToy("crate"), ball = MakeToy("ball");
        Stacks.AddTop(crate, Add(crate.SceneObject, "body"), new(0, 1), 3);
        stage.Supply.Add(crate);
        stage.Supply.Add(ball);
        stage.Supply.Place("crate", Floor, new(3, 0));
        stage.Supply.Place("ball", Floor, new(5, 0));
    }

    void Present(float view)
    {
        Staging staging = m_Stagings.Stagings[0];
        staging.ProjectorX = view;
        m_Stagings.PresentStaging(staging);
    }

    [Fact]
    public void Pieces_are_in_place_and_the_view_glides_to_them()
    {
        Assert.Equal(["ball", "crate"], Floor.Contents.Cast<Piece>().Select(static piece => piece.SKU).Order());
        Assert.All(Floor.Contents, piece => Assert.Equal(Ground, piece.Moveable!.Position.Y, 0.001f));
        Assert.InRange(Projector.ParallaxPosition.X, 6, 6.1f);
        Until("the view is there", () => Scenery.Velocity.Length() < 0.00001f, limit: 8);
        Assert.Equal(10, Projector.ParallaxPosition.X, 0.05f);
        m_Stagings.AttachStagedPieces();
        m_Stagings.StartPan();
        Tick();
        Assert.Equal((2, 0), (Floor.Count, Scenery.Velocity.X), (a, b) => a.Item1 == b.Item1 && Math.Abs(a.Item2 - b.Item2) < 0.001f);
        Assert.Empty(TakeLog());
    }

    /// <summary>The view can go 16 units to either side.</summary>
    [Theory]
    [InlineData(-15, -16, -15)]
    [InlineData(-20, -16, -16)]
    [InlineData(20, 12, 16)]
    public void The_way_never_leads_past_an_end(float view, float start, float end)
    {
        Tick(300);
        Present(view);
        Assert.Equal(start, Projector.ParallaxPosition.X, 0.01f);
        for (int i = 0; i < 400; i++)
        {
            Tick();
            Assert.InRange(Projector.ParallaxPosition.X, -16.01f, 16.01f);
        }
        Assert.Equal(end, Projector.ParallaxPosition.X, 0.05f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Where_no_glide_ends_the_view_is_there_at_once(float damping)
    {
        Tick(300);
        Pan.Damper!.Damping = damping;
        Present(0);
        Tick(10);
        Assert.Equal(0, Projector.ParallaxPosition.X, 0.001f);
    }

    [Fact]
    public void A_finger_ends_the_way_and_a_tilt_goes_on_beside_it()
    {
        Tick(5);
        Draw(1, new(0, 4), new(0, 4), 5);
        Vector2 held = Projector.ParallaxPosition;
        Tick(60);
        Lift(1, new(0, 4));
        Tick(60);
        Assert.Equal(held.X, Projector.ParallaxPosition.X, 0.2f);

        m_Stagings.Stagings[0].SceneObject.Add<TiltStaging>().ProjectorY = 1;
        SceneObject tilting = SceneObject.OffStage("tilt");
        TiltStagingController tilt = Author.Add<TiltStagingController>(tilting);
        tilt.PanController = Pan;
        tilting.Transform.SetParent(m_Stagings.Transform);
        Present(0);
        Assert.Equal(new(-4, -1), Projector.ParallaxPosition);
        Tick(400);
        Assert.Equal((0, 1), (Projector.ParallaxPosition.X, Projector.ParallaxPosition.Y), (a, b) => Math.Abs(a.Item1 - b.Item1) < 0.05f && Math.Abs(a.Item2 - b.Item2) < 0.05f);
    }

    [Fact]
    public void Others_can_supply_pieces_and_what_is_missing_is_told()
    {
        Piece own = AddToy("own", default);
        PieceAttacherUtil.OverrideGetPiece += kind => kind == "friend" ? own : null;
        PieceSocketMapping mapping = new SceneObject("mapping").Add<PieceSocketMapping>();
        (mapping.SKU, mapping.Socket) = ("friend", ((Piece)Floor.Contents.First(static piece => ((Piece)piece).SKU == "crate")).Socket);
        Assert.Same(own, PieceAttacherUtil.Attach(mapping));
        // The next one goes on top of what stands there, if that takes any: this one doesn't.
        Assert.True(mapping.Socket!.Contains(own));
        Assert.Equal(mapping.Socket.Position, own.Moveable!.Position);
        mapping.SKU = "nobody";
        Assert.Null(PieceAttacherUtil.Attach(mapping));
        Assert.Equal(["Could not attach mapped piece nobody"], TakeLog());
    }

    [Fact]
    public void A_piece_that_fails_doesnt_keep_the_others_out()
    {
        foreach (ISocketable piece in Floor.GetContents())
            PieceManager.Instance!.StashPiece((IPiece)piece);
        PieceAttacher attacher = m_Stagings.Stagings[0].Attacher!;
        attacher.OnWillAttach += static (mapping, _) => throw new InvalidOperationException(mapping.SKU);
        attacher.AttachMappedPieces();
        Assert.Equal(["InvalidOperationException: crate", "InvalidOperationException: ball"], TakeLog());
    }
}
