/*
 * Checks curves, colour gradients and the player that moves an object along a clip. Curves and
 * gradients are tested by value, from static curves the tests share. The player is driven through
 * Tick, while a small component notes the position it finds in each late callback, so the expected
 * lists depend on the order of Sample, Play and Tick.
 */
namespace Tests.Engine;

public sealed partial class MotionTests : TestSession
{
    static readonly Curve s_Ease = Curve.EaseInOut(0, 1, 1, 0);
    /// <summary>
    /// The keys are out of time order, so the curve has to sort them. At 0.5 the slope of 3 at the
    /// foot adds 3/8 to an even 0.5, which gives 0.875.
    /// </summary>
    static readonly Curve s_Hill = new(new CurveKey(2, 0, -3, 0), new CurveKey(0, 0, 0, 3), new CurveKey(1, 1));
    /// <summary>
    /// An infinite slope out of a key holds its value up to the next: still 1 at 0.99, and 5 at 1.
    /// </summary>
    static readonly Curve s_Steps = new(new CurveKey(0, 1, 0, float.PositiveInfinity), new CurveKey(1, 5));

    public static TheoryData<Curve, float, float> Points => new()
    {
        { new Curve(), 3, 0 },
        { new Curve(new CurveKey(1, 7)), -5, 7 },
        { Curve.Linear(0, 2, 4, 10), 1, 4 },
        { Curve.Linear(0, 2, 4, 10), 9, 10 },
        { s_Ease, -1, 1 },
        { s_Ease, 0.25f, 1 - 3 / 16f + 2 / 64f },
        { s_Ease, 0.5f, 0.5f },
        { s_Ease, 2, 0 },
        // Steep at its foot, level on top: halfway up it is higher than the eased way would be.
        { s_Hill, 0.5f, 0.875f },
        { s_Hill, 1, 1 },
        { s_Hill, 1.5f, 0.875f },
        { s_Steps, 0.99f, 1 },
        { s_Steps, 1, 5 },
    };

    [Theory]
    [MemberData(nameof(Points))]
    public void A_curve_goes_smoothly_through_its_keys(Curve curve, float time, float expected) =>
        Assert.Equal(expected, curve.Evaluate(time), 5);

    [Fact]
    public void A_gradient_mixes_colours_and_opacity_apart()
    {
        Color red = new(1, 0, 0), blue = new(0, 0, 1);
        // The later colour key comes first here. Time 0.5 is midway between both pairs of keys, so
        // colour and opacity are each mixed by half; time 7 takes the last keys.
        ColorGradient gradient = new([new(blue, 0.75f), new(red, 0.25f)], [new(1, 0), new(0, 1)]);
        Assert.Equal(red, gradient.Evaluate(0));
        Assert.Equal(new Color(0.5f, 0, 0.5f, 0.5f), gradient.Evaluate(0.5f));
        Assert.Equal(blue.WithAlpha(0), gradient.Evaluate(7));
        Assert.Equal(Color.White, new ColorGradient().Evaluate(0.5f));
        Assert.Equal(new Color(0.5f, 0.5f, 0.5f, 0.5f), new ColorGradient(Color.Black, new Color(1, 1, 1, 0)).Evaluate(0.5f));
    }

    sealed class Follower : Component
    {
        public MotionPlayer? Leader;
        public readonly List<float> Seen = [];

        protected override void LateUpdate() => Seen.Add(Leader!.Transform.LocalPosition.X);
    }

    [Fact]
    public void A_player_moves_its_object_before_the_late_callbacks_and_stays_at_the_end()
    {
        MotionClip way = new() { X = Curve.Linear(0, 10, 0.05f, 13) };
        MotionPlayer player = new SceneObject("tracking").Add<MotionPlayer>();
        player.Play();
        Assert.False(player.IsPlaying);
        player.Clip = way;
        player.Sample(way.Length);
        Assert.Equal(13, player.Transform.LocalPosition.X);

        Follower follower = new SceneObject("camera").Add<Follower>();
        follower.Leader = player;
        Tick();
        player.Play();
        Tick(5);
        Assert.False(player.IsPlaying);
        // The leading 13 was sampled before Play. X then rises by 3 in 0.05 seconds, 1 a frame at
        // 60 ticks a second, and the first frame still shows the start.
        Assert.Equal([13, 10, 11, 12, 13, 13], follower.Seen.Select(x => MathF.Round(x, 3)));

        way.Loops = true;
        player.Play();
        Tick(5);
        Assert.True(player.IsPlaying);
        Assert.Equal([10, 11, 12], follower.Seen[6..9].Select(x => MathF.Round(x, 3)));
        player.SceneObject.IsActive = false;
        Assert.False(player.IsPlaying);
    }

    sealed partial class Painted : Component
    {
        [SceneData] public Curve Shape = new();
        [SceneData] public ColorGradient Colors = new();
    }

    [Fact]
    public void Curves_and_gradients_travel_with_a_copy()
    {
        Painted painted = new SceneObject("painted").Add<Painted>();
        (painted.Shape, painted.Colors) = (s_Ease, new ColorGradient(Color.Black, Color.White));
        Painted copy = painted.SceneObject.Copy().Find<Painted>()!;
        Assert.Equal(0.5f, copy.Shape.Evaluate(0.5f));
        Assert.Equal(Color.White, copy.Colors.Evaluate(1));
    }
}
