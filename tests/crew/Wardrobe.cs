/*
 * Supplies a body, clothes, a chair and colours made in code, from which tests put characters
 * together. The constructor registers the wardrobe as a catalogue and fills Things, from which
 * TryGetAsset answers by name. Dressed turns a short text into a definition that uses those names
 * as identifiers, AddFactory makes a factory for characters, and Shown reads back the colour that
 * a renderer gives to a painted one.
 */
using DezoCore.Depth;
using DezoCrew;
using DezoCrew.Content;
using DezoCrew.Identifiers;
using DezoCrew.Rigs;
using DezoPlayset.Core;
using DezoPlayset.Rigs;
using static DezoCrew.CrewCharacterDefinition;

namespace Tests.Crew;

/// <summary>
/// Plain parts to dress somebody with. A body has a head on a joint with a slot for a hat and one for hair, and a slot for a coat;
/// everything is there at once, except what lies in the app's own catalogue.
/// </summary>
sealed class Wardrobe : ICrewObjectCatalog
{
    /// <summary>A colour that comes from the app's catalogue, and takes its time.</summary>
    public const string LateRed = "late red";

    readonly Dictionary<string, SlotIdentifierInfo> m_Slots = [];

    /// <summary>
    /// Read anew at each request, so what a test adds or replaces here later is found from then on.
    /// </summary>
    public readonly Dictionary<string, EngineObject> Things = [];
    public readonly CharacterPropertyIdentifierInfo Skin = new() { Identifier = "skin" };
    public readonly PartPropertyIdentifierInfo Cloth = new() { Identifier = "cloth" };

    /// <summary>The colours in which a mesh is painted where skin or cloth shows.</summary>
    public static readonly Color SkinKey = new(1, 0, 0), ClothKey = new(0, 1, 0);

    public Wardrobe()
    {
        StoredContent app = new([], LateRed);
        // LateRed is put into the app's content and not into Things. TryGetAsset therefore answers
        // false for it, and it has to be found through the resource catalogue, whose entry ties
        // the identifier to the stored name.
        app.PutNamed(LateRed, new ColorSwatchInfo { Name = LateRed, Identifier = LateRed, Entries = [new(new(0.9f, 0, 0))] });
        app.PutNamed(CrewAssetCatalog.DefaultResourceCatalogResourcePath, new CrewResourceCatalogInfo { m_Entries = [new(LateRed, LateRed)] });
        // This may come before the parts are made, as TryGetAsset looks into Things only when it
        // is asked.
        CrewAssetCatalog.AddCatalog(this);

        AddSwatch("pink", new(1, 0.7f, 0.7f));
        AddSwatch("brown", new(0.5f, 0.3f, 0.2f));
        AddSwatch("blue", new(0, 0, 1));

        SceneObject body = AddPart("body");
        SceneObject head = new("head", body);
        head.Transform.LocalPosition = new(0, 2, 0);
        MoveableDock joint = head.Add<MoveableDock>();
        AddSlot(body, "coat", default, null);
        // The slots for hair and hat are children of the body, not of the head; only the dock ties
        // them to the head's joint. They lie 1 above the head, which stands at 2.
        AddSlot(body, "hair", new(0, 3), joint);
        AddSlot(body, "hat", new(0, 3), joint);
        AddDyed(body, Skin, SkinKey, offset: 0);

        foreach (string worn in (string[])["cap", "crown", "plait", "cape"])
        {
            SceneObject part = AddPart(worn);
            part.Add<Moveable>();
            MoveableAnchor anchor = part.Add<MoveableAnchor>();
            (anchor.PositionTracking, anchor.RotationTracking) = (1, 1);
            part.Find<CrewPart>()!.MoveableAnchors = [anchor];
            // Cloth is declared on the part, so each garment can have a colour of its own. Skin is
            // not declared here, though the garment is dyed with it: Dressed sets that colour for
            // the whole character.
            part.Add<ColorSwatchCrewPartProperty>().PropertyIdentifier = Cloth;
            AddDyed(part, Cloth, ClothKey, offset: 0);
            // Both dyes write to the same renderer, so the skin starts at offset 4 and leaves the
            // entries from 0 to the cloth.
            AddDyed(part, Skin, SkinKey, offset: 4);
        }
        SceneObject chair = AddPart("chair");
        AddSlot(chair, "seat", new(1, 1), null);
    }

    public int SearchPriority => 1;

    /// <summary>
    /// Makes the identifier at the first request for a name and returns the same object afterwards,
    /// so slots of one name on different parts share it.
    /// </summary>
    public SlotIdentifierInfo Slot(string name) => m_Slots.TryGetValue(name, out SlotIdentifierInfo? slot) ? slot : m_Slots[name] = new() { Identifier = name };

    /// <summary>
    /// The result tells whether the name is known; the type only decides what comes out. "cap"
    /// asked for as a colour swatch gives true and null.
    /// </summary>
    public bool TryGetAsset<T>(string assetId, out T? asset) where T : class
    {
        bool isKnown = Things.TryGetValue(assetId, out EngineObject? thing);
        asset = thing as T;
        return isKnown;
    }

    void AddSwatch(string name, Color color) => Things[name] = new ColorSwatchInfo { Name = name, Identifier = name, Entries = [new(color)] };

    /// <summary>
    /// The part is kept under its name as a template, and a later one of the same name takes its
    /// place in Things.
    /// </summary>
    public SceneObject AddPart(string name)
    {
        SceneObject part = SceneObject.OffStage(name);
        part.Add<Layer>();
        part.Add<CrewPart>();
        Things[name] = part;
        return part;
    }

    public CrewSlot AddSlot(SceneObject part, string name, Vector2 place, MoveableDock? dock)
    {
        SceneObject made = new(name, part);
        made.Transform.LocalPosition = place.AsVector3();
        made.Add<Layer>();
        CrewSlot slot = made.Add<CrewSlot>();
        (slot.SlotIdentifierInfo, slot.Dock) = (Slot(name), dock);
        return slot;
    }

    static void AddDyed(SceneObject part, PropertyIdentifierInfo property, Color key, int offset)
    {
        // A part that is dyed twice keeps its one renderer, so both dyes work on the same mesh.
        Renderer renderer = part.Find<MeshRenderer>() ?? part.Add<MeshRenderer>();
        ColorSwatchApplier dye = part.Add<ColorSwatchApplier>();
        (dye.ColorSwatchPropertyIdentifier, dye.MeshColorSwapOffset) = (property, offset);
        (dye.ChannelTargets, dye.Renderers) = ([new(0, key)], [renderer]);
    }

    /// <summary>Adds a factory for characters whose root has the colour of the skin.</summary>
    public CrewCharacterFactory AddFactory()
    {
        SceneObject root = SceneObject.OffStage("somebody");
        root.Add<ColorSwatchCrewCharacterProperty>().PropertyIdentifier = Skin;
        CrewCharacterFactory factory = new SceneObject("factory").Add<CrewCharacterFactory>();
        factory.BaseCharacterTemplate = root;
        return factory;
    }

    /// <summary>The body with what it wears: "hat:cap hair:plait". A colour can follow: "hat:cap:blue".</summary>
    public static CrewCharacterDefinition Dressed(string clothes, string skin = "pink") => new()
    {
        Parts = [new() { Identifier = "body", Slots = [.. clothes.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Wear)] }],
        Properties = new() { ["skin"] = skin },
    };

    /// <summary>
    /// "hat:cap" gives a blue cap and "hat:" an empty slot, while a word without a colon fails at
    /// words[1]. The clothes are divided at spaces, so a name that contains one, such as LateRed,
    /// can be given as the skin but not here.
    /// </summary>
    static CrewSlotDefinition Wear(string worn)
    {
        string[] words = worn.Split(':');
        return new()
        {
            Identifier = words[0],
            Part = words[1] == "" ? null : new() { Identifier = words[1], Properties = new() { ["cloth"] = words.ElementAtOrDefault(2) ?? "blue" } },
        };
    }

    /// <summary>In which colour a renderer shows what is painted in that one.</summary>
    public static Color Shown(Component part, Color painted)
    {
        PropertyBlock block = new();
        part.Find<Renderer>()!.GetProperties(block);
        ReadOnlySpan<Vector4> colors = block.GetVectors(ShaderProperty.Id("_Colors"));
        // The vectors come in pairs, the painted colour before the shown one, and the count is of
        // vectors. On a pink body the pair (1, 0, 0), (1, 0.7, 0.7) turns SkinKey into pink.
        for (int i = 0; i + 1 < block.GetInt(ShaderProperty.Id("_ColorsCount")); i += 2)
        {
            if ((Color)colors[i] == painted)
                return (Color)colors[i + 1];
        }
        // Where no pair matches, the mesh keeps the colour it was painted in.
        return painted;
    }
}
