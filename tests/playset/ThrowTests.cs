/*
 * Throws and drops pieces at several screen sizes and views, and checks where they come to rest.
 * Both tests put all pieces away first and bring them out one at a time, so that none lands on
 * another. Misses are gathered in a list and reported together at the end, which shows every bad
 * case of a run and not just the first. Throw and PutAway reset the state a piece carries from one
 * case to the next.
 */
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoTouch;
using Tests.Crew;

namespace Tests.Playset;

/// <summary>Small children fling things about, and then look for them.</summary>
public sealed class ThrowTests() : PackedPlayset(friends: [GuestTests.Make("round"), GuestTests.Make("tall", wheelchair: "wheelchair-star")])
{
    [Theory]
    [InlineData(1280, 800)]
    [InlineData(2000, 900)]
    public void Whoever_is_thrown_hard_comes_down_in_sight_on_that_side(int width, int height)
    {
        // Resized before anything is measured, because HalfWidth, on which views and limits
        // depend, follows the screen.
        DeviceProfile.Current.Screen.Resize(width, height);
        Rest();
        Piece[] all = [.. Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null)];
        foreach (Piece piece in Pieces.Values)
            PutAway(piece);
        List<string> lost = [];
        foreach (Piece piece in all)
        {
            piece.SceneObject.IsActive = true;
            // From either end of the scene, and from its middle.
            foreach (int place in (ReadOnlySpan<int>)[-1, 0, 1])
            {
                // Along the ground, at a slant and almost straight up.
                foreach (Vector2 way in (ReadOnlySpan<Vector2>)[new(7, 0), new(6, 3), new(4, 6), new(1, 6)])
                {
                    foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                    {
                        // Keeps the edge of the view at 19.2 from the middle. With a HalfWidth of
                        // 8 the view would stand at -11.2, 0 and 11.2.
                        Projector.ParallaxPosition = new(place * (19.2f - HalfWidth), 0);
                        // The throw is centred on the view, and side mirrors only its x. For (6,
                        // 3) to the right it runs from (-3, -2.5) to (3, 0.5).
                        Vector2 start = new(-side * way.X / 2, -2.5f), end = start + way * new Vector2(side, 1);
                        Throw(piece, start, end);
                        float x = piece.Moveable!.Position.X;
                        // Lost is who rests more than half a unit outside the picture, or more
                        // than one unit back from where the finger let go. Multiplying by side
                        // makes one test do for both directions: let go at -3 to the left and
                        // resting at -1.5 gives 1.5 * -1 = -1.5, which is too far back.
                        if (Math.Abs(x) > HalfWidth + 0.5f || (x - end.X) * side < -1)
                            lost.Add($"From {place}, the {piece.SKU} is thrown {end - start} to {end.X}, and comes down at {x}, in {HomeOf(piece)}.");
                    }
                }
            }
            PutAway(piece);
        }
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }

    /// <summary>Onto a slide, too, which takes them on.</summary>
    [Theory]
    [InlineData(1280, 800)]
    [InlineData(1024, 768)]
    [InlineData(2000, 900)]
    public void Whoever_falls_from_the_sky_stays_in_the_picture(int width, int height)
    {
        DeviceProfile.Current.Screen.Resize(width, height);
        Rest();
        Piece[] all = [.. ((string[])["bear", "ball"]).Select(kind => Pieces[kind])];
        foreach (Piece piece in Pieces.Values)
            PutAway(piece);
        List<string> lost = [];
        foreach (Piece piece in all)
        {
            piece.SceneObject.IsActive = true;
            // Sweeps the view from one end of the scene to the other, so that each drop meets
            // different scenery near the edges.
            for (float view = HalfWidth - 19.2f; view <= 19.2f - HalfWidth; view += 0.8f)
            {
                Projector.ParallaxPosition = new(view, 0);
                Tick();
                // Where whoever is thrown hard to either side comes down.
                foreach (float x in (ReadOnlySpan<float>)[0.5f - HalfWidth, 1 - HalfWidth, HalfWidth - 1, HalfWidth - 0.75f, HalfWidth - 0.5f])
                {
                    // The piece still rests where the last drop left it. It has to leave its floor
                    // and go into the air before it is placed, and its old speed must not carry
                    // over.
                    piece.Floorable!.ClearFloor();
                    SocketManager.Instance!.AirSocket!.Attach(piece);
                    piece.Moveable!.Position = new(x, 4);
                    piece.Moveable.Velocity = Vector2.Zero;
                    Tick(200);
                    // On the water they still drift a little.
                    if (Math.Abs(piece.Moveable.Position.X) > HalfWidth + 0.8f)
                        lost.Add($"At {view}, the {piece.SKU} falls from {x}, and goes on to {piece.Moveable.Position.X}, in {HomeOf(piece)}.");
                }
            }
            PutAway(piece);
        }
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }

    /// <summary>Within a tenth of a second.</summary>
    void Throw(Piece piece, Vector2 start, Vector2 end)
    {
        piece.Floorable!.ClearFloor();
        // Moves the piece by the distance between the middle of its touch area and the start,
        // since its position needn't be that middle. The finger then surely lands on it.
        piece.Moveable!.Position += start - piece.Find<TouchArea>()!.Bounds.Center.AsVector2();
        SocketManager.Instance!.AirSocket!.Attach(piece);
        piece.Moveable.Velocity = Vector2.Zero;
        Carry(1, 6, start, end);
        // Being out of air and hand isn't enough, as a piece can still slide where it landed; its
        // speed has to die down before its place is read.
        Until($"the {piece.SKU} has come down", () => HomeOf(piece) is not ("air" or "hand") && piece.Moveable.Velocity.Length() < 0.002f);
    }

    static void PutAway(Piece piece)
    {
        // Leaves its socket before it is switched off, so no socket goes on holding an inactive
        // piece. A piece in no socket is fine.
        piece.Socketable!.Socket?.Detach(piece);
        piece.SceneObject.IsActive = false;
    }
}
