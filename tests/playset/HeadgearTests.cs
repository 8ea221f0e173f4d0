using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using Tests.Crew;

namespace Tests.Playset;

/// <summary>All hats of the meadow and those of friends, on every head.</summary>
public sealed class HeadgearTests() : PackedPlayset(friends:
    [GuestTests.Make("round", "hat-bobble"), GuestTests.Make("tall", "hat-crown"), GuestTests.Make("small", "hat-cap"), GuestTests.Make("small", "hat-bear"), GuestTests.Make("tall", "hat-pot")])
{
    [Fact]
    public void No_hat_hangs_in_the_eyes_of_its_wearer()
    {
        Rest();
        Piece[] wearers = [.. Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null)];
        Piece[] hats =
        [
            .. Pieces.Values.Where(static piece => piece.SKU.Contains(".Hat", StringComparison.Ordinal) || piece.SKU.StartsWith("hat-", StringComparison.Ordinal)),
            .. PieceManager.Instance!.Inventory!.Catalog.Keys.Where(static kind => kind.StartsWith("hat-", StringComparison.Ordinal))
                .Select(static kind => PieceManager.Instance.GetPiece(kind) as Piece).OfType<Piece>(),
        ];
        Assert.True(hats.Length > 8);
        foreach (Piece hat in hats)
            PutAway(hat);
        List<string> blind = [];
        foreach (Piece wearer in wearers)
        {
            foreach (Piece hat in hats)
            {
                hat.SceneObject.IsActive = true;
                wearer.Socket!.Attach(hat);
                // Until it sits still.
                Tick(30);
                foreach (Eye eye in wearer.FindAllOwn<Eye>())
                {
                    if (eye.Pupil!.Find<MeshFilter>()!.SharedMesh is not { } pupil)
                        continue;
                    Vector2[] corners = [.. pupil.Vertices.ToArray().Select(eye.Pupil.Transform.ToScenePoint).Select(static corner => corner.AsVector2())];
                    MeshRenderer[] before = [.. hat.FindAllBelow<MeshRenderer>().Where(part => part.IsVisible && part.Transform.Position.Z < wearer.Transform.Position.Z)];
                    int hidden = corners.Count(corner => before.Any(part => Covers(part, corner)));
                    if (hidden > 0)
                        blind.Add($"The {hat.SKU} hides {(float)hidden / corners.Length:0%} of the {eye.Name} of the {wearer.SKU}.");
                }
                PutAway(hat);
            }
        }
        Assert.True(blind.Count == 0, string.Join('\n', blind));
    }

    static void PutAway(Piece piece)
    {
        piece.Socketable!.Socket?.Detach(piece);
        piece.SceneObject.IsActive = false;
    }
}
