using Content.Playset;
using DezoCrew.Rigs;
using DezoPlayset.Rigs;
using Packer;

namespace Content.Crew;

/// <summary>Four heads with three kinds of eyes. All of them show the same feelings, each kind of eyes in its own way.</summary>
sealed class Heads(Workbench bench, PartShelf shelf)
{
    public static readonly string[] Shapes = ["round", "long", "wide", "soft"], Eyes = ["round", "wide", "almond"];

    /// <summary>The eyes whose feelings stand for those of all heads. Their pupils show in every feeling that has any.</summary>
    const string Common = "wide";

    /// <summary>The feelings of everybody, spoken by a child until a voice is chosen.</summary>
    public static Faces Feelings(Workbench bench) => FacesWith(bench, Common);

    public static string IdentifierOf(string shape, string eyes) => $"head-{shape}-{eyes}";

    public void Add()
    {
        foreach (string shape in Shapes)
        {
            foreach (string eyes in Eyes)
                shelf.AddTied(IdentifierOf(shape, eyes), part => Build(part, shape, eyes));
        }
    }

    void Build(SceneObject part, string shape, string eyes)
    {
        bench.PlaceWhole(bench.Drawing("crew-parts")[$"head-{shape}"], part).Transform.LocalPosition = default;
        SceneObject place = Author.Object("face", part);
        place.Transform.LocalPosition = Bodies.Eyes.AsVector3();
        Faces feelings = Feelings(bench), own = FacesWith(bench, eyes);
        Face face = feelings.AddTo(place);
        Mind.AddJaw(face);
        FacePart[] shown = face.FindAllBelow<FacePart>();
        if (eyes != Common)
        {
            foreach (FacePart feature in shown)
                feature.Variant = own.VariantOf(feelings);
        }
        // No other feeling has as many colours: with full cheeks, skin shows in front of the mouth.
        Show("chewing");
        BrowColor brows = Author.Add<BrowColor>(part);
        brows.PropertyIdentifier = Palettes.Property(Palettes.Brows);
        brows.Hair = Palettes.Property(Palettes.Hair);
        brows.Skin = Palettes.Property(Palettes.Skin);
        Dyes.AddTo(part, hair: brows.PropertyIdentifier);
        Show("rest");

        void Show(string feeling)
        {
            foreach (FacePart feature in shown)
                feature.Mesh = feelings[feeling].GetMesh(feature.Key);
        }
    }

    static Faces FacesWith(Workbench bench, string eyes) => new(bench, eyes, "crew-parts", "child", Nearer.Over(1));
}
