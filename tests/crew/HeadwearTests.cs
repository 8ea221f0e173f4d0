using DezoCrew;
using DezoCrew.Creator.Outfits;
using DezoCrew.Rigs;

namespace Tests.Crew;

/// <summary>All that can be on a head, one over the other.</summary>
public sealed class HeadwearTests : TestSession
{
    const string Choices = "content/crew/choices";

    readonly CrewCharacterFactory m_Factory;

    public HeadwearTests()
    {
        foreach (string bundle in (string[])["app", "workshop", "workshop-scenes"])
            Assets.Add(Bundle.Open(Path.Combine(AppContext.BaseDirectory, "content", bundle)));
        Scene.Load("content/workshop/Crew.scene").Finish();
        m_Factory = Scene.FindAnywhere<CrewCharacterFactory>()!;
    }

    static IOutfit[] Plain(string list) => [.. Assets.Load<OutfitCollectionInfo>($"{Choices}/{list}.asset")!.Outfits.Cast<IOutfit>()];

    static IOutfit[] Covers => [.. Assets.Load<ColoredPartOutfitCollectionSetInfo>($"{Choices}/covers.asset")!.ColoredPartOutfitCollections.Select(static cover => cover!.GetOutfit(0, null)!)];

    /// <summary>Parts and loose things on them.</summary>
    static string[] SeenOn(CrewCharacter character) =>
        [.. character.FindAllBelow<MeshRenderer>().Where(static renderer => renderer.VisibleMesh is not null).Select(static renderer => renderer.Name)];

    [Fact]
    public void Under_any_hat_a_covering_stays_and_without_the_hat_all_is_as_before()
    {
        CrewCharacterDefinition definition = CrewCharacterDefinitionUtil.CreateEmptyRigDefinition("body-round", null);
        CrewCharacter? friend = null;
        m_Factory.Assemble(definition, (_, character) => (friend = character).SceneObject.IsActive = true);
        Until("the friend is there", () => friend is not null);
        IOutfit[] hats = Plain("hats"), hairs = Plain("hair"), covers = Covers;
        foreach ((IOutfit head, IOutfit hair, IOutfit cover) in Plain("heads").SelectMany(head => hairs.SelectMany(hair => covers.Select(cover => (head, hair, cover)))))
        {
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
            Assert.Equal(bare, Wear(hats[0]));

            void AssertHair(string[] seen) =>
                Assert.True(hidesHair != seen.Any(static part => part.StartsWith("hair-", StringComparison.Ordinal)), $"{cover.Name} on {hair.Name}: {string.Join(' ', seen)}");
        }

        // Neither sunk into thick hair nor above thin hair. Puffs are beside it.
        void AssertLiesOnHair(IOutfit hair)
        {
            MeshRenderer[] seen = friend!.FindAllBelow<MeshRenderer>();
            Bounds cap = seen.Single(static part => part.Name == "cover-kippah").Bounds;
            float top = seen.Where(part => part.Name.StartsWith("hair-", StringComparison.Ordinal) && part.Bounds.Min.X < cap.Center.X && part.Bounds.Max.X > cap.Center.X)
                .Max(static part => part.Bounds.Max.Y);
            Assert.True(cap.Min.Y < top && cap.Max.Y > top - 0.15f, $"The kippah is at {cap.Min.Y} to {cap.Max.Y} on {hair.Name}, which is {top} high.");
        }

        string[] Wear(params ReadOnlySpan<IOutfit> outfits)
        {
            foreach (IOutfit outfit in outfits)
                CrewCharacterDefinitionUtil.UpdateDefinition(definition.Parts![0], OutfitUtil.GetDefinitions(outfit));
            bool isChanged = false;
            m_Factory.Retrofit(friend!, definition, (_, _) => isChanged = true);
            Until("the friend has changed", () => isChanged);
            return SeenOn(friend!);
        }
    }
}
