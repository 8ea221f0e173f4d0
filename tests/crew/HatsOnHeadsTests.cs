/*
 * Checks by touch points that a worn hat neither takes the finger from its wearer's eyes nor loses
 * its own. Hats are first collected in m_Hats, from newly assembled friends and from the stock,
 * and Take parks them inactive. Then they are put one at a time on each piece that has a face
 * anchor, and points on the screen are tried against the touch areas. Misses are gathered, so that
 * one run reports them all.
 */
using Content.Crew;
using DezoCrew.Playset;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoTouch;
using Tests.Playset;

namespace Tests.Crew;

/// <summary>Every hat on every head in the meadow: those of friends, and those that lie about there.</summary>
public sealed class HatsOnHeadsTests() : PackedPlayset(friends: [GuestTests.Make("round"), GuestTests.Make("tall"), GuestTests.Make("small")])
{
    readonly List<Piece> m_Hats = [];

    [Fact]
    public void A_finger_on_the_eyes_takes_the_wearer_and_one_on_the_hat_the_hat()
    {
        Rest();
        // The last piece found below a new friend is taken to be its hat.
        foreach (string hat in Headwear.Hats)
            Scene.FindAnywhere<PlaysetCrewRoster>()!.Factory!.Assemble(GuestTests.Make("small", $"hat-{hat}"), (_, friend) => Take(friend.FindAllBelow<Piece>(includeInactive: true)[^1]));
        // This has to come before hats from the stock are added, or the count would no longer
        // match.
        Until("friends have brought their hats", () => m_Hats.Count == Headwear.Hats.Count());
        PieceInventory stock = Scene.FindAnywhere<PieceInventory>()!;
        foreach ((string kind, PieceInventoryEntry entry) in stock.Catalog.Where(static kind => kind.Key.StartsWith("hat-", StringComparison.Ordinal)))
        {
            entry.Supply++;
            Take((Piece)stock.GetPiece(kind)!);
        }

        List<string> wrong = [];
        foreach ((string who, Piece wearer) in Pieces.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece.Value) is not null))
        {
            Arrange((who, 11.1f));
            foreach (Piece hat in m_Hats)
            {
                hat.SceneObject.IsActive = true;
                // From anywhere else it would have to glide there first.
                hat.Moveable!.Position = wearer.Socket!.Position;
                wearer.Socket.Attach(hat);
                // Until it has settled.
                Tick(30);
                foreach (Transform eye in wearer.FindOwn<Face>()!.FindAllBelow<Transform>().Where(static part => part.Name == "pupil"))
                    Check(eye.Find<MeshRenderer>()!.Bounds.Center, wearer, "eyes");
                // Flaps and cords hang down beside the face.
                Bounds whole = hat.Find<TouchArea>()!.Bounds;
                Check(whole.Center + new Vector3(0, whole.Extents.Y / 2, 0), hat, "hat");
                // From ear to ear, no finger finds nobody.
                Bounds body = wearer.Find<TouchArea>()!.Bounds;
                Vector3 eyes = wearer.FindOwn<Face>()!.Transform.Position;
                // Ten points, from 5 % to 95 % of the width of the body, at the height of the
                // face.
                for (float part = 0.05f; part < 1; part += 0.1f)
                {
                    Vector3 point = Camera.Main!.SceneToScreen(eyes with { X = float.Lerp(body.Min.X, body.Max.X, part) });
                    if (!PieceTouchArea.All.Any(area => area.HitTest(point)))
                        wrong.Add($"On {who} with {hat.SKU}, a finger beside the eyes finds nobody.");
                }
                // The socket has to be free for the next hat, and a hat left active could still
                // catch its finger.
                wearer.Socket.Detach(hat);
                hat.SceneObject.IsActive = false;

                void Check(Vector3 place, Piece meant, string touched)
                {
                    Vector3 point = Camera.Main!.SceneToScreen(place);
                    // Where areas overlap, the highest priority gets the finger. If none is hit,
                    // taken is null, which counts as wrong, too.
                    Piece? taken = PieceTouchArea.All.Where(area => area.HitTest(point)).MaxBy(static area => area.Priority)?.Find<Piece>();
                    if (taken != meant)
                        wrong.Add($"On {who} with {hat.SKU}, a finger on the {touched} takes {taken?.SKU}.");
                }
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    void Take(Piece hat)
    {
        hat.SceneObject.IsActive = false;
        hat.Transform.SetParent(null, keepScenePosition: true);
        m_Hats.Add(hat);
    }
}
