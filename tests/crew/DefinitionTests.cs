using System.Text.Json;
using DezoCrew;
using static DezoCrew.CrewCharacterDefinition;
using static DezoCrew.CrewCharacterDefinitionUtil;

namespace Tests.Crew;

public sealed class DefinitionTests : TestSession
{
    const string Zoe = """{"version":1,"parts":[{"partId":"chair","note":"Mount Part","properties":[{"name":"frame","value":"red"}],"slots":[{"slotId":"seat","note":null,"part":"""
        + """{"partId":"body","note":"for \"Zoë\" <1> 猫","properties":[],"slots":[{"slotId":"hat","note":"","part":"""
        + """{"partId":"cap","note":null,"properties":[{"name":"b","value":null},{"name":"a","value":"2"}],"slots":[]}},"""
        + """{"slotId":"glasses","note":null,"part":null}]}}]}],"properties":[{"name":"voice","value":"low"},{"name":"skin","value":"7"}]}""";

    [Fact]
    public void A_character_comes_back_from_its_text_byte_for_byte()
    {
        CrewCharacterDefinition zoe = FromJson(Zoe);
        Assert.Equal(Zoe, zoe.ToJson(isPrettyFormat: false));
        Assert.Equal(Zoe, FromJson(zoe.ToJson(isPrettyFormat: true)).ToJson(isPrettyFormat: false));
        Assert.Equal(zoe.Parts![0].Slots![0].Part!.ToJson(isPrettyFormat: false), FindPart(zoe, "body")!.ToJson(isPrettyFormat: false));
        Assert.Null(FindSlot(zoe, "glasses")!.Part);

        const string nobody = """{"version":1,"parts":[],"properties":[]}""";
        Assert.Equal(nobody, new CrewCharacterDefinition().ToJson(isPrettyFormat: false));
        Assert.Equal(nobody, new CrewCharacterDefinition(null).ToJson(isPrettyFormat: false));
    }

    /// <summary>Whoever wrote it, what can be understood is.</summary>
    [Theory]
    [InlineData("""{"parts":[]}""", 0, """{"version":1,"parts":[],"properties":[]}""")]
    [InlineData("""{"version":2,"parts":null,"shoes":[{}]}""", 2, """{"version":1,"parts":[],"properties":[]}""")]
    [InlineData("""{"version":1,"parts":[{"partId":"cap","slots":null,"size":3}]}""", 1, """{"version":1,"parts":[{"partId":"cap","note":null,"properties":[],"slots":[]}],"properties":[]}""")]
    [InlineData("""{"version":1,"properties":[{"name":"","value":"a"},{"value":"b"},{"name":"k","value":"1"},{"name":"k","value":"2"}]}""",
        1, """{"version":1,"parts":[],"properties":[{"name":"k","value":"2"}]}""")]
    public void A_foreign_text_is_read_as_far_as_it_goes(string text, int version, string understood)
    {
        CrewCharacterDefinition definition = FromJson(text);
        Assert.Equal((version, understood), (definition.Version, definition.ToJson(isPrettyFormat: false)));
        Assert.Equal(version == 1 ? [] : [$"Invalid version in CrewCharacterDefinition: {version}.  Expected: 1"], TakeLog());
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("[]")]
    [InlineData("\0\0\0\0")]
    [InlineData("""{"version":1,"parts":[{"partId":"bo""")]
    [InlineData("""{"version":1,"parts":[null]}""")]
    [InlineData("""{"version":1,"parts":[{"slots":[null]}]}""")]
    [InlineData("""{"version":1,"properties":[null]}""")]
    [InlineData("""{"version":1,"parts":"none"}""")]
    public void What_is_no_character_is_refused(string text) => Assert.ThrowsAny<JsonException>(() => FromJson(text));

    [Fact]
    public void A_copy_shares_nothing_with_the_original()
    {
        CrewCharacterDefinition zoe = FromJson(Zoe), copy = new(zoe);
        FindPart(copy, "cap")!.Properties!["a"] = "3";
        FindPart(copy, "body")!.Slots!.Clear();
        copy.Properties!.Clear();
        copy.Parts!.Clear();
        Assert.Equal(Zoe, zoe.ToJson(isPrettyFormat: false));

        CrewPartDefinition nothing = new CrewSlotDefinition(new CrewSlotDefinition { Identifier = "hat" }).Part!;
        Assert.Equal((null, null, null), (nothing.Identifier, nothing.Slots, nothing.Properties));
    }

    [Fact]
    public void New_clothes_replace_what_was_in_their_slots()
    {
        CrewPartDefinition body = FindPart(FromJson(Zoe), "body")!;
        CrewSlotDefinition crown = Slot("hat", "crown"), boots = Slot("feet", "boots");
        UpdateDefinition(body, [Slot("feet", "socks"), crown, boots]);
        Assert.Equal(["hat crown", "glasses ", "feet boots"], body.Slots!.Select(static slot => $"{slot.Identifier} {slot.Part?.Identifier}"));
        Assert.NotSame(boots.Part, FindPart(new() { Parts = [body] }, "boots"));
        // Its own, too: one outfit can be what another is compared with.
        UpdateDefinition(body, body.Slots);
        Assert.Equal(0, CompareSlottedParts(body, [crown, boots]));
    }

    [Fact]
    public void A_body_gets_into_a_wheelchair_and_out_again_and_keeps_its_place()
    {
        CrewCharacterDefinition crew = new() { Parts = [new() { Identifier = "shadow" }, new() { Identifier = "body", Slots = [Slot("hat", "cap")] }] };
        CrewPartDefinition body = crew.Parts![1];
        Dictionary<string, string?> paint = new() { ["frame"] = "red" };
        Assert.Equal("shadow", GetMountPartId(crew, FindPart(crew, "cap")));
        MountPart(crew, "body", "chair", "seat", paint);
        CrewPartDefinition chair = crew.Parts[1];
        Assert.Same(body, FindPart(crew, "body", out CrewSlotDefinition? seat));
        Assert.Equal(("chair", "seat"), (chair.Identifier, seat?.Identifier));
        chair.Properties!["frame"] = "blue";
        Assert.Equal("red", paint["frame"]);

        MountPart(crew, "cap", "box", "lid", null);
        Assert.Equal("box", FindSlot(crew, "hat")!.Part!.Identifier);
        MountPart(crew, "nobody", "chair", "seat", null);
        UnmountPart(crew, "shadow");
        Assert.Equal(2, crew.Parts.Count);
        UnmountPart(crew, "body");
        Assert.Same(body, crew.Parts[1]);
        Assert.Null(GetMountPartId(crew, body));
    }

    /// <summary>By this the creator knows which of its pictures the child is wearing.</summary>
    [Fact]
    public void What_is_worn_already_is_the_nearest()
    {
        CrewSlotDefinition cap = Slot("hat", "cap", ("a", "2"), ("b", null)), scarf = Slot("neck", "scarf", ("a", "1"), ("b", "2"), ("c", null));
        CrewPartDefinition body = FindPart(FromJson(Zoe), "body")!;
        Assert.Equal(0, CompareSlottedParts(body, [cap]));
        Assert.Equal(1, CompareSlottedParts(body, [Slot("hat", "cap", ("a", "3"))]));
        Assert.Equal(13, CompareSlottedParts(body, [cap, scarf]));
        Assert.Equal(10, CompareSlottedParts(body, [new() { Identifier = "hat" }, new() { Identifier = "neck" }]));
        Assert.Equal((int.MaxValue, int.MaxValue), (CompareSlottedParts(body, null), CompareSlottedParts((CrewPartDefinition?)null, [])));

        CrewPartDefinition chair = FindPart(FromJson(Zoe), "chair")!;
        Assert.Equal((0, 20), (CompareMountParts(body, "body", "", null), CompareMountParts(chair, "body", null, null)));
        Assert.Equal((10, 0, 1), (CompareMountParts(body, "body", "chair", null),
            CompareMountParts(chair, "body", "chair", new() { ["frame"] = "red" }), CompareMountParts(chair, "body", "chair", new() { ["frame"] = "blue" })));
    }

    static CrewSlotDefinition Slot(string name, string part, params (string Name, string? Value)[] properties) =>
        new() { Identifier = name, Part = new() { Identifier = part, Properties = properties.ToDictionary(static property => property.Name, static property => property.Value) } };
}
