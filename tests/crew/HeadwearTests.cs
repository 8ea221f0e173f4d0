/*
 * Puts heads, hair, coverings and hats on a friend in the workshop scene and examines the parts
 * that are seen then. Make builds a new friend from an empty definition, and Wear changes that
 * same friend; both write into m_Definition with Choose and wait for the factory's callback.
 * Choices stay there, so a test names only what changes. The first entry in the list of hats
 * stands for no hat. All tests but the first gather what is wrong and assert at the end.
 */
using DezoCrew;
using DezoCrew.Creator.Outfits;
using DezoCrew.Rigs;
using DezoPlayset.Core;
using DezoPlayset.Rigs;

namespace Tests.Crew;

/// <summary>All that can be on a head, one over the other.</summary>
public sealed class HeadwearTests : TestSession
{
    const string Choices = "content/crew/choices";

    readonly CrewCharacterFactory m_Factory;
    CrewCharacterDefinition m_Definition = null!;
    CrewCharacter? m_Friend;

    public HeadwearTests()
    {
        foreach (string bundle in (string[])["app", "workshop", "workshop-scenes"])
            Assets.Add(Bundle.Open(Path.Combine(AppContext.BaseDirectory, "content", bundle)));
        Scene.Load("content/workshop/Crew.scene").Finish();
        m_Factory = Scene.FindAnywhere<CrewCharacterFactory>()!;
    }

    static IOutfit[] Plain(string list) => [.. Assets.Load<OutfitCollectionInfo>($"{Choices}/{list}.asset")!.Outfits.Cast<IOutfit>()];

    /// <summary>
    /// One outfit for each covering, from index 0 of its collection, so that colours add no
    /// combinations.
    /// </summary>
    static IOutfit[] Covers => [.. Assets.Load<ColoredPartOutfitCollectionSetInfo>($"{Choices}/covers.asset")!.ColoredPartOutfitCollections.Select(static cover => cover!.GetOutfit(0, null)!)];

    /// <summary>Parts and loose things on them.</summary>
    static string[] SeenOn(CrewCharacter character) =>
        [.. character.FindAllBelow<MeshRenderer>().Where(static renderer => renderer.VisibleMesh is not null).Select(static renderer => renderer.Name)];

    [Fact]
    public void Under_any_hat_a_covering_stays_and_without_the_hat_all_is_as_before()
    {
        Make("round");
        IOutfit[] hats = Plain("hats"), hairs = Plain("hair"), covers = Covers;
        foreach ((IOutfit head, IOutfit hair, IOutfit cover) in Plain("heads").SelectMany(head => hairs.SelectMany(hair => covers.Select(cover => (head, hair, cover)))))
        {
            // Hair is seen without a covering and with a kippah; the others hide it, under a hat
            // as well.
            bool hidesHair = cover.Name is not ("none-cover" or "cover-kippah");
            string[] bare = Wear(head, hair, cover, hats[0]);
            AssertHair(bare);
            if (cover.Name == "cover-kippah")
                AssertLiesOnHair(hair);
            foreach (IOutfit hat in hats[1..])
            {
                string[] seen = Wear(hat);
                AssertHair(seen);
                Assert.Contains(seen, part => part.StartsWith(hat.Name!, StringComparison.Ordinal));
                // A small cap is below it, and a knot would look out.
                Assert.Equal(hidesHair, seen.Any(static part => part.StartsWith("cover-", StringComparison.Ordinal)));
                Assert.DoesNotContain("cover-wrap-knot", seen);
            }
            // The order of the names counts, too, so parts have to come back where they were.
            Assert.Equal(bare, Wear(hats[0]));

            void AssertHair(string[] seen) =>
                Assert.True(hidesHair != seen.Any(static part => part.StartsWith("hair-", StringComparison.Ordinal)), $"{cover.Name} on {hair.Name}: {string.Join(' ', seen)}");
        }

        // Neither sunk into thick hair nor above thin hair. Puffs are beside it.
        void AssertLiesOnHair(IOutfit hair)
        {
            MeshRenderer[] seen = m_Friend!.FindAllBelow<MeshRenderer>();
            Bounds cap = seen.Single(static part => part.Name == "cover-kippah").Bounds;
            // Only hair that spans the middle of the cap counts. If none does, Max throws, and the
            // test fails.
            float top = seen.Where(part => part.Name.StartsWith("hair-", StringComparison.Ordinal) && part.Bounds.Min.X < cap.Center.X && part.Bounds.Max.X > cap.Center.X)
                .Max(static part => part.Bounds.Max.Y);
            // With hair 1.00 high, a cap from 0.95 to 1.10 passes. One that begins at 1.02 floats,
            // and one from 0.70 to 0.80 is sunk, as its top is below 0.85.
            Assert.True(cap.Min.Y < top && cap.Max.Y > top - 0.15f, $"The kippah is at {cap.Min.Y} to {cap.Max.Y} on {hair.Name}, which is {top} high.");
        }
    }

    /// <summary>What is below a hat may hang down or look out beside it, but not stand up behind its brim, as if it had come through.</summary>
    [Fact]
    public void Nothing_below_a_hat_looks_out_above_it()
    {
        // In the gaps of a crown, a little hair is seen.
        const float Gap = 0.05f;
        Make("round");
        IOutfit[] hats = Plain("hats")[1..], hairs = Plain("hair"), covers = Covers;
        Wear(Plain("heads")[0]);
        List<string> wrong = [];
        foreach ((IOutfit hair, IOutfit cover, IOutfit hat) in hairs.SelectMany(hair => covers.SelectMany(cover => hats.Select(hat => (hair, cover, hat)))))
        {
            Wear(hair, cover, hat);
            float[] below = TopsOf("hair-", "cover-"), above = TopsOf("hat-");
            float most = 0;
            for (int i = 1; i < above.Length - 1; i++)
            {
                // The side of a hat may be steep, and beside the hat anything may be.
                float[] near = above[(i - 1)..(i + 2)];
                // Columns that the hat doesn't reach hold negative infinity, and are skipped along
                // with their neighbours. Otherwise the highest of three counts: with a hat at
                // 1.00, 1.10 and 1.30, hair at 1.32 looks out by 0.02, which is allowed, and hair
                // at 1.40 by 0.10, which isn't.
                if (near.All(float.IsFinite))
                    most = Math.Max(most, below[i] - near.Max());
            }
            if (most > Gap)
                wrong.Add($"{hair.Name} and {cover.Name} look out {most:0.00} above {hat.Name}.");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        // How high the parts with such names reach, from the left to the right.
        float[] TopsOf(params string[] names)
        {
            // 81 columns reach from 2 left of the friend's middle to 2 right of it. Parts have to
            // be within that, or the index leaves the array.
            const float Step = 0.05f;
            const int Half = 40;
            float[] tops = new float[2 * Half + 1];
            Array.Fill(tops, float.NegativeInfinity);
            float middle = m_Friend!.Transform.Position.X;
            foreach (MeshRenderer part in m_Friend.FindAllBelow<MeshRenderer>())
            {
                if (part.VisibleMesh is not { } mesh || !names.Any(name => part.Name.StartsWith(name, StringComparison.Ordinal)))
                    continue;
                Vector3[] places = PlacesOf(part);
                MeshIndices triangles = mesh.Indices;
                // Each index begins an edge, and the third of a triangle leads back to the first:
                // 3 to 4, 4 to 5, 5 to 3. Edges are enough, as a triangle is highest on one of
                // them in any column.
                for (int i = 0; i < triangles.Length; i++)
                {
                    Vector3 a = places[triangles[i]], b = places[triangles[i % 3 == 2 ? i - 2 : i + 1]];
                    if (a.X > b.X)
                        (a, b) = (b, a);
                    // From 1.00 high at 0.12 to 1.20 high at 0.22, with the middle at 0, an edge
                    // crosses columns 3 and 4 at heights of 1.06 and 1.16. An upright edge crosses
                    // none, so nothing is divided by zero.
                    for (int column = (int)MathF.Ceiling((a.X - middle) / Step); column * Step + middle < b.X; column++)
                        tops[column + Half] = Math.Max(tops[column + Half], float.Lerp(a.Y, b.Y, (column * Step + middle - a.X) / (b.X - a.X)));
                }
            }
            return tops;
        }
    }

    /// <summary>Hats and coverings hide hair and each other. What is hidden doesn't move with the head, and has to lie on it again when it is seen.</summary>
    [Fact]
    public void On_a_head_that_swings_everything_comes_and_goes_straight()
    {
        IOutfit[] hats = Plain("hats"), covers = Covers;
        List<string> wrong = [];
        foreach ((IOutfit hair, IOutfit cover) in Plain("hair").SelectMany(hair => covers.Select(cover => (hair, cover))))
        {
            Make("round", Plain("heads")[0], hair, cover);
            MoveableDock head = m_Friend!.FindAllBelow<MoveableDock>().Single(static joint => joint.Name == "head");
            foreach (IOutfit next in (IOutfit[])[hats[1], hats[0], covers[0], hats[1], cover, hats[0]])
            {
                // The change has to come while the head is swinging, or a part that kept an old
                // angle would go unnoticed.
                head.Find<RotationSpring>()!.ApplyForce(new(0.5f, 0));
                Tick(5);
                Wear(next);
                foreach (CrewPart part in m_Friend.FindAllBelow<CrewPart>().Where(part => part.MoveableAnchors.Any(anchor => anchor!.Dock == head)))
                {
                    // Seen from the head, a part that follows it has X 0 at any angle. Its height
                    // isn't checked.
                    Vector2 place = head.InverseTransformPoint(part.Transform.Position.AsVector2());
                    float angle = Angles.Difference(head.Transform.Angles.Z, part.Transform.Angles.Z);
                    if (Math.Abs(angle) > 0.1f || Math.Abs(place.X) > 0.001f)
                        wrong.Add($"{next.Name} came to {hair.Name} and {cover.Name}: {part.Identifier} is turned by {angle:0.0}° and {place.X:0.000} beside the middle.");
                }
            }
            // Make only forgets the previous friend, so without this they would pile up in the
            // scene.
            m_Friend.SceneObject.Destroy();
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>A scarf falls over the shoulders, and a raised arm is behind it. Only finger tips may vanish for a moment, when the arm swings out.</summary>
    [Theory]
    [InlineData("round")]
    [InlineData("tall")]
    [InlineData("small")]
    public void Whoever_waves_shows_the_open_hand(string build)
    {
        Make(build);
        Wear(Plain("heads")[0]);
        CrewBehaviourCatalog moods = m_Friend!.FindBelow<CrewBehaviourCatalog>()!;
        RaisedArm arm = m_Friend.FindAllBelow<RaisedArm>().Last();
        List<string> hidden = [];
        foreach (IOutfit cover in Covers)
        {
            Wear(cover);
            moods.RigBehaviourDriver!.Behaviour = moods.PositiveFaceReaction;
            Until("the arm is up", () => arm.IsRaised, limit: 0.6f);
            // Until it sinks.
            for (int frame = 0; frame < 66; frame += 3, Tick(3))
            {
                Vector3[] hand = [.. arm.OpenHand!.FindAllBelow<MeshRenderer>().SelectMany(PlacesOf)];
                // A smaller Z is nearer to the viewer. The arm's own parts don't count, and a
                // point behind two parts counts twice.
                int covered = m_Friend.FindAllBelow<MeshRenderer>()
                    .Where(part => part.VisibleMesh is not null && part.Transform.Position.Z < arm.Transform.Position.Z && !part.Transform.IsPartOf(arm.Transform))
                    .Sum(part => hand.Count(point => IsCovered(point, PlacesOf(part), part.VisibleMesh!.Indices)));
                // Cloth that falls over the shoulders also hides where the arm begins, or that would lie on the chin.
                if (cover.Name!.Contains("scarf") && arm.Transform.Position.Z < FindHead().Transform.Position.Z)
                    hidden.Add($"With {cover.Name}, the arm is before the face.");
                // A quarter may be hidden, rounded down: of 42 points, 10 pass and 11 don't. No
                // points at all means that no open hand is shown, which fails as well.
                if (hand.Length == 0 || covered > hand.Length / 4)
                    hidden.Add($"With {cover.Name}, {covered} of {hand.Length} points are hidden {frame} frames after the arm is up.");
            }
            // Were the arm still up, the wait for the next covering would end at once, in the
            // middle of the old wave.
            moods.RigBehaviourDriver.Behaviour = moods.Idle;
            Until("the arm is down", () => !arm.IsRaised, limit: 1);
        }
        Assert.True(hidden.Count == 0, string.Join('\n', hidden));

        MeshRenderer FindHead() => m_Friend!.FindAllBelow<MeshRenderer>().First(static part => part.Name.StartsWith("head-", StringComparison.Ordinal));

        static bool IsCovered(Vector3 point, Vector3[] places, MeshIndices triangles)
        {
            for (int i = 0; i < triangles.Length; i += 3)
            {
                (Vector3 a, Vector3 b, Vector3 c) = (places[triangles[i]] - point, places[triangles[i + 1]] - point, places[triangles[i + 2]] - point);
                (float ab, float bc, float ca) = (a.X * b.Y - a.Y * b.X, b.X * c.Y - b.Y * c.X, c.X * a.Y - c.Y * a.X);
                // Corners are relative to the point, and each product tells on which side of an
                // edge it lies, by X and Y alone. Equal signs mean inside, whichever way the
                // triangle is wound. Corners at (-1, -1), (1, -1) and (0, 1) give 2, 1 and 1, so
                // the point is covered. Right on an edge, a product is 0, and it isn't.
                if (ab > 0 && bc > 0 && ca > 0 || ab < 0 && bc < 0 && ca < 0)
                    return true;
            }
            return false;
        }
    }

    /// <summary>
    /// Keeps the order of the vertices, so that the indices of the mesh still fit. The part must
    /// have a visible mesh.
    /// </summary>
    static Vector3[] PlacesOf(MeshRenderer part) => [.. part.VisibleMesh!.Vertices.ToArray().Select(part.Transform.ToScenePoint)];

    void Make(string build, params ReadOnlySpan<IOutfit> outfits)
    {
        m_Definition = CrewCharacterDefinitionUtil.CreateEmptyRigDefinition($"body-{build}", null);
        Choose(outfits);
        // Cleared before the factory starts, or the wait below would be content with the previous
        // friend.
        m_Friend = null;
        m_Factory.Assemble(m_Definition, (_, character) => (m_Friend = character).SceneObject.IsActive = true);
        Until("the friend is there", () => m_Friend is not null);
    }

    /// <summary>
    /// Needs a friend from Make. It waits for the callback, so whatever is measured afterwards
    /// belongs to the new outfit.
    /// </summary>
    string[] Wear(params ReadOnlySpan<IOutfit> outfits)
    {
        Choose(outfits);
        bool isChanged = false;
        m_Factory.Retrofit(m_Friend!, m_Definition, (_, _) => isChanged = true);
        Until("the friend has changed", () => isChanged);
        return SeenOn(m_Friend!);
    }

    /// <summary>
    /// What an outfit doesn't replace stays as chosen before, which is why Wear can be given a
    /// single hat.
    /// </summary>
    void Choose(ReadOnlySpan<IOutfit> outfits)
    {
        foreach (IOutfit outfit in outfits)
            CrewCharacterDefinitionUtil.UpdateDefinition(m_Definition.Parts![0], OutfitUtil.GetDefinitions(outfit));
    }
}
