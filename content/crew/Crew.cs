using DezoCore.Depth;
using DezoCrew.Content;
using DezoCrew.Rigs;
using Packer;

namespace Content.Crew;

/// <summary>
/// All that children make their friends of. It belongs to no title, so that a friend can be met in every one of them, and whatever a
/// definition names is found through one catalogue.
/// </summary>
sealed class Crew : IContent
{
    /// <summary>The root that every character is built on. It knows the colours and the voice of the whole character.</summary>
    public const string Root = "content/crew/Character.template";

    public void AddTo(Workbench bench)
    {
        Slots.AddTo(bench);
        Palettes.AddTo(bench);
        Voices.AddTo(bench);
        Dyes.AddTo(bench);
        PartShelf shelf = new(bench);
        Bodies.AddTo(bench, shelf);
        new Heads(bench, shelf).Add();
        new Headwear(bench, shelf).Add();
        new Clothes(bench, shelf).Add();
        new Wheelchairs(bench, shelf).Add();
        new Choices(bench).Add(shelf);
        bench.Template(Root, BuildRoot);
        bench.Data($"content/crew/Resources/{CrewAssetCatalog.DefaultResourceCatalogResourcePath}.asset", () => List(bench, [.. shelf.All, .. Palettes.Swatches, .. Voices.All]));
    }

    /// <summary>Builds the root of a character, also for those who want something else from theirs.</summary>
    public static SceneObject BuildRoot()
    {
        SceneObject root = Author.Object("character");
        Author.Add<Layer>(root);
        Author.Add<CrewCharacter>(root);
        foreach ((string palette, string swatch) in (ReadOnlySpan<(string, string)>)[(Palettes.Skin, "skin-honey"), (Palettes.Hair, "hair-brown")])
        {
            ColorSwatchCrewCharacterProperty color = Author.Add<ColorSwatchCrewCharacterProperty>(root);
            (color.PropertyIdentifier, color.Swatch) = (Palettes.Property(palette), Palettes.Swatch(swatch));
        }
        VoiceCrewCharacterProperty voice = Author.Add<VoiceCrewCharacterProperty>(root);
        (voice.PropertyIdentifier, voice.Voice) = (Voices.PropertyName, Voices.Of("child"));
        return root;
    }

    static CrewResourceCatalogInfo List(Workbench bench, (string Identifier, string Path)[] assets)
    {
        CrewResourceCatalogInfo catalogue = Author.Data<CrewResourceCatalogInfo>("crew");
        catalogue.m_Entries = [.. assets.Select(asset => new CrewResourceCatalogInfo.AssetEntry(asset.Identifier, bench.GuidOf(asset.Path)))];
        return catalogue;
    }
}
