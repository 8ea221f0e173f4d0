using Packer;
using Packer.Art;
using Quillory;

namespace Content.Sky;

/// <summary>
/// A season while it is built. Its drawing shows one lap in layers; whoever plays with a part of it asks for it here, and
/// <see cref="Scenery"/> puts up what nobody has asked for. Everything stands where it is drawn, in metres: x from 0 to the end of the
/// lap, y from the ground up.
/// </summary>
sealed class Land
{
    /// <summary>How far each part of a layer lies behind the one that is drawn after it, in metres, so that they cover each other as in the drawing.</summary>
    const float Step = 0.0002f;

    /// <summary>How far the middle of a thing may be from its stand, in metres. Its stand decides when it moves on by a lap; one that reaches farther would do so in full view.</summary>
    const float Reach = 8;

    readonly Dictionary<string, (LandLayer Layer, ArtPart Part, float Lift)> m_Parts = [];
    readonly HashSet<string> m_Taken = [];

    public Land(Workbench bench, MenuButtonType season)
    {
        Bench = bench;
        Season = season;
        Sheet = bench.Drawing(season == MenuButtonType.Spring ? "flight-spring" : "flight-winter");
        Root = Author.Object(season.ToString());
        Contents = Author.Object("Contents", Root);
        foreach (LandLayer layer in LandLayer.Of(season))
        {
            IReadOnlyList<ArtPart> parts = Sheet[layer.Name].Parts;
            for (int i = 0; i < parts.Count; i++)
                m_Parts.Add(parts[i].Name, (layer, parts[i], (layer.Below + parts.Count - i) * Step));
        }
    }

    public Workbench Bench { get; }
    public MenuButtonType Season { get; }
    public ArtSheet Sheet { get; }

    /// <summary>The object that carries the game's controller.</summary>
    public SceneObject Root { get; }

    /// <summary>The object that keeps the land endless, and holds all that is in it.</summary>
    public SceneObject Contents { get; }

    /// <summary>The names of all parts right below the layers of this season.</summary>
    public IEnumerable<string> Parts => m_Parts.Keys;

    public bool IsTaken(string part) => m_Taken.Contains(part);

    /// <summary>Makes a part the caller's own, who shows it wherever he likes.</summary>
    public void Take(string part)
    {
        _ = Find(part);
        m_Taken.Add(part);
    }

    /// <summary>
    /// Adds an empty object where a part of a layer is drawn, there in every lap. The part is the caller's now, who puts something on the
    /// object. In the plane of the flyer, that lies before and behind the same neighbours as the part.
    /// </summary>
    public SceneObject Stand(string part)
    {
        (LandLayer layer, ArtPart drawing, float lift) = Find(part);
        m_Taken.Add(part);
        SceneObject stand = Author.Object(part, Contents);
        // Behind the plane, the length of a lap depends on the depth: the stands of a layer share theirs, and what stands on them is put in order.
        stand.Transform.LocalPosition = layer.ToScene(drawing.Position) + new Vector3(0, 0, layer.IsPlane ? lift : 0);
        Author.Add<Wrap>(stand).UseZ = !layer.IsPlane;
        return stand;
    }

    /// <summary>Adds a <see cref="Stand"/> with the part on it, in one piece.</summary>
    public SceneObject Whole(string part) => Put(part, static (bench, drawing, stand) => bench.PlaceWhole(drawing, stand));

    /// <summary>Adds a <see cref="Stand"/> with another drawing in the place of the part.</summary>
    public SceneObject Whole(string part, ArtPart other) => Put(part, (bench, _, stand) => bench.PlaceWhole(other, stand));

    /// <summary>Adds a <see cref="Stand"/> with the part on it, in pieces that can move in their joints.</summary>
    public SceneObject Jointed(string part) => Put(part, static (bench, drawing, stand) => bench.Place(drawing, stand));

    /// <summary>Where a part lies in the lap, in metres, even if it is a part of another one.</summary>
    public Vector3 PlaceOf(string part)
    {
        foreach ((LandLayer layer, ArtPart drawing, _) in m_Parts.Values)
        {
            if (Way(drawing, part, Matrix4x4.Identity) is { } matrix)
                return layer.ToScene(new(matrix.M41, matrix.M42));
        }
        throw new BadDataException($"nothing in the layers of '{Sheet.File}' is called '{part}'");
    }

    SceneObject Put(string part, Func<Workbench, ArtPart, SceneObject, SceneObject> place)
    {
        (LandLayer layer, ArtPart drawing, float lift) = Find(part);
        SceneObject stand = Stand(part), placed = place(Bench, drawing, stand);
        placed.Transform.LocalPosition = new(0, 0, layer.IsPlane ? 0 : lift);
        placed.Transform.LocalScale *= new Vector3(layer.Size, layer.Size, 1);
        StandInTheMiddle(stand, placed);
        return stand;
    }

    /// <summary>Moves a stand sideways to the middle of what it shows, if that is far away: tiles and woods are drawn without a joint, anywhere in their layer.</summary>
    static void StandInTheMiddle(SceneObject stand, SceneObject placed)
    {
        Renderer[] shown = placed.FindAllBelow<Renderer>();
        float left = shown.Min(static renderer => renderer.Bounds.Min.X), right = shown.Max(static renderer => renderer.Bounds.Max.X);
        Vector3 way = new((left + right) / 2 - stand.Transform.Position.X, 0, 0);
        if (MathF.Abs(way.X) <= Reach)
            return;
        stand.Transform.LocalPosition += way;
        placed.Transform.LocalPosition -= way;
    }

    (LandLayer Layer, ArtPart Part, float Lift) Find(string part) => m_Parts.TryGetValue(part, out (LandLayer, ArtPart, float) found)
        ? found
        : throw new BadDataException($"'{part}' lies right below no layer of '{Sheet.File}'");

    static Matrix4x4? Way(ArtPart at, string part, Matrix4x4 toLayer)
    {
        Matrix4x4 matrix = at.Matrix * toLayer;
        if (at.Name == part)
            return matrix;
        foreach (ArtPart inner in at.Parts)
        {
            if (Way(inner, part, matrix) is { } found)
                return found;
        }
        return null;
    }
}
