using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoTouch;
using Tests.Crew;

namespace Tests.Playset;

/// <summary>A child takes a look at each thing in the meadow, among friends with wide hats, and puts it back.</summary>
public sealed class PutBackTests() : PackedPlayset(friends:
    [GuestTests.Make("round", "hat-sun"), GuestTests.Make("tall", "hat-sun"), GuestTests.Make("round"), GuestTests.Make("small"), GuestTests.Make("tall", "hat-sun")])
{
    [Fact]
    public void Whatever_is_let_go_where_it_stood_stands_there_again()
    {
        List<string> lost = [];
        // An apple that has been picked stays so.
        foreach ((string name, Piece piece) in Pieces.Where(static piece => HomeOf(piece.Value) != "stalk"))
        {
            Projector.ParallaxPosition = new(Math.Clamp(At(name).X + View, HalfWidth - 19.2f, 19.2f - HalfWidth), 0);
            Tick();
            foreach (float up in (float[])[0, 1.5f])
            {
                Rest();
                (Socket home, Vector2 place) = (piece.Socketable!.Socket!, piece.Moveable!.LocalPosition);
                Vector2 finger = piece.Find<TouchArea>()!.Bounds.Center.AsVector2();
                Carry(1, 15, finger, finger + new Vector2(0, up), finger, finger);
                Rest();
                if (piece.Socketable.Socket != home || Math.Abs(piece.Moveable.LocalPosition.X - place.X) > 0.2f)
                    lost.Add($"{name}, from '{home.Name}' up by {up} and back, is in '{HomeOf(piece)}'.");
            }
        }
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }
}
