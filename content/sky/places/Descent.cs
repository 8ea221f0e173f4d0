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

    /// <summary>The way from the seat to the middle of the flyer on it, in metres.</summary>
    static readonly Vector2 s_Rider = new(0, 0.48f);

    /// <summary>How many pictures there are at the end without the flyer.</summary>
    const int AfterExit = 3;

    /// <summary>How long the flyer has to be left on a track until that takes it in again, in seconds.</summary>
    const float LeastStay = 1.5f;

    /// <summary>The same for the lower places of a hill, which lies in the way of whoever flies on from its foot.</summary>
    const float LeastStayOnHill = 4;

    /// <summary>How many pictures the ride has from each of the places.</summary>
    static readonly int[] s_Lengths = [42, 27, 15];

    /// <summary>Where the flyer sits on what carries it, in metres from the point around which both tilt, and by which part of the slope they do.</summary>
    public (Vector2 Seat, float Tilt) Carrier { get; init; }

    /// <summary>For how many pictures the flyer waits at each of the places, until what carries it has come there from the top.</summary>
    public int[] Waits { get; init; } = new int[Places];

    /// <summary>The number of the leg with which the flyer leaps.</summary>
    public int Leap => Points.Length - 3;

    /// <param name="draw">Draws a picture of the ride.</param>
    public void AddAssets(Workbench bench, Func<Moment, Pose> draw, params string[] sounds)
    {
        for (int i = 0; i < Places; i++)
        {
            int place = i, exit = ExitOf(i);
            PictureBook.Add(bench, $"{Books}/Element{i + 1}/Hit", PicturesPerSecond, () => Motion.Draw(exit + AfterExit, picture => draw(MomentOf(place, picture))),
                (0, sounds[i]), (Waits[i] + s_Lengths[i] / 2, $"voice-piglet-giggle-{i + 1}"), (exit, "voice-piglet-delighted-2"));
        }
    }

    public Site AddTo(Land land, SceneObject stand, Rect reach)
    {
        Site site = Site.Add<TrapController, ConcurrentFlow, TrapLoader>(land, stand, Books, reach).Rests(hasIdle: false)
            .When<SnapToAnyElementCondition>().When<ReleaseOnEveryElementCondition>().When<IdleWhenAllElementsNotTriggeredCondition>();
        for (int i = 0; i < Places; i++)
        {
            int place = i, exit = ExitOf(i);
            Vector2 start = FlyerAt(i, 0);
            // What carries the flyer waits at the top. It is larger than the flyer, and a finger at any end of it means a ride.
            Rect entrance = i == 0 && Carrier != default ? new(start.X - 1, start.Y - 0.8f, 2, 1.15f) : new(start.X - 0.6f, start.Y - 0.45f, 1.2f, 0.8f);
            SceneObject entry = site.AddPlace($"Element{i + 1}", entrance,
                new(start, Out) { Exit = exit, EarlyExit = 4, Way = picture => FlyerAt(place, picture), Leave = PlayerBlockingDirection.Right, Track = [.. Track(i)] },
                Carrier == default ? ["Hit"] : ["Hit", "Done"]);
            if (Carrier == default)
                OpenSlide(entry, i);
            else
                OpenHill(entry, i);
        }
        return site;
    }

    /// <summary>Lets a place on a slide take in whoever is sent to the track between it and the next one: they mean a ride.</summary>
    void OpenSlide(SceneObject entry, int place)
    {
        entry.Find<FlowElement>()!.LeastStay = LeastStay;
        Widen(entry, s_Lengths[place], place + 1 < Places ? s_Lengths[place + 1] : 0);
    }

    /// <summary>Lets what has carried the flyer go back up its hill by itself. Whoever is sent to the foot rides again from the top.</summary>
    void OpenHill(SceneObject entry, int place)
    {
        bool isTop = place == 0;
        entry.Find<FlowElement>()!.LeastStay = isTop ? LeastStay : LeastStayOnHill;
        if (isTop)
            Widen(entry, s_Lengths[place], 0, top: Out.Y);
        // It is there again before the flyer can be.
        WayBack back = Author.Add<WayBack>(entry);
        (back.Way, back.PicturesPerSecond) = ([.. Enumerable.Range(0, ExitOf(place) + AfterExit).Select(picture => CarrierAt(place, picture))], 1.5f * PicturesPerSecond);
    }

    /// <summary>Lets a place take in whoever is sent to a part of the track, too.</summary>
    /// <param name="from">How many pictures the ride still has where the part begins.</param>
    /// <param name="to">The same for where it ends.</param>
    /// <param name="top">What is higher than that is left out, in metres.</param>
    void Widen(SceneObject place, int from, int to, float top = float.PositiveInfinity)
    {
        for (int left = from - 1; left > to && At(left + 1).Leg < Leap; left--)
        {
            Vector2 rider = FlyerAt(0, ExitOf(0) - left);
            if (rider.Y < top)
                Site.Widen(place, new(rider.X - 0.4f, rider.Y - 0.83f, 0.8f, 0.65f));
        }
    }

    /// <summary>Where what carries the flyer is in a picture of the ride from one of the places, as a point and an angle in degrees.</summary>
    public Vector3 CarrierAt(int place, int picture) => CarrierAt(MomentOf(place, picture));

    /// <summary>The same for a moment. It stays where the flyer leaps off.</summary>
    public Vector3 CarrierAt(in Moment moment)
    {
        (Vector2 at, float slope) = moment.Leg < Leap ? (moment.At, moment.Slope) : (Points[Leap], SlopeAt(Leap));
        return new(at - Carrier.Seat, Carrier.Tilt * slope);
    }

    /// <summary>The first picture without the flyer, for the ride from one of the places.</summary>
    int ExitOf(int place) => Waits[place] + s_Lengths[place];

    /// <summary>The way of the camera, as seconds and places: it waits and goes with the flyer, and at last ahead.</summary>
    IEnumerable<(float, Vector2)> Track(int place)
    {
        const int Keys = 6;
        if (Waits[place] > 0)
            yield return (0, FlyerAt(place, 0));
        for (int key = 0; key <= Keys; key++)
        {
            float part = (float)key / Keys, picture = Waits[place] + s_Lengths[place] * part;
            yield return (picture / PicturesPerSecond, Vector2.Lerp(FlyerAt(place, picture), Out, MathF.Pow(part, 5)));
        }
    }

    Vector2 FlyerAt(int place, float picture)
    {
        (Vector2 at, _, float slope, _) = At(MathF.Min(ExitOf(place) - picture, s_Lengths[place]));
        return at - Carrier.Seat + Vector2.Transform(Carrier.Seat + s_Rider, Matrix3x2.CreateRotation(Carrier.Tilt * slope * Angles.ToRadians));
    }

    Moment MomentOf(int place, int picture)
    {
        int left = ExitOf(place) - picture;
        bool isWaiting = picture < Waits[place];
        (Vector2 at, int leg, float slope, float side) = At(isWaiting ? float.Lerp(s_Lengths[0], s_Lengths[place], Smoothing.Step((float)picture / Waits[place])) : left);
        return new(left, at, leg, slope, side, isWaiting ? FlyerAt(place, picture) : null);
    }

    /// <summary>Where the ride is when the flyer sits for so many pictures more, as a <see cref="Moment"/> tells it.</summary>
    (Vector2 At, int Leg, float Slope, float Side) At(float left)
    {
        float part = Math.Clamp(1 - left / s_Lengths[0], 0, 1), way = (0.45f * part + 0.55f * part * part) * (Points.Length - 1);
        int leg = Math.Min((int)way, Points.Length - 2);
        return (Vector2.Lerp(Points[leg], Points[leg + 1], way - leg), leg, SlopeAt(way), Ease(way, SideOf));
    }

    /// <summary>The slope at a point of the way, as a number of legs.</summary>
    float SlopeAt(float way) => Ease(way, SlopeOf);

    /// <summary>What is true of the legs, from the middle of one to that of the next: at a bend, nobody tilts or turns at once.</summary>
    static float Ease(float way, Func<int, float> of)
    {
        int before = (int)MathF.Floor(way - 0.5f);
        return float.Lerp(of(before), of(before + 1), way - 0.5f - before);
    }

    /// <summary>The slope of a leg. Who leaps sits upright.</summary>
    float SlopeOf(int leg)
    {
        if (leg >= Leap)
            return 0;
        Vector2 along = Along(leg);
        return MathF.Atan2(along.Y, MathF.Abs(along.X)) / Angles.ToRadians;
    }

    /// <summary>The side to which a leg leads. One that goes straight down, as in a bend, leads to none.</summary>
    float SideOf(int leg)
    {
        Vector2 along = Along(Math.Min(leg, Leap - 1));
        return Math.Clamp(along.X / MathF.Abs(along.Y), -1, 1);
    }

    Vector2 Along(int leg) => Points[Math.Max(leg, 0) + 1] - Points[Math.Max(leg, 0)];
}

/// <summary>A picture of a <see cref="Descent"/>.</summary>
/// <param name="Left">How many pictures are left until the flyer is out; 0 and less when it has flown on.</param>
/// <param name="At">The point where the flyer sits.</param>
/// <param name="Leg">The number of the leg of the way.</param>
/// <param name="Slope">The slope there in degrees, below 0 where it goes down.</param>
/// <param name="Side">The side to which the flyer looks, from -1 (left) to 1 (right); at 0, it looks at the child.</param>
/// <param name="Waiting">Where the middle of the flyer is while it still waits.</param>
readonly record struct Moment(int Left, Vector2 At, int Leg, float Slope, float Side, Vector2? Waiting);
