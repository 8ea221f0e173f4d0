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
        Piece[] lowest = [.. Pieces.Values.Where(static piece => piece.Socketable!.Socket?.Owner is null)];
        (Piece Carrier, IPiece Passenger)[] pairs =
            [.. lowest.Select(static piece => (piece, StackUtil.FindFace(piece)!)).Where(static pair => pair.Item2 is { } passenger && passenger != pair.piece)];
        foreach (Piece piece in lowest)
            PutAway(piece);
        List<string> parted = [];
        int carried = 0;
        foreach (Socket place in Scene.FindAllAnywhere<SocketProximityPoint>().Select(static point => point.Socket!)
            .Where(static place => place.Owner is null && place.Find<EatsToys>() is null && place.FindAbove<SocketSlide>() is null).ToArray())
        {
            Projector.ParallaxPosition = new(Math.Clamp(place.Position.X + View, HalfWidth - 19.2f, 19.2f - HalfWidth), 0);
            foreach (Piece? host in (Piece?[])[null, Pieces["cat"], Pieces["DezoCrew.Pieces.CrewMember03"]])
            {
                host?.SceneObject.IsActive = true;
                if (host is not null)
                    place.Attach(host);
                Tick(60);
                foreach ((Piece carrier, IPiece passenger) in pairs)
                {
                    carrier.SceneObject.IsActive = true;
                    carrier.Floorable!.ClearFloor();
                    carrier.Moveable!.Velocity = Vector2.Zero;
                    carrier.Moveable.Position = host is null ? place.Position : FaceUtil.GetFace(host);
                    DetacherUtil.Attach(carrier);
                    carried += host is not null && carrier.Socketable!.Root == host.Socketable ? 1 : 0;
                    if (StackUtil.FindFace(carrier) != passenger)
                    {
                        parted.Add($"In {place.Transform.Parent!.Name}/{place.Name}, where {host?.SKU ?? "nobody"} is, "
                            + $"the {carrier.SKU} comes to {HomeOf(carrier)} without the {passenger.SKU}.");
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
        Assert.True(carried > 50, $"Only {carried} came onto a head.");
    }

    static void PutAway(Piece piece)
    {
        piece.Socketable!.Socket?.Detach(piece);
        piece.SceneObject.IsActive = false;
    }
}
