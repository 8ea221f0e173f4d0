using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory.Actions.Traps;
using Quillory.Actions.Traps.Concrete;
using Quillory.Actions.Traps.Conditions;
using Quillory.Flows;

namespace Content.Sky.Places;

/// <summary>Holes in the snow where animals sleep. When the flyer comes too near, they all look at it.</summary>
static class Dens
{
    const string Books = "den";
    const int PicturesPerSecond = 15, Length = 45, Startled = 19, Exit = 36;

    static readonly Vector2 s_Before = new(0, 1.55f), s_Away = new(0.7f, 2.5f);

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, $"{Books}/Poster", 1, static () => [Pose.Empty]);
        PictureBook.Add(bench, $"{Books}/Element1/Hit", PicturesPerSecond, () => Motion.Draw(Length, picture => Draw(bench, picture)),
            (1, "voice-piglet-hello-1"), (Startled, "voice-piglet-surprise-2"));
    }

    public static void AddTo(Land land)
    {
        foreach ((string name, string sound) in ((string, string)[])[("winter-den-fox", "voice-soft-giggle"), ("winter-den-owl", "voice-bird-giggle")])
        {
            SceneObject stand = land.Stand(name);
            ArtPart den = land.Sheet[name];
            land.Bench.PlaceScenery(den.Only("back", static part => part is "shadow" or "hollow"), stand);
            Site site = Site.Add<ScaredController, FixedFlow, TrapLoader>(land, stand, Books, new(-1.5f, 0, 3, 3)).Rests(hasIdle: false).Hints("winter-hint-star")
                .When<SnapToNextElementCondition>().When<ReleaseOnEveryElementCondition>();
            // Whoever touches a den means those who sleep there. They lie lower than the flyer can go.
            site.Drawing = stand;
            Author.Object("Underlay", site.Root).Transform.LocalPosition = new(0, 0.8f, 0);
            site.AddPlace("Element1", new(-0.8f, 0.5f, 1.6f, 1.1f), new(s_Before, s_Away) { Exit = Exit, EarlyExit = Startled, Way = FlyerAt }, "Hit");
            Eyes.Hide(land.Bench, den[$"{name}-eyes"], site.Root, sound);
            land.Bench.PlaceScenery(den.Only("snow", static part => part == "front"), site.Root);
            // The flyer is before all that.
            site.Places.Transform.LocalPosition = new(0, 0, -0.0001f);
        }
    }

    static Pose Draw(Workbench bench, int picture)
    {
        if (picture < Startled)
            return Drawings.Flying(bench, $"hover-{picture % 8}", isCold: true).At(FlyerAt(picture));
        if (picture >= Exit)
            return Pose.Empty;
        float part = PartOfFright(picture);
        return Drawings.Flying(bench, "frightened", isCold: true).At(FlyerAt(picture), 1, part < 1 ? -360 * part : picture % 2 == 0 ? 2 : -2);
    }

    static float PartOfFright(int picture) => Smoothing.Step(Math.Clamp((picture - Startled) / 7f, 0, 1));

    /// <summary>Where the flyer is in a picture: it comes nearer and nearer, and then tumbles away.</summary>
    static Vector2 FlyerAt(int picture) => Vector2.Lerp(s_Before - new Vector2(0, 0.3f * Smoothing.Step(MathF.Min(1, picture / 12f))), s_Away, PartOfFright(picture));
}
