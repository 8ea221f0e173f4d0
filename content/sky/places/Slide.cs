using Content.Sky.Pictures;
using Packer;
using Quillory.Actions.Traps;
using Quillory.Actions.Traps.Conditions;
using Quillory.Flows;
using Quillory.Players;

namespace Content.Sky.Places;

/// <summary>The slide around its tower. Whoever lands on it slides down from there.</summary>
static class Slide
{
    const string Books = "slide";
    const int Rate = 15, Length = 45, AfterExit = 3;

    /// <summary>Where each place begins, in pictures before the end.</summary>
    static readonly int[] s_Lengths = [Length, 30, 18];

    /// <summary>The way down, and which rim hides the hooves. From the foot of the tower.</summary>
    static readonly (Vector2 At, string Rim)[] s_Way =
    [
        (new(0.45f, 4.6f), "top"), (new(0.95f, 4.4f), "top"), (new(1.5f, 4.02f), "top"), (new(1.85f, 3.65f), "top"),
        (new(1.6f, 3.34f), "middle"), (new(0.9f, 3.06f), "middle"), (new(0, 2.8f), "middle"), (new(-0.9f, 2.5f), "middle"), (new(-1.6f, 2.14f), "middle"), (new(-1.95f, 1.8f), "middle"),
        (new(-1.7f, 1.36f), "bottom"), (new(-1, 1.02f), "bottom"), (new(0, 0.72f), "bottom"), (new(1, 0.42f), "bottom"), (new(1.9f, 0.2f), "bottom"), (new(2.7f, 0.14f), "bottom"),
        // Its end is a jump.
        (new(3.2f, 0.36f), ""), (new(3.5f, 0.52f), ""),
    ];

    static readonly Vector2 s_Rider = new(0, 0.48f), s_Out = new(3.5f, 1);

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, $"{Books}/Poster", 1, static () => [Pose.Empty]);
        for (int i = 0; i < s_Lengths.Length; i++)
        {
            int length = s_Lengths[i];
            PictureBook.Add(bench, $"{Books}/Element{i + 1}/Hit", Rate, () => Motion.Draw(length, picture => DrawRide(bench, length - picture)),
                (0, $"slide-down-{i + 1}"), (length / 2, $"voice-piglet-giggle-{i + 1}"), (length - AfterExit, "voice-piglet-delighted-2"));
        }
    }

    public static void AddTo(Land land)
    {
        SceneObject stand = land.Whole("slide");
        Site site = Site.Add<TrapController, ConcurrentFlow, TrapLoader>(land, stand, Books, new(-2, 0, 5.5f, 5.5f)).Rests(hasIdle: false)
            .When<SnapToAnyElementCondition>().When<ReleaseOnEveryElementCondition>().When<IdleWhenCurrentElementNotTriggeredCondition>();
        for (int i = 0; i < s_Lengths.Length; i++)
        {
            int length = s_Lengths[i];
            Vector2 start = At(length).At + s_Rider;
            site.AddPlace($"Element{i + 1}", new(start.X - 0.6f, start.Y - 0.45f, 1.2f, 0.8f), new(start, s_Out)
            {
                Exit = length - AfterExit,
                EarlyExit = 4,
                Leave = PlayerBlockingDirection.Right,
                Track = [.. Enumerable.Range(0, 7).Select(key => ((length - AfterExit) * key / 6f / Rate, Vector2.Lerp(At(length - (length - AfterExit) * key / 6f).At + s_Rider, s_Out, MathF.Pow(key / 6f, 5))))],
            }, "Hit");
        }
    }

    /// <summary>So many pictures before the end. It grows faster all the time.</summary>
    static (Vector2 At, string Rim, float Slope) At(float left)
    {
        float part = Math.Clamp((Length - left) / (Length - AfterExit), 0, 1), way = (0.45f * part + 0.55f * part * part) * (s_Way.Length - 1);
        int from = Math.Min((int)way, s_Way.Length - 2);
        Vector2 along = s_Way[from + 1].At - s_Way[from].At;
        return (s_Way[from].At + along * (way - from), s_Way[from].Rim, MathF.Atan2(along.Y, MathF.Abs(along.X)) / Angles.ToRadians);
    }

    static Pose DrawRide(Workbench bench, int left)
    {
        if (left <= AfterExit)
            return Pose.Empty;
        (Vector2 at, string rim, float slope) = At(left);
        Pose rider = Drawings.Sitting(bench, left % 16 < 8 ? "ride-1" : "ride-0");
        bool isBack = rim == "middle";
        Pose sliding = (isBack ? rider.Mirrored() : rider).At(at, 1, (isBack ? -0.6f : 0.6f) * slope);
        return rim == "" ? sliding : Pose.Together(sliding, Pose.Of(Drawings.Find(bench, $"slide-rim-{rim}")));
    }
}
