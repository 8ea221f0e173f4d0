using DezoAudio;
using DezoCore.Depth;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace Tests.Playset;

public sealed class FloorTests : Playground
{
    static void AssertNear(Vector2 expected, Vector2 actual) => Assert.Equal(0, Vector2.Distance(expected, actual), 0.0001f);

    static (Socket, FloorSegment) AddFloor(SceneObject scenery, string name, Vector2 left, Vector2 right)
    {
        SceneObject home = Add(scenery, name);
        home.Add<Layer>();
        Socket socket = home.Add<Socket>();
        FloorSegment floor = home.Add<FloorSegment>();
        Add(home, "left", left.AsVector3()).Add<Moveable>();
        Add(home, "right", right.AsVector3()).Add<Moveable>();
        return (socket, floor);
    }

    /// <summary>A step of the given velocity ends half a unit beyond a floor from (0, 0) to (10, "rise"), at x = 5.</summary>
    [Theory]
    [InlineData(0f, 0f, -1f, 0f, 0f)]
    [InlineData(0f, 2f, -1f, 2f, 0f)]
    [InlineData(0f, 0f, 1f, null, null)]
    [InlineData(0f, 1f, 0f, null, null)]
    [InlineData(5f, 0f, -1f, -0.4f, -0.2f)]
    [InlineData(5f, 0f, 1f, null, null)]
    [InlineData(-10f, 1f, 0f, null, null)]
    [InlineData(-10f, -1f, 0f, -0.5f, 0.5f)]
    public void Feet_land_only_from_above(float rise, float x, float y, float? keptX, float? keptY)
    {
        (_, FloorSegment floor) = AddFloor(Root, "floor", default, new(10, rise));
        Piece toy = AddToy("toy", new Vector2(5, rise / 2) + new Vector2(x, y) / 2, new SceneObject("nowhere").Add<Socket>());
        toy.Moveable!.Velocity = new(x, y);
        toy.Floorable!.ApplyFloor(floor);
        Assert.Equal(keptX is not null, toy.Floorable.CurrentFloor is not null);
        if (keptX is null)
            return;
        AssertNear(new(5, rise / 2), toy.Moveable.Position);
        AssertNear(new(keptX.Value, keptY!.Value), toy.Moveable.Velocity);
    }

    [Fact]
    public void A_floor_ends_where_its_points_are()
    {
        (_, FloorSegment floor) = AddFloor(Root, "floor", default, new(10, 5));
        AssertNear(new(-0.4472f, 0.8944f), floor.GetFloorAt(10.00004f).Normal);
        AssertNear(new(4, 2), floor.GetFloorAt(4).Position);
        Assert.Equal(default, floor.GetFloorAt(10.1f));
        Assert.Equal(default, floor.GetFloorBetween(new(11, 9), new(11, 0)));
        floor.RightPoint!.Position = new(0, 5);
        Assert.Equal(default, floor.GetFloorAt(0));
        floor.RightPoint.SceneObject.DestroyNow();
        Assert.Equal(default, floor.GetFloorAt(0));
    }

    [Fact]
    public void A_socket_whose_first_floor_is_anothers_has_none()
    {
        (Socket yard, FloorSegment floor) = AddFloor(Root, "yard", default, new(10, 0));
        (Socket shed, FloorSegment boards) = AddFloor(yard.SceneObject, "shed", new(2, 1), new(4, 1));
        Assert.Equal((floor, boards), (FloorSegment.FindInstance(yard), FloorSegment.FindInstance(shed)));
        floor.Socket = shed;
        boards.Socket = yard;
        Assert.Equal((null, null), (FloorSegment.FindInstance(yard), FloorSegment.FindInstance(shed)));
    }

    [Fact]
    public void Who_stands_on_a_slope_follows_it_until_lifted_or_over_the_edge()
    {
        (Socket hill, FloorSegment slope) = AddFloor(Root, "hill", new(-4, 0), new(4, 2));
        FlooredPieceDriver driver = hill.SceneObject.Add<FlooredPieceDriver>();
        (driver.Confiner, driver.Friction) = (Confiner, 0.01f);
        Piece toy = AddToy("toy", default, hill);
        int left = 0;
        toy.Floorable!.OnDidLeaveFloor += (_, _) => left++;
        toy.Floorable.SnapToFloor(slope);
        toy.Moveable!.Position += new Vector2(1, -3);
        AssertNear(new(1, 1.25f), toy.Moveable.Position);
        toy.Moveable.Position += new Vector2(0, 0.01f);
        Assert.Equal((1, null), (left, toy.Floorable.CurrentFloor));

        toy.Floorable.SnapToFloor(slope);
        toy.Moveable.Velocity = new(0.2f, 0.05f);
        Until("it lies on the ground below", () => Floor.Contains(toy) && toy.Moveable.Velocity.Length() < 0.001f);
        Assert.True(toy.Moveable.Position.X > 4);
    }

    [Fact]
    public void A_path_goes_up_and_down_and_whatever_stands_on_it_follows()
    {
        SceneObject home = Add(Root, "path");
        Socket socket = home.Add<Socket>();
        FloorPath path = home.Add<FloorPath>();
        Vector2[] points = [new(-6, 0), new(-2, 2), new(2, 0), new(6, 1)];
        foreach (Vector2 point in points)
            Add(home, "point", point.AsVector3()).Add<Moveable>();
        AssertNear(new(-4, 1), path.GetFloorAt(-4).Position);
        AssertNear(new(4, 0.5f), path.GetFloorAt(4).Position);
        Assert.Equal(default, path.GetFloorAt(7));
        // A long way through the hill meets its near side first.
        AssertNear(new(-4, 1), path.GetFloorBetween(new(-8, 1), new(8, 1)).Position);

        Piece toy = AddToy("toy", default, socket);
        toy.Floorable!.SnapToFloor(path);
        for (float x = 0; x < 5.5f; x += 0.5f)
        {
            toy.Moveable!.Position += new Vector2(0.5f, -0.3f);
            Assert.Same(path, toy.Floorable.CurrentFloor);
        }
        AssertNear(new(5.5f, 0.875f), toy.Moveable!.Position);
    }

    [Fact]
    public void What_falls_lands_on_the_first_of_several_floors()
    {
        (_, FloorSegment ground) = AddFloor(Root, "floor", new(-9, 0), new(9, 0));
        (_, FloorSegment table) = AddFloor(Root, "table", new(-2, 2), new(2, 2));
        FloorGroup all = Root.Add<FloorGroup>();
        all.Floors = [ground, table];
        Assert.Same(table, all.GetFloorBetween(new(1, 5), new(1, -1)).Floor);
        Assert.Same(ground, all.GetFloorBetween(new(1, 1), new(1, -1)).Floor);
        Assert.Same(ground, all.GetFloorAt(1).Floor);
        table.SceneObject.DestroyNow();
        Assert.Same(ground, all.GetFloorBetween(new(1, 5), new(1, -1)).Floor);
    }

    [Fact]
    public void What_stands_on_a_table_is_carried_down_as_well_as_up()
    {
        (Socket home, FloorSegment table) = AddFloor(Scenery.SceneObject, "table", new(-3, 1), new(3, 1));
        home.SceneObject.Add<DetachOnGrab>();
        foreach (float y in (float[])[3, -1])
        {
            Piece toy = AddToy("toy", new(0, 1), home);
            toy.Floorable!.SnapToFloor(table);
            Draw(1, Middle(toy), new(0, y), 20);
            Tick(30);
            Assert.Equal(y, toy.Moveable!.Position.Y, 0.6f);
            Lift(1, new(0, y));
            toy.SceneObject.Destroy();
        }
    }

    [Fact]
    public void Who_is_let_go_below_the_ground_comes_up()
    {
        Piece toy = AddToy("toy", new(3, Ground - 1.5f));
        Tick(2);
        Assert.True(Floor.Contains(toy));
        AssertNear(new(3, Ground), toy.Moveable!.Position);
    }

    [Fact]
    public void What_bounces_jumps_lower_each_time_and_lies_still()
    {
        Piece ball = AddToy("ball", new(0, Ground + 4));
        ball.SceneObject.Add<BounceOnFloor>().Bounciness = 0.6f;
        ball.Moveable!.Velocity = new(0.05f, 0);
        List<float> jumps = [];
        float before = -1;
        Until("it lies still", () =>
        {
            float speed = ball.Moveable.Velocity.Y;
            if (speed > 0 && before < 0)
                jumps.Add(speed);
            before = speed;
            return Floor.Contains(ball) && ball.Moveable.Velocity.Length() < 0.001f;
        });
        Assert.InRange(jumps.Count, 3, 6);
        Assert.Equal(jumps.OrderDescending(), jumps);
        // Pressed to the ground by a finger, it stays there.
        Draw(1, Middle(ball), Middle(ball) + new Vector2(0, 2), 10);
        Carry(1, Middle(ball), Middle(ball) - new Vector2(0, 4), 5);
        Tick(5);
        Assert.Equal((Ground, true), (ball.Moveable.Position.Y, Hand.Contains(ball)));
        Lift(1, default);
    }

    /// <summary>Legs go by it: whoever has landed stands, until it leaves.</summary>
    [Fact]
    public void Each_landing_and_each_leaving_is_told_once()
    {
        Diary told = [];
        (Socket home, FloorSegment raft) = AddFloor(Scenery.SceneObject, "raft", new(-3, 1), new(3, 1));
        Piece toy = AddToy("toy", new(0, Ground + 1));
        toy.Floorable!.OnDidApplyFloor += (_, point) => told.Add($"on {((Component)point.Floor!).Name}");
        toy.Floorable.OnDidLeaveFloor += (_, _) => told.Add("off");
        Until("it lies on the ground", () => Floor.Contains(toy));
        Draw(1, Middle(toy), new(-2, Ground - 2), 20);
        Carry(1, new(-2, Ground - 2), new(2, Ground - 2), 20);
        Assert.Equal("on ground floor", told.Take(", "));
        Carry(1, new(2, Ground - 2), new(0, 2), 20);
        Lift(1, new(0, 2));
        Assert.Equal("off", told.Take(", "));

        home.Attach(toy);
        for (int i = 0; i < 20; i++)
        {
            raft.LeftPoint!.Position += new Vector2(0, MathF.Sin(i) * 0.3f);
            toy.Floorable.SnapToFloor(raft);
            Tick();
        }
        Assert.Equal("on raft", told.Take(", "));
        toy.Floorable.SnapToFloor(Floor.FindBelow<FloorSegment>());
        Assert.Equal("off, on ground floor", told.Take(", "));
        toy.Floorable.ClearFloor();
        toy.Floorable.ClearFloor();
        Assert.Equal("off", told.Take(", "));

        // Who jumps off in the moment of landing has landed, for everyone, and then left.
        toy.SceneObject.Add<BounceOnFloor>().Bounciness = 0.5f;
        toy.Moveable!.Velocity = new(0, -1);
        toy.Floorable.OnDidApplyFloor += (_, _) => told.Add("heard late");
        toy.Floorable.SnapToFloor(raft);
        Assert.Equal("on raft, heard late, off", told.Take(", "));
    }

    [Fact]
    public void Landing_and_leaving_are_heard()
    {
        SoundClip clip = SoundClip.FromSamples("thud", new float[44100]);
        SceneObject sounds = Add(Root, "sounds"), land = Add(sounds, "land"), leave = Add(Root, "leave");
        AudioSetElement element = land.Add<AudioSetElement>();
        (element.AudioClip, element.Volume) = (clip, 1);
        sounds.Add<AudioSet>();
        SoundSource source = leave.Add<SoundSource>();
        source.Clip = clip;
        // One that works for the air and for the hand hears a toy come and go.
        Floorer floorer = Air.Find<Floorer>()!;
        Hand.Find<PieceDragger>()!.Floorer = floorer;
        (floorer.AttachAudio, floorer.DetachAudio) = (land, leave);

        Piece toy = AddToy("toy", new(0, Ground + 1));
        Until("it lies on the ground", () => Floor.Contains(toy));
        Assert.Equal((true, false), (element.IsPlaying, source.IsPlaying));
        Draw(1, Middle(toy), new(0, 0), 30);
        Assert.True(source.IsPlaying);
        Lift(1, default);
        Assert.Null(AudioUtil.PlayAudio(Root));
    }

    [Fact]
    public void The_first_of_two_feet_counts()
    {
        SceneObject toy = new("toy"), rider = Add(toy, "rider", new(0, 2, 0));
        toy.Add<Moveable>();
        rider.Add<Socketable>();
        rider.Add<FootAnchor>();
        Add(toy, "foot").Add<FootAnchor>();
        Add(toy, "second foot", Vector3.UnitX).Add<FootAnchor>();
        Add(toy, "seat", Vector3.UnitY).Add<ButtAnchor>();
        Alignable alignable = toy.Add<Alignable>();
        alignable.AlignAnchorWithPoint(alignable.GetAnchor<ButtAnchor>(), new(5, 5));
        AssertNear(new(5, 4), alignable.GetAnchor<FootAnchor>()!.Position);
        Assert.False(alignable.HasAnchor<AlignableAnchor>());
        Assert.Equal(["'toy' has more than one FootAnchor; the one on 'foot' counts."], TakeLog());
    }
}
