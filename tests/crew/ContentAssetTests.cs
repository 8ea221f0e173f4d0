using DezoCrew.Content;
using DezoCrew.Utils;
using DezoPlayset.Rigs;

namespace Tests.Crew;

public sealed class ContentAssetTests
{
    static readonly Color s_Red = new(1, 0, 0), s_Blue = new(0, 0, 1), s_Green = new(0, 1, 0), s_Missing = new(1, 0, 1);

    static ColorSwatchInfo Swatch(params Color[] colors) => new() { Entries = Array.ConvertAll(colors, static color => new SwatchEntry(color)) };

    [Fact]
    public void A_colour_that_a_palette_lacks_is_seen()
    {
        ColorPaletteInfo palette = new() { Swatches = [Swatch(s_Red, s_Blue), null, Swatch(), Swatch(s_Blue, s_Red, s_Green)] };
        Assert.Equal([s_Red, s_Missing, s_Missing, s_Blue], palette.PrimaryColors);
        Assert.Equal([s_Missing, s_Missing, s_Missing, s_Green], palette.GetColors(2)!);
        Assert.Null(new ColorPaletteInfo().GetColors(0));
        Assert.Empty(new ColorPaletteInfo().PrimaryColors);
    }

    [Fact]
    public void A_voice_changes_only_the_faces_that_it_names()
    {
        FaceExpression laugh = new(), cry = new();
        AudioClipWithVolume[] low = [new(null, 0.5f)];
        VoiceInfo voice = new() { VoiceReplacements = [new(null, []), new(laugh, low), new(laugh, [])] };
        Assert.Equal([laugh], voice.FaceExpressions);
        Assert.Same(low, voice.GetVoiceovers(laugh));
        Assert.Null(voice.GetVoiceovers(cry));
    }

    [Fact]
    public void Dates_may_be_bounded_in_any_order() =>
        Assert.Equal((2019, 2030, true), new DateTimeAttribute(2030, 2019, true) is var bounds ? (bounds.MinYear, bounds.MaxYear, bounds.IsTimeVisible) : default);
}
