using Content.App;
using DezoCore.Depth;
using DezoCrew.Creator.Views;
using DezoCrew.Creator.Views.Controls;
using DezoCrew.Utils;
using Packer;
using Packer.Art;

namespace Content.Creator;

/// <summary>Gifts that lie over the steps in which there is something new, and three ways to wrap them.</summary>
static class Gifts
{
    const string Wrapping = "content/creator/Wrapping.material";

    static readonly (string Look, string[] Colours)[] s_Looks =
        [("star", ["#F6C445", "#F08A4B", "#5FB3B3"]), ("round", ["#F2A6A0", "#7B5A86", "#F08A4B"]), ("bag", ["#D9583B", "#F6C445", "#FFF6E4"])];

    public static void AddAssets(Workbench bench) => bench.Material(Wrapping, static () =>
    {
        Material wrapping = new(Shaders.Bulge);
        wrapping.SetFloat(ShaderProperty.Id("_Reach"), 0.55f);
        return wrapping;
    });

    public static HubGiftWrapper AddWrapper(Workbench bench, SceneObject to)
    {
        HubGiftWrapper wrapper = Author.Add<HubGiftWrapper>(to);
        wrapper.GiftColours = Array.ConvertAll(s_Looks, look =>
        {
            ArtPart gift = bench.Drawing("dressing-room")[$"gift-{look.Look}-closed"];
            ColorKey[] colours = [.. look.Colours.Select(static (colour, i) => new ColorKey(Color.Parse(colour), i / 2f))];
            return new HubGiftWrapper.GiftConfiguration(bench.Whole(Only(gift, isBow: false)), bench.Whole(Only(gift, isBow: true)), new(colours));
        });
        return wrapper;
    }

    /// <summary>Adds a gift that lies over the picture, which comes out of it.</summary>
    public static HubIconGift AddGift(Workbench bench, SceneObject icon, SceneObject picture)
    {
        SceneObject gift = Author.Object("gift", icon).Bounces();
        HubIconGift made = Author.Add<HubIconGift>(gift);
        made.HubIconToReveal = picture;
        made.GiftMesh = AddMesh("box");
        made.BowMesh = AddMesh("bow");
        GiftSquashStretchBehaviour squash = Author.Add<GiftSquashStretchBehaviour>(made.GiftMesh.SceneObject);
        squash.AnimationTime = 0.6f;
        squash.MinMaxSquashStretch = new(0, 1);
        squash.TimeBetweenAnimation = 1.4f;
        // Ducks, jumps up, and trembles on a little.
        squash.AnimationCurve = new(new CurveKey(0, 0), new CurveKey(0.22f, 0.28f), new CurveKey(0.48f, -0.2f), new CurveKey(0.68f, 0.12f), new CurveKey(0.85f, -0.05f), new CurveKey(1, 0));
        Author.Add<GiftSquashStretchFollower>(made.BowMesh.SceneObject).Driver = squash;
        SceneObject burst = Effects.Stars(bench);
        burst.Transform.SetParent(gift.Transform, keepScenePosition: false);
        // The stars come back to the gift while they still fly, and even then no picture beside it should cover them.
        Author.Add<Layer>(gift);
        Author.Add<LayerDepthUpdater>(burst).UpdateAutomatically = true;
        gift.AddSound("Open", ControlSounds.TakesOf("gift-open"));
        return made;

        MeshFilter AddMesh(string name)
        {
            SceneObject part = Author.Object(name, gift);
            Author.Add<MeshRenderer>(part).SharedMaterial = Author.Asset<Material>(Wrapping);
            return Author.Add<MeshFilter>(part);
        }
    }

    /// <summary>The bow of a gift, or the gift without it. Both have the same origin, so that they swell alike.</summary>
    static ArtPart Only(ArtPart part, bool isBow)
    {
        ArtPart only = new($"{part.Name}-{(isBow ? "only-bow" : "without-bow")}") { File = part.File, Position = part.Position, Angle = part.Angle, Scale = part.Scale };
        only.Mesh = part.Name.EndsWith("-bow") == isBow ? part.Mesh : null;
        foreach (ArtPart inner in part.Parts)
            only.Add(Only(inner, isBow));
        return only;
    }
}
