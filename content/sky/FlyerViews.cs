using Content.Sky.Pictures;
using Packer.Art;
using Quillory;

namespace Content.Sky;

/// <summary>
/// The drawings of the flyer by their short names, such as "hover-0", dressed for the season: in winter it wears a cap and a scarf.
/// </summary>
sealed class FlyerViews(ArtSheet flyer, MenuButtonType season)
{
    /// <summary>How many sides of the flyer there are clothes for.</summary>
    const int Sides = 14;

    public Pose this[string view]
    {
        get
        {
            ArtPart drawing = flyer[$"flyer-{view}"];
            Pose pose = Pose.Of(drawing);
            if (season == MenuButtonType.Spring)
                return pose;
            int side = SideOf(drawing);
            return pose.PutOn("collar", Pose.Of(flyer[$"flyer-scarf-{side}"])).PutOn("head", Pose.Of(flyer[$"flyer-cap-{side}"]));
        }
    }

    public Pose[] Draw(params string[] views) => [.. views.Select(view => this[view])];

    public bool IsOnItsHead(string view) => MathF.Abs(flyer[$"flyer-{view}"].Angle) > 90;

    /// <summary>The number of the clothes that fit a drawing: they were made for the view whose snout points the same way.</summary>
    int SideOf(ArtPart drawing) => Enumerable.Range(0, Sides).MinBy(side => MathF.Abs(SnoutOf(flyer[$"flyer-turn-{side}"]) - SnoutOf(drawing)));

    static float SnoutOf(ArtPart drawing) => drawing.All().First(static part => part.Name.EndsWith("-snout")).Position.X;
}
