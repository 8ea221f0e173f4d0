/*
 * Sets up the random making of characters: for each build in Bodies it pairs the body part with
 * the skin, hair and voice values to draw from, and with the groups of worn things that may be
 * added.
 */
using DezoCrew.Creator;

namespace Content.Crew;

/// <summary>What chance may make of a character. Everybody has a head, hair and clothes; all else is rarer.</summary>
static class Strangers
{
    public static RandomCharacter AddTo(SceneObject place)
    {
        RandomCharacter chance = Author.Add<RandomCharacter>(place);
        // The number before each group is its chance: 1 for head shape, hair and clothes, so
        // nobody lacks them, and 0.28 for a hat, or about 28 characters in 100. Clothes are listed
        // per build, since ClothesFor depends on it.
        chance.RigConfigs = [.. Bodies.Builds.Select(static build => new RigRandomizationData(
            PartShelf.Of(Bodies.IdentifierOf(build)),
            [new(Palettes.Property(Palettes.Skin), Palettes.Of(Palettes.Skin)), new(Palettes.Property(Palettes.Hair), Palettes.Of(Palettes.Hair))],
            new(Voices.PropertyName, [.. Voices.Names.Select(Voices.Of)]),
            [
                new(1, Choices.Plain(Choices.HeadShapes)), new(1, Choices.Plain(Choices.Hair)), new(1, Choices.AllOf(Choices.ClothesFor(build))),
                new(0.5f, Choices.Plain(Choices.SkinFeatures)), new(0.4f, Choices.AllOf(Choices.Glasses)), new(0.35f, Choices.AllOf(Choices.Covers)), new(0.28f, Choices.Plain(Choices.HatsOnHair)),
            ]))];
        return chance;
    }
}
