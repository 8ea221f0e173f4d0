/*
 * Registers the pictures of a balloon and its string, each at rest and when hit, together with one
 * colour-swapping material for each colour, then builds the balloons of a land from them. The
 * pictures are shared and drawn in red, so a colour costs a material and no further books. AddTo
 * fetches the materials by the paths under which AddAssets registers them, and gives the whole set
 * to every balloon's controller.
 */
using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory.Audio;
using Quillory.Environment;

namespace Content.Sky;

/// <summary>Balloons that the flyer pops. All are drawn in red; their materials show other colours.</summary>
static class Balloons
{
    /// <summary>
    /// A new colour needs a stand in the land, a drawn body and three drawn pops under its name.
    /// The order here is the order of the controller's Materials.
    /// </summary>
    static readonly string[] s_Colours = ["red", "yellow", "blue", "green", "plum"];

    public static void AddAssets(Workbench bench)
    {
        foreach (string colour in s_Colours)
            bench.Material(PathOf(colour), () => MakeMaterial(bench, colour));
        Add("BalloonIdle", static (air, _) => [Pose.Of(air["balloon-red"]["balloon-red-body"])]);
        Add("StringIdle", static (air, _) => [Pose.Of(air["balloon-red"]["balloon-red-string"])]);
        // The pops are raised by 0.4 to the centre of the touch sphere, and the empty last pose
        // leaves nothing to see.
        Add("BalloonHit", static (_, pops) => [.. Enumerable.Range(0, 3).Select(pop => Pose.Of(pops[$"pop-red-{pop}"]).At(new(0, 0.4f))), Pose.Empty], (0, "pop-1"));
        // The string falls ever faster while it shrinks and turns: picture 3 is 0.54 down, at 0.7
        // of its size, turned by 42.
        Add("StringHit", static (air, _) =>
            [.. Enumerable.Range(0, 4).Select(picture => Pose.Of(air["balloon-red"]["balloon-red-string"]).At(new(0, -0.06f * picture * picture), 1 - 0.1f * picture, 14 * picture))]);

        void Add(string part, Func<ArtPart, ArtPart, Pose[]> draw, params (int Picture, string Sound)[] sounds) =>
            PictureBook.Add(bench, $"balloon/{part}", 12, () => draw(bench.Drawing("flight-spring")["air"], bench.Drawing("flight-spring")["bench"]), sounds);
    }

    public static void AddTo(Land land)
    {
        Material[] materials = [.. s_Colours.Select(static colour => Author.Asset<Material>(PathOf(colour)))];
        foreach (string colour in s_Colours)
        {
            SceneObject balloon = land.Stand($"balloon-{colour}"), container = Author.Object("Container", balloon);
            // Each name serves both as the object's name and as the end of its book's path, so it
            // must match a name in AddAssets.
            foreach (string part in (string[])["StringIdle", "StringHit", "BalloonIdle", "BalloonHit"])
            {
                SceneObject element = Author.Object(part, container);
                PictureBook.Show(land.Bench, element, $"balloon/{part}");
                Author.Add<BalloonElement>(element);
            }
            SphereCollider reach = Author.Add<SphereCollider>(balloon);
            reach.Center = new(0, 0.4f, 0);
            reach.Radius = 0.4f;
            reach.IsTrigger = true;
            Author.Add<MeshAudioPlayer>(Author.Object("Audio", balloon));
            Author.Add<BalloonController>(balloon).Materials = materials;
        }
    }

    static string PathOf(string colour) => $"content/sky/balloons/{colour}.material";

    /// <summary>Makes a material that shows the red balloon, whole or popped, in the colours of another one.</summary>
    static Material MakeMaterial(Workbench bench, string colour)
    {
        ArtPart air = bench.Drawing("flight-spring")["air"], pops = bench.Drawing("flight-spring")["bench"];
        List<Vector4> pairs = [];
        // For red itself both sides are equal, so no pair is added and the count stays 0.
        Add(air["balloon-red"]["balloon-red-body"], air[$"balloon-{colour}"][$"balloon-{colour}-body"]);
        for (int pop = 0; pop < 3; pop++)
            Add(pops[$"pop-red-{pop}"], pops[$"pop-{colour}-{pop}"]);
        Material material = new(Shaders.ColorSwap);
        material.SetVectors(ShaderProperty.Id("_Colors"), [.. pairs]);
        // This counts vectors, not pairs: three replaced colours give 6.
        material.SetInt(ShaderProperty.Id("_ColorsCount"), pairs.Count);
        return material;

        void Add(ArtPart red, ArtPart other)
        {
            Color32[] from = ColoursOf(red), to = ColoursOf(other);
            for (int i = 0; i < Math.Min(from.Length, to.Length); i++)
            {
                Vector4 key = (Color)from[i];
                // Keys lie at even places and their replacements at odd ones, so only even places
                // are searched. The first replacement found for a red shade wins, also across body
                // and pops.
                if (from[i] != to[i] && !pairs.Where(static (_, place) => place % 2 == 0).Contains(key))
                    pairs.AddRange([key, (Color)to[i]]);
            }
        }
    }

    /// <summary>The colours of a part, in the order in which they are drawn.</summary>
    static Color32[] ColoursOf(ArtPart part) => [.. part.Mesh!.Colors.ToArray().Distinct()];
}
