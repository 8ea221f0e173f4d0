using System.Globalization;
using DezoUtils;

namespace Tests.Foundation;

public sealed class UtilityTests : TestSession
{
    [Fact]
    public void Angles_and_periods_wrap_to_the_right_end()
    {
        (float Expected, float Value)[] cases =
        [
            (180, MathUtil.WrappedAngle(540)), (180, MathUtil.WrappedAngle(-180)), (-170, MathUtil.WrappedAngle(190)),
            (360, MathUtil.PositiveAngle(0)), (270, MathUtil.PositiveAngle(-90)), (5.5f, MathUtil.WrappedPeriodic(1.5f, -2, 5)),
            (90, MathUtil.SignedAngle(Vector3.UnitX, Vector3.UnitY)), (-45, MathUtil.SignedAngle(new(1, 1, 0), Vector3.UnitX)),
            (0, MathUtil.SignedAngle(Vector3.UnitX, -Vector3.UnitX)), (90, MathUtil.SignedAngle(Vector3.UnitY, Vector3.UnitX, -Vector3.UnitZ)),
        ];
        foreach ((float expected, float value) in cases)
            Assert.Equal(expected, value, 1e-4f);
    }

    [Fact]
    public void Curves_start_and_end_at_their_points_and_head_where_they_go()
    {
        Vector3 a = new(1, 2, 3), b = new(2, 4, 3), c = new(5, 4, 0), d = new(7, 0, 1);
        Assert.Equal((a, c), (MathUtil.Bezier(a, b, c, 0), MathUtil.Bezier(a, b, c, 1)));
        Assert.Equal((a, d), (MathUtil.Bezier(a, b, c, d, 0), MathUtil.Bezier(a, b, c, d, 1)));
        Vector3 slope = (MathUtil.Bezier(a, b, c, d, 0.41f) - MathUtil.Bezier(a, b, c, d, 0.39f)) / 0.02f;
        Assert.True(Vector3.Distance(slope, MathUtil.BezierTangent(a, b, c, d, 0.4f)) < 0.01f);

        Vector2 flat = MathUtil.PolarToCartesian(MathUtil.CartesianToPolar(new(-3, 4)));
        Vector3 round = MathUtil.SphericalToCartesian(MathUtil.CartesianToSpherical(d));
        Assert.True(Vector2.Distance(flat, new(-3, 4)) < 1e-5f && Vector3.Distance(round, d) < 1e-5f);
        Assert.Equal(Vector3.Zero, MathUtil.SphericalToCartesian(MathUtil.CartesianToSpherical(Vector3.Zero)));
    }

    [Fact]
    public void Dates_keep_the_time_on_the_wall()
    {
        DateTime date = new(2024, 2, 29, 23, 5, 9, 120, DateTimeKind.Local);
        Assert.Equal("2024-02-29 23:05:09Z", DateTimeUtil.ToString(date));
        Assert.Equal("2024-02-29T23:05:09.120Z", DateTimeUtil.ToIso8601String(date));
        Assert.Equal(new DateTime(2024, 2, 29, 23, 5, 9), DateTimeUtil.ToDateTime("2024-02-29 23:05:09Z"));
        Assert.Equal(date, DateTimeUtil.Iso8601StringToDateTime("2024-02-29T23:05:09.120Z"));
        Assert.Equal(new DateTime(2024, 3, 4), DateTimeUtil.ToDateTime("03/04/2024"));
        Assert.Equal(DateTime.MinValue, DateTimeUtil.ToDateTime("soon"));
        Assert.Equal(DateTime.MinValue, DateTimeUtil.ToDateTime(null));
        Assert.Equal(date, DateTimeUtil.ToUtcDateTime(DateTimeUtil.ToUtcMillisecondsSinceEpoch(date)));
        Assert.Equal("Jeudi 29 février", DateTimeUtil.ToLocalizedString(date, "fr", "dddd d MMMM", true));
        Assert.Equal("February", DateTimeUtil.ToLocalizedString(date, "xx", "MMMM", false));
    }

    [Theory]
    [InlineData("  What's  up, Zoë? ", 99, "What's_up_Zo")]
    [InlineData("It’s a/b: 5!", 99, "It's_ab:_5")]
    [InlineData("one two three", 8, "one_two")]
    [InlineData("?", 5, "")]
    public void Any_text_makes_a_file_name(string text, int length, string expected) =>
        Assert.Equal(expected, RuntimeAssetPathUtil.GetValidNameFromText(text, length));

    [Fact]
    public void Types_are_found_by_their_full_name()
    {
        Assert.Equal(typeof(MathUtil), TypeUtil.GetType("DezoUtils.MathUtil"));
        Assert.Equal(typeof(CultureInfo), TypeUtil.GetType("System.Globalization.CultureInfo"));
        Assert.Null(TypeUtil.GetType("DezoUtils.Nothing"));
        Assert.Null(TypeUtil.GetType(null));
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", MD5Hash.Hash("abc"));
    }

    sealed class Marker : Component;

    [Fact]
    public void The_nearest_component_is_found_breadth_first()
    {
        SceneObject root = new("root"), first = new("first", root), second = new("second", root), off = new("off", root) { IsActive = false };
        Marker deep = new SceneObject("deep", first).Add<Marker>(), near = second.Add<Marker>();
        Assert.Same(deep, root.Transform.GetComponentInChildren<Marker>(false));
        Assert.Same(near, root.Transform.GetComponentInChildren<Marker>(false, true));
        Marker hidden = new SceneObject("hidden", off).Add<Marker>();
        second.Destroy();
        first.DestroyNow();
        second.DestroyNow();
        Assert.Null(root.Transform.GetComponentInChildren<Marker>(false, true));
        Assert.Same(hidden, root.Transform.GetComponentInChildren<Marker>(true, true));
    }
}
