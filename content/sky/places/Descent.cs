using Content.Sky.Pictures;
using Packer;
using Quillory.Actions.Traps;
using Quillory.Actions.Traps.Conditions;
using Quillory.Flows;
using Quillory.Players;

namespace Content.Sky.Places;

/// <summary>
/// A way down, with three places where the flyer can land. From each it goes down to the same end; and since all of them end alike,
/// they share their pictures.
/// </summary>
/// <param name="Points">
/// The way from the top to the end, in metres from the object that it belongs to. Each leg takes equally long, but for the speed that grows.
/// The last two lead through the air.
/// </param>
sealed record Descent(string Books, Vector2[] Points, Vector2 Out)
{
    public const int Places = 3, PicturesPerSecond = 15;

    /// <summary>Pictures at the end that show nobody any more.</summary>
    const int AfterExit = 3;

    /// <summary>The way from the seat to the middle of the flyer on it, in metres.</summary>
    static readonly Vector2 s_Rider = new(0, 0.48f);

    /// <summary>How many pictures the ride has from each of the places.</summary>
    static readonly int[] s_Lengths = [45, 30, 18];

    /// <summary>Where the flyer sits on what carries it, in metres from the point around which both tilt, and by which part of the slope they do.</summary>
    public (Vector2 Seat, float Tilt) Carrier { get; init; }

    /// <summary>The number of the leg with which the flyer leaps.</summary>
    public int Leap => Points.Length - 3;

    /// <param name="draw">
    /// Draws a picture of the ride, from the number of pictures that are left, the point where the flyer sits, the number of its leg, and
    /// the slope there in degrees, below 0 where it goes down.
    /// </param>
    public void AddAssets(Workbench bench, Func<int, Vector2, int, float, Pose> draw, params string[] sounds)
    {
        for (int i = 0; i < Places; i++)
        {
            int length = s_Lengths[i];
            PictureBook.Add(bench, $"{Books}/Element{i + 1}/Hit", PicturesPerSecond, () => Motion.Draw(length, picture => Draw(length - picture)),
                (0, sounds[i]), (length / 2, $"voice-piglet-giggle-{i + 1}"), (length - AfterExit, "voice-piglet-delighted-2"));
        }

        Pose Draw(int left)
        {
            (Vector2 at, int leg, float slope) = At(left);
            return left <= AfterExit ? Pose.Empty : draw(left, at, leg, slope);
        }
    }

    public Site AddTo(Land land, SceneObject stand, Rect reach)
    {
        Site site = Site.Add<TrapController, ConcurrentFlow, TrapLoader>(land, stand, Books, reach).Rests(hasIdle: false)
            .When<SnapToAnyElementCondition>().When<ReleaseOnEveryElementCondition>().When<IdleWhenAllElementsNotTriggeredCondition>();
        for (int i = 0; i < Places; i++)
        {
            int length = s_Lengths[i];
            Vector2 start = FlyerAt(length, 0);
            site.AddPlace($"Element{i + 1}", new(start.X - 0.6f, start.Y - 0.45f, 1.2f, 0.8f),
                new(start, Out) { Exit = length - AfterExit, EarlyExit = 4, Way = picture => FlyerAt(length, picture), Leave = PlayerBlockingDirection.Right, Track = [.. Track(length)] }, "Hit");
        }
        return site;
    }

    /// <summary>The way of the camera, as seconds and places: it goes with the flyer, and at last ahead.</summary>
    IEnumerable<(float, Vector2)> Track(int length)
    {
        const int Keys = 6;
        for (int key = 0; key <= Keys; key++)
        {
            float part = (float)key / Keys, pictures = (length - AfterExit) * part;
            yield return (pictures / PicturesPerSecond, Vector2.Lerp(FlyerAt(length, pictures), Out, MathF.Pow(part, 5)));
        }
    }

    Vector2 FlyerAt(int length, float picture)
    {
        (Vector2 at, _, float slope) = At(length - picture);
        return at - Carrier.Seat + Vector2.Transform(Carrier.Seat + s_Rider, Matrix3x2.CreateRotation(Carrier.Tilt * slope * Angles.ToRadians));
    }

    /// <summary>Where the ride is when so many pictures are left: the point, the number of its leg, and the slope in degrees.</summary>
    (Vector2 At, int Leg, float Slope) At(float left)
    {
        float part = Math.Clamp((s_Lengths[0] - left) / (s_Lengths[0] - AfterExit), 0, 1), way = (0.45f * part + 0.55f * part * part) * (Points.Length - 1);
        int leg = Math.Min((int)way, Points.Length - 2);
        return (Vector2.Lerp(Points[leg], Points[leg + 1], way - leg), leg, SlopeAt(way));
    }

    /// <summary>The slope at a point of the way, from the middle of one leg to that of the next: at a bend, nobody tilts at once.</summary>
    float SlopeAt(float way)
    {
        int before = (int)MathF.Floor(way - 0.5f);
        return float.Lerp(SlopeOf(before), SlopeOf(before + 1), way - 0.5f - before);
    }

    /// <summary>The slope of a leg. Who leaps sits upright.</summary>
    float SlopeOf(int leg)
    {
        if (leg >= Leap)
            return 0;
        Vector2 along = Points[Math.Max(leg, 0) + 1] - Points[Math.Max(leg, 0)];
        return MathF.Atan2(along.Y, MathF.Abs(along.X)) / Angles.ToRadians;
    }
}
