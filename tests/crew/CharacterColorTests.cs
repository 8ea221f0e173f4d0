/*
 * Follows a swatch name such as "pink" from the definition, through the swatch properties of a
 * character and its parts, to the colours that are shown. The constructor builds and wakes one
 * character with a cap for each test, and the tests then apply further properties to it, to a part
 * or to a copy. Wardrobe supplies the parts, the swatches and one swatch that arrives late, with
 * which the tests check that an overtaken choice can't win. The last test works on an applier
 * alone, without a character.
 */
using DezoCrew.Rigs;
using static DezoCrew.Rigs.CrewCharacterFactory;

namespace Tests.Crew;

/// <summary>The colours that a child chooses, on the way from a name in the definition to the picture.</summary>
public sealed class CharacterColorTests : TestSession
{
    /// <summary>
    /// What the swatches of these names have to look like. A character dressed without naming
    /// colours has pink skin and blue cloth.
    /// </summary>
    static readonly Color s_Pink = new(1, 0.7f, 0.7f), s_Brown = new(0.5f, 0.3f, 0.2f), s_Blue = new(0, 0, 1);
    readonly CrewCharacter m_Character;

    public CharacterColorTests()
    {
        // Nothing waits here, so the assembly has to be complete within the call. The character
        // still sleeps then, which is why the search includes inactive ones.
        new Wardrobe().AddFactory().Assemble(Wardrobe.Dressed("hat:cap"), null);
        m_Character = Scene.FindAnywhere<CrewCharacter>(includeInactive: true)!;
        m_Character.SceneObject.IsActive = true;
    }

    static ICrewProperty SkinOf(CrewCharacter character) => character.Find<ColorSwatchCrewCharacterProperty>()!;

    [Fact]
    public void Each_part_shows_its_own_colour_and_that_of_the_skin()
    {
        CrewPart body = GetPart(m_Character, "body")!, cap = GetPart(m_Character, "cap")!;
        Assert.Equal((s_Pink, s_Blue, s_Pink), (Wardrobe.Shown(body, Wardrobe.SkinKey), Wardrobe.Shown(cap, Wardrobe.ClothKey), Wardrobe.Shown(cap, Wardrobe.SkinKey)));
        // The skin belongs to the character and reaches every part that shows it, so the cap
        // changes along with the body while its cloth stays blue.
        SkinOf(m_Character).ApplyProperties(new() { ["skin"] = "brown" }, null);
        Assert.Equal((s_Brown, s_Blue, s_Brown), (Wardrobe.Shown(body, Wardrobe.SkinKey), Wardrobe.Shown(cap, Wardrobe.ClothKey), Wardrobe.Shown(cap, Wardrobe.SkinKey)));
    }

    /// <summary>
    /// The late red is asked for first and overtaken by brown. Its request still gets an answer, so
    /// nobody waits for ever, but it neither changes the value nor reports a change.
    /// </summary>
    [Fact]
    public void What_was_chosen_last_stays_even_if_the_choice_before_it_comes_later()
    {
        ICrewProperty skin = SkinOf(m_Character);
        List<string> told = [];
        skin.ValueDidChange += property => told.Add($"is {property.PropertyValue}");
        skin.ApplyProperties(new() { ["skin"] = Wardrobe.LateRed }, _ => told.Add("red is answered"));
        skin.ApplyProperties(new() { ["skin"] = "brown" }, _ => told.Add("brown is answered"));
        Until("both have been answered", () => told.Count == 3);
        // A red that came through after its answer would show within these frames.
        Tick(5);
        Assert.Equal(["is brown", "brown is answered", "red is answered"], told);
        Assert.Equal(s_Brown, Wardrobe.Shown(GetPart(m_Character, "body")!, Wardrobe.SkinKey));
    }

    [Fact]
    public void A_part_that_is_dressed_twice_keeps_the_second_dress()
    {
        CrewPart cap = GetPart(m_Character, "cap")!;
        ColorSwatchCrewPartProperty feather = cap.SceneObject.Add<ColorSwatchCrewPartProperty>();
        // The property finds its value by this identifier, so it must be set before the part is
        // dressed.
        feather.PropertyIdentifier = new() { Identifier = "feather" };
        int answers = 0;
        // The first dress hangs on its late cloth while its feather is ready. Neither may show
        // once the second dress is on, though both calls are answered.
        cap.Assemble(new() { Properties = new() { ["cloth"] = Wardrobe.LateRed, ["feather"] = "pink" } }, _ => answers++);
        cap.Assemble(new() { Properties = new() { ["cloth"] = "brown", ["feather"] = "blue" } }, _ => answers++);
        Until("both have been answered", () => answers == 2);
        Assert.Equal((s_Brown, "blue"), (Wardrobe.Shown(cap, Wardrobe.ClothKey), feather.PropertyValue));
    }

    [Fact]
    public void A_value_without_an_asset_takes_the_colour_away_and_one_that_is_missing_leaves_it()
    {
        ICrewProperty skin = SkinOf(m_Character);
        int answers = 0;
        // A set without the key and no set at all are both answered and leave the pink. "tartan"
        // has the key but no swatch, so the value becomes null and the body shows the key colour
        // itself.
        skin.ApplyProperties(new() { ["hair"] = "brown" }, _ => answers++);
        skin.ApplyProperties(null, _ => answers++);
        Assert.Equal((2, "pink"), (answers, skin.PropertyValue));
        skin.ApplyProperties(new() { ["skin"] = "tartan" }, _ => answers++);
        Assert.Equal(["Could not load swatch.  SwatchId:tartan, Property:skin, Part:CrewCharacter-v1"], TakeLog());
        Assert.Equal((3, null), (answers, skin.PropertyValue));
        Assert.Equal(Wardrobe.SkinKey, Wardrobe.Shown(GetPart(m_Character, "body")!, Wardrobe.SkinKey));
    }

    [Fact]
    public void A_copy_keeps_its_colours_and_then_goes_its_own_way()
    {
        CrewCharacter copy = m_Character.Copy();
        // With the original gone and two frames over, the copy can only show colours that it holds
        // itself.
        m_Character.SceneObject.Destroy();
        Tick(2);
        CrewPart cap = GetPart(copy, "cap")!;
        Assert.Equal((s_Blue, s_Pink), (Wardrobe.Shown(cap, Wardrobe.ClothKey), Wardrobe.Shown(cap, Wardrobe.SkinKey)));
        SkinOf(copy).ApplyProperties(new() { ["skin"] = "brown" }, null);
        Assert.Equal(s_Brown, Wardrobe.Shown(cap, Wardrobe.SkinKey));
    }

    /// <summary>
    /// Each target takes two vectors, and the offset counts in targets too: 2 * (0 + 3) is 6, while
    /// 2 * (6 + 3) is 18 and 2 * (2 + 12) is 28, both cut to 16.
    /// </summary>
    [Theory]
    [InlineData(0, 3, 6)]
    [InlineData(6, 3, 16)]
    [InlineData(2, 12, 16)]
    public void An_applier_writes_as_many_colours_as_fit(int offset, int targets, int expected)
    {
        ColorSwatchApplier applier = new SceneObject("scarf").Add<ColorSwatchApplier>();
        applier.MeshColorSwapOffset = offset;
        applier.ChannelTargets = [.. Enumerable.Range(1, targets).Select(static i => new ColorSwatchChannelTarget(i, new(i / 20f, 0, 0)))];
        // Too short an array and a senseless count go in on purpose: the applier has to replace
        // the first by one of 16 and overwrite the second.
        Vector4[]? vectors = new Vector4[4];
        int count = -3;
        applier.UpdateSwapColorsVectors(ref vectors, ref count);
        Assert.Equal((16, expected), (vectors!.Length, count));
        // Nothing may be written before the offset. The first target's colour, 1 / 20 = 0.05,
        // stands second in its pair, at index 13 for an offset of 6.
        Assert.Equal(default, vectors.AsSpan(0, 2 * offset).ToArray().FirstOrDefault(static vector => vector != default));
        // Without a swatch each colour stays as it is painted.
        Assert.Equal(new Color(0.05f, 0, 0), (Color)vectors[2 * offset + 1]);
    }
}
