/*
 * Tries out, in the packed meadow, whether riders and what carries them stay together and whether
 * an empty wheelchair takes whoever is dropped on it. Both tests put the pieces away first and
 * then bring out only those that a round needs, so that nothing else is in the way. PutAway ends a
 * round by freeing the socket for the next one. Failures are gathered as sentences and reported
 * together at the end, so one run shows all the combinations that went wrong.
 */
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Trash;
using Tests.Crew;

namespace Tests.Playset;

/// <summary>Whoever comes along with what a finger holds: in each kind of wheelchair, or on a toy.</summary>
public sealed class PassengerTests() : PackedPlayset(friends:
[
    GuestTests.Make("round", wheelchair: "wheelchair-sun"), GuestTests.Make("tall", wheelchair: "wheelchair-star"), GuestTests.Make("small", wheelchair: "wheelchair-motor"),
    GuestTests.Make("tall"),
])
{
    /// <summary>Wherever they are let go, they come there together or not at all: in a free place, and before the face of whoever is there already.</summary>
    [Fact]
    public void No_place_parts_passengers_from_what_carries_them()
    {
        Rest();
        Pieces["drum"].Socket!.Attach(Pieces["rabbit"]);
        Pieces["ball"].Socket!.Attach(Pieces["pony"]);
        // Those that sit on no other piece. Their passengers stay attached and go away and come
        // back with them.
        Piece[] lowest = [.. Pieces.Values.Where(static piece => piece.Socketable!.Socket?.Owner is null)];
        (Piece Carrier, IPiece Passenger)[] pairs =
            [.. lowest.Select(static piece => (piece, StackUtil.FindFace(piece)!)).Where(static pair => pair.Item2 is { } passenger && passenger != pair.piece)];
        foreach (Piece piece in lowest)
            PutAway(piece);
        List<string> parted = [];
        int carried = 0;
        // Places on other pieces, places that swallow toys and those on a slide are left out. The
        // array is filled before the loop begins to move pieces about.
        foreach (Socket place in Scene.FindAllAnywhere<SocketProximityPoint>().Select(static point => point.Socket!)
            .Where(static place => place.Owner is null && place.Find<EatsToys>() is null && place.FindAbove<SocketSlide>() is null).ToArray())
        {
            // Adding the view turns a position on the screen into one in the scene: at view 3, a
            // place at 2 lies at 5. The clamp keeps the picture within 19.2 units either side of
            // the middle.
            Projector.ParallaxPosition = new(Math.Clamp(place.Position.X + View, HalfWidth - 19.2f, 19.2f - HalfWidth), 0);
            // Null stands for the empty place. The other two sit there first and offer their
            // heads.
            foreach (Piece? host in (Piece?[])[null, Pieces["cat"], Pieces["DezoCrew.Pieces.CrewMember03"]])
            {
                host?.SceneObject.IsActive = true;
                if (host is not null)
                    place.Attach(host);
                Tick(60);
                foreach ((Piece carrier, IPiece passenger) in pairs)
                {
                    carrier.SceneObject.IsActive = true;
                    // Floor and speed of the round before are cleared, or they could carry over
                    // into this one.
                    carrier.Floorable!.ClearFloor();
                    carrier.Moveable!.Velocity = Vector2.Zero;
                    carrier.Moveable.Position = host is null ? place.Position : FaceUtil.GetFace(host);
                    DetacherUtil.Attach(carrier);
                    // Counts the carriers that really ended up on the host, by the root of their
                    // stack.
                    carried += host is not null && carrier.Socketable!.Root == host.Socketable ? 1 : 0;
                    if (StackUtil.FindFace(carrier) != passenger)
                    {
                        parted.Add($"In {place.Transform.Parent!.Name}/{place.Name}, where {host?.SKU ?? "nobody"} is, "
                            + $"the {carrier.SKU} comes to {HomeOf(carrier)} without the {passenger.SKU}.");
                        // Put together again, or this one failure would be reported for all later
                        // places as well.
                        carrier.Socket!.Attach(passenger);
                    }
                    PutAway(carrier);
                    // Until it is heard no more.
                    Tick(12);
                }
                if (host is not null)
                    PutAway(host);
            }
        }
        Assert.True(parted.Count == 0, string.Join('\n', parted));
        // Without this the test would also pass if the hosts took nobody at all.
        Assert.True(carried > 50, $"Only {carried} came onto a head.");
    }

    /// <summary>However a finger brings them: straight along the path, or a little lower. Also where whoever pulls the cart would stand.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_is_let_go_on_an_empty_wheelchair_sits_down_in_it(bool isBeforeCart)
    {
        Rest();
        Piece[] all = [.. Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null)];
        Piece[] chairs = [.. Pieces.Values.Where(static piece => piece.SKU.Contains("Wheelchair"))];
        Assert.Equal(3, chairs.Length);
        // Read while the ball still lies on the path. Only the height is kept, as X is replaced
        // below.
        Vector2 path = At("ball");
        // This takes the riders out of their wheelchairs too, which is why the chairs are empty
        // later.
        foreach (Piece piece in Pieces.Values)
            PutAway(piece);
        Socket shaft = Scene.FindAllAnywhere<SocketSnapper>().Where(static place => place.IsOnGround).MaxBy(static place => place.Transform.Position.X)!.Find<Socket>()!;
        Projector.ParallaxPosition = new(Math.Clamp((isBeforeCart ? shaft.Position : path).X + View, HalfWidth - 19.2f, 19.2f - HalfWidth), 0);
        Tick();
        // The chair is put down 1 to the left of this, so it stands exactly at the shaft.
        // Otherwise 0 is the middle of the picture.
        path.X = isBeforeCart ? shaft.Position.X + 1 : 0;
        List<string> wrong = [];
        foreach (Piece chair in chairs)
        {
            foreach (Piece piece in all)
            {
                foreach ((bool byFace, float down) in (ReadOnlySpan<(bool, float)>)[(false, 0), (true, 0), (true, 0.25f), (false, 0.25f)])
                {
                    PutDown(chair, path.X - 1);
                    PutDown(piece, path.X + 1.5f);
                    Tick(60);
                    // Measured after both have settled, so that the finger's way ends with the
                    // piece over the chair, whether it is held by face or body.
                    Vector2 hold = byFace ? FaceUtil.GetFace(piece) : piece.Moveable!.Position, way = new(chair.Moveable!.Position.X - piece.Moveable!.Position.X, -down);
                    // The last point is given twice, so the finger rests there for 25 frames
                    // before it lifts and the piece is dropped, not thrown.
                    Carry(1, 25, hold, hold + way, hold + way);
                    Tick(30);
                    if (piece.Socketable!.Socket?.Owner != chair)
                        wrong.Add($"The {piece.SKU}, by the {(byFace ? "face" : "body")} and {down} lower, comes to {HomeOf(piece)} beside the {chair.SKU}.");
                    PutAway(piece);
                    PutAway(chair);
                    Tick(12);
                }
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        void PutDown(Piece piece, float x)
        {
            piece.SceneObject.IsActive = true;
            piece.Floorable!.ClearFloor();
            piece.Moveable!.Velocity = Vector2.Zero;
            // Half a unit above the path, from where it comes down during the frames that follow.
            piece.Moveable.Position = new(x, path.Y + 0.5f);
            SocketManager.Instance!.AirSocket!.Attach(piece);
        }
    }

    static void PutAway(Piece piece)
    {
        // Detached before it is switched off, so that its place is free. A piece without a socket
        // is only switched off.
        piece.Socketable!.Socket?.Detach(piece);
        piece.SceneObject.IsActive = false;
    }
}
