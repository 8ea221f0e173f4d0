using DezoCrew.Content;
using DezoCrew.Identifiers;
using Packer;

namespace Content.Crew;

/// <summary>
/// The colours to choose from. Each has three channels: the main colour, its shade, and an accent. All of them have been tried with
/// all others.
/// </summary>
static class Palettes
{
    public const string Skin = "skin", Hair = "hair", Cloth = "cloth";

    /// <summary>The palette of brows, whose colour follows from hair and skin and can't be chosen.</summary>
    public const string Brows = "brows";

    const string Folder = "content/crew/colours";

    /// <summary>The colours in which the sheet is drawn.</summary>
    static readonly Dictionary<string, string> s_Drawn = new()
        { [Skin] = "C98B62 A96F4B E3A98A", [Hair] = "5B4636 43332A 76604C", [Cloth] = "E05A9C B0437A F7C948" };

    static readonly Dictionary<string, (string Name, string Colors)[]> s_Palettes = new()
    {
        [Skin] =
        [
            ("night", "693F31 4E2D26 985F4B"), ("umber", "80503A 623B2B AD7056"), ("brown", "96613F 764A31 C08160"), ("tan", "BC8056 9A6344 DDA081"),
            ("honey", "D9A26C B88150 ECA985"), ("gold", "E8BB89 C89664 F2AE90"), ("rosy", "F2C8A5 D8A380 F4A792"), ("pale", "F8DCC4 DFB79B F6B3A3"),
        ],
        [Hair] =
        [
            ("black", "37313C 26212B 5A5364"), ("espresso", "4A3430 35241F 705249"), ("brown", "6B4A36 4F3527 8F6A4C"), ("chestnut", "8A4B32 693623 B06C48"),
            ("red", "C4652F 9D4B25 DF8D50"), ("honey", "C08A45 9A6B32 DDAF6C"), ("blond", "E3B65F BF8F42 F2D28C"), ("plum", "8C5A93 6C4273 B284B6"),
        ],
        [Cloth] =
        [
            ("sun", "F6C445 D39B33 D9583B"), ("orange", "F08A4B C96B3C FFE3A8"), ("brick", "D9583B AF4334 F9D36B"), ("rose", "F2A6A0 CF827F A9496B"),
            ("plum", "7B5A86 5F4469 F6C445"), ("sea", "5FB3B3 478E92 FFF0CF"), ("blue", "4C8CA8 396C86 F9C66B"), ("leaf", "7FB069 5F8B52 FFF0CF"),
        ],
    };

    /// <summary>Everything that a definition can name as a colour, with its asset.</summary>
    public static IEnumerable<(string Identifier, string Path)> Swatches =>
        s_Palettes.SelectMany(static palette => palette.Value.Select(swatch => ($"{palette.Key}-{swatch.Name}", PathOf($"{palette.Key}-{swatch.Name}"))));

    /// <summary>The main colour, shade and accent of a palette, as they are drawn.</summary>
    public static Color[] Drawn(string palette) => Parse(s_Drawn[palette]);

    public static ColorPaletteInfo Of(string palette) => Author.Asset<ColorPaletteInfo>(PathOf(palette));

    /// <param name="name">"skin-honey", "cloth-sea".</param>
    public static ColorSwatchInfo Swatch(string name) => Author.Asset<ColorSwatchInfo>(PathOf(name));

    /// <summary>The property that holds the chosen colour of a palette, such as skin or hair, for the whole character.</summary>
    public static CharacterPropertyIdentifierInfo Property(string palette) => Author.Asset<CharacterPropertyIdentifierInfo>(PropertyPath(palette));

    /// <summary>The property that holds the colour of a part: everything that is worn has its own.</summary>
    public static PartPropertyIdentifierInfo ClothProperty => Author.Asset<PartPropertyIdentifierInfo>(PropertyPath(Cloth));

    public static void AddTo(Workbench bench)
    {
        bench.Data(PathOf("channels"), static () =>
        {
            ColorChannelsInfo channels = Author.Data<ColorChannelsInfo>("channels");
            channels.Channels = [new("main"), new("shade"), new("accent")];
            return channels;
        });
        bench.Data(PropertyPath(Brows), static () => Name<CharacterPropertyIdentifierInfo>(Brows));
        foreach ((string palette, (string Name, string Colors)[] swatches) in s_Palettes)
        {
            foreach ((string name, string colors) in swatches)
                bench.Data(PathOf($"{palette}-{name}"), () => Mix($"{palette}-{name}", colors));
            bench.Data(PathOf(palette), () => Collect(palette, swatches.Select(static swatch => swatch.Name)));
            if (palette == Cloth)
                bench.Data(PropertyPath(palette), static () => Name<PartPropertyIdentifierInfo>(Cloth));
            else
                bench.Data(PropertyPath(palette), () => Name<CharacterPropertyIdentifierInfo>(palette));
        }
    }

    public static T Name<T>(string property) where T : PropertyIdentifierInfo, new()
    {
        T info = Author.Data<T>(property);
        info.Identifier = property;
        return info;
    }

    static ColorSwatchInfo Mix(string name, string colors)
    {
        ColorSwatchInfo swatch = Author.Data<ColorSwatchInfo>(name);
        (swatch.Identifier, swatch.ChannelsInfo) = (name, Author.Asset<ColorChannelsInfo>(PathOf("channels")));
        swatch.Entries = [.. Parse(colors).Select(static color => new SwatchEntry(color))];
        return swatch;
    }

    static ColorPaletteInfo Collect(string name, IEnumerable<string> swatches)
    {
        ColorPaletteInfo palette = Author.Data<ColorPaletteInfo>(name);
        (palette.Identifier, palette.ChannelsInfo) = (name, Author.Asset<ColorChannelsInfo>(PathOf("channels")));
        palette.Swatches = [.. swatches.Select(swatch => Swatch($"{name}-{swatch}"))];
        return palette;
    }

    static Color[] Parse(string colors) => [.. colors.Split(' ').Select(static color => Color.Parse($"#{color}"))];

    static string PathOf(string name) => $"{Folder}/{name}.asset";
    static string PropertyPath(string property) => $"content/crew/properties/{property}.asset";
}
