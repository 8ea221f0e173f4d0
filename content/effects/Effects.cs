using DezoCore.Depth;
using Packer;

namespace Content;

/// <summary>Small things in the air, for any stage. Those that are done after a moment are played by whoever needs them.</summary>
sealed class Effects : IContent
{
    public void AddTo(Workbench bench)
    {
        bench.Template("content/effects/Dust.template", () => Dust(bench));
        bench.Template("content/effects/Stars.template", () => Stars(bench));
        bench.Template("content/effects/Splinters.template", () => Splinters(bench));
        bench.Template("content/effects/Shower.template", () => Shower(bench));
        bench.Template("content/effects/Leaves.template", () => Leaves(bench));
        bench.Template("content/effects/Snow.template", () => Snow(bench));
        bench.Template("content/effects/Rain.template", () => Rain(bench));
    }

    /// <summary>Dust that rises when something soft has come down on the ground.</summary>
    public static SceneObject Dust(Workbench bench)
    {
        ParticleSystem dust = Moment("Dust", 7, bench, "effects/puff-1", "effects/puff-2", "effects/puff-3");
        dust.Area = new(0.7f, 0.1f);
        dust.IsAreaRound = true;
        dust.Spread = 85;
        dust.StartSpeed = new(0.6f, 2.2f);
        dust.Life = new(0.45f, 0.8f);
        dust.Size = new(0.5f, 1);
        (dust.Angle, dust.Spin) = (new(-20, 20), new(-40, 40));
        dust.Colors = new(Color.Parse("#FFF6E4"), Color.Parse("#FBEBD0"));
        // Shoots out, hangs in the air, and grows thin.
        dust.SpeedOverLife = new(new CurveKey(0, 1, 0, -3), new CurveKey(1, 0.05f));
        dust.SizeOverLife = new(new CurveKey(0, 0.4f, 0, 6), new CurveKey(0.35f, 1), new CurveKey(1, 0, -2.5f));
        return dust.SceneObject;
    }

    /// <summary>Stars that fly when something good has happened.</summary>
    public static SceneObject Stars(Workbench bench)
    {
        ParticleSystem stars = Moment("Stars", 12, bench, "effects/star-1", "effects/star-2", "effects/star-3");
        stars.Area = new(0.4f, 0.4f);
        stars.IsAreaRound = true;
        stars.Spread = 180;
        stars.StartSpeed = new(1.5f, 4.5f);
        stars.Life = new(0.6f, 1.1f);
        stars.Size = new(0.7f, 1.2f);
        stars.Angle = new(-30, 30);
        stars.Spin = new(-120, 120);
        stars.Gravity = new(0, -2.5f);
        stars.Colors = new([new(Color.Parse("#F6C445"), 0.5f), new(Color.Parse("#F08A4B"), 0.6f), new(Color.Parse("#F2A6A0"), 0.9f)]);
        stars.SpeedOverLife = new(new CurveKey(0, 1, 0, -2.5f), new CurveKey(1, 0.15f));
        stars.SizeOverLife = new(new CurveKey(0, 0, 0, 8), new CurveKey(0.2f, 1.15f), new CurveKey(0.35f, 1), new CurveKey(1, 0, -3));
        return stars.SceneObject;
    }

    /// <summary>Splinters that jump up and fall back when something hard has come down, or hay was stirred.</summary>
    public static SceneObject Splinters(Workbench bench)
    {
        ParticleSystem splinters = Moment("Splinters", 8, bench, "meadow-life/crumb-1", "meadow-life/crumb-2", "meadow-life/crumb-3");
        splinters.Area = new(0.8f, 0.1f);
        splinters.IsAreaRound = true;
        splinters.Spread = 60;
        splinters.StartSpeed = new(1.2f, 3);
        splinters.Life = new(0.4f, 0.7f);
        splinters.Size = new(0.5f, 0.9f);
        splinters.Angle = new(0, 360);
        splinters.Spin = new(-300, 300);
        splinters.Gravity = new(0, -9);
        splinters.Colors = new(Color.Parse("#EAD2A4"), Color.Parse("#C48C55"));
        splinters.SizeOverLife = new(new CurveKey(0, 1), new CurveKey(0.6f, 1), new CurveKey(1, 0, -3));
        return splinters.SceneObject;
    }

    /// <summary>Leaves that come down when a tree was shaken.</summary>
    public static SceneObject Shower(Workbench bench)
    {
        ParticleSystem leaves = Moment("Shower", 4, bench, "weather/leaf-1", "weather/leaf-1", "weather/leaf-2");
        leaves.Area = new(1.2f, 0.4f);
        leaves.IsAreaRound = true;
        leaves.Spread = 30;
        leaves.StartSpeed = new(-1.1f, -0.6f);
        leaves.Life = new(1.6f, 2.6f);
        leaves.Size = new(0.45f, 0.7f);
        leaves.Tumbles = true;
        leaves.Angle = new(0, 360);
        leaves.Spin = new(-110, 110);
        leaves.Sway = 0.7f;
        leaves.SizeOverLife = new(new CurveKey(0, 0, 0, 8), new CurveKey(0.15f, 1), new CurveKey(0.8f, 1), new CurveKey(1, 0, -4));
        return leaves.SceneObject;
    }

    /// <summary>Leaves that fall from the trees above, all the time. Their object stands above the upper edge of what is seen.</summary>
    static SceneObject Leaves(Workbench bench)
    {
        ParticleSystem leaves = Weather("Leaves", 1.6f, 12, bench, "weather/leaf-1", "weather/leaf-2", "weather/leaf-3");
        (leaves.StartSpeed, leaves.Size) = (new(-1, -0.6f), new(0.8f, 1.2f));
        leaves.Tumbles = true;
        leaves.Angle = new(0, 360);
        leaves.Spin = new(-110, 110);
        leaves.Sway = 0.9f;
        return leaves.SceneObject;
    }

    static SceneObject Snow(Workbench bench)
    {
        ParticleSystem snow = Weather("Snow", 18, 11, bench, "effects/snow-1", "effects/snow-2", "effects/snow-3", "effects/snow-1", "effects/snow-2", "weather/snowflake-3");
        (snow.StartSpeed, snow.Size) = (new(-1.1f, -0.7f), new(0.35f, 1));
        snow.Angle = new(0, 60);
        snow.Spin = new(-30, 30);
        snow.Sway = 0.35f;
        return snow.SceneObject;
    }

    static SceneObject Rain(Workbench bench)
    {
        ParticleSystem rain = Weather("Rain", 45, 1.6f, bench, "weather/raindrop-2", "weather/raindrop-3");
        (rain.StartSpeed, rain.Size) = (new(-8, -6), new(0.4f, 0.8f));
        return rain.SceneObject;
    }

    /// <summary>Makes an effect of so many particles at once, whenever somebody plays it.</summary>
    static ParticleSystem Moment(string name, int count, Workbench bench, params string[] shapes) => Particles.AddBurst(bench, Begin(name), count, shapes);

    /// <summary>Makes an effect that falls all over a wide screen, and looks as if it had begun long ago.</summary>
    static ParticleSystem Weather(string name, float rate, float life, Workbench bench, params string[] shapes)
    {
        ParticleSystem system = Particles.Add(bench, Begin(name), shapes);
        system.Rate = rate;
        system.Life = life;
        system.Area = new(20, 1);
        system.BeginsFull = true;
        return system;
    }

    static SceneObject Begin(string name)
    {
        SceneObject made = Author.Object(name);
        Author.Add<Layer>(made);
        return made;
    }
}
