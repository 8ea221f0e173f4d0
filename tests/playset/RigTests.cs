using DezoPlayset.Bezier;
using DezoPlayset.Core;
using DezoPlayset.Effects.Bendy;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Bird;
using DezoPlayset.Toggles;

namespace Tests.Playset;

public sealed class RigTests : TestSession
{
    sealed class Part : RigPart
    {
        public Action<Part>? Step { get; set; }
        public int Steps { get; private set; }

        public override void UpdateDriver()
        {
            Steps++;
            Step?.Invoke(this);
        }
    }

    static Moveable AddBody(string name, Vector2 place, SceneObject? below = null)
    {
        Moveable body = new SceneObject(name, below).Add<Moveable>();
        body.Position = place;
        return body;
    }

    static void AssertNear(Vector2 expected, Vector2 actual) => Assert.Equal(0, Vector2.Distance(expected, actual), 0.0005f);

    [Fact]
    public void Parts_come_and_go_while_the_rig_is_stepped()
    {
        RigDriver rig = new SceneObject("octopus").Add<RigDriver>();
        Part first = rig.SceneObject.Add<Part>(), second = rig.SceneObject.Add<Part>();
        first.DriverPriority = 10;
        Part? born = null;
        first.Step = _ =>
        {
            second.IsEnabled = false;
            born ??= rig.SceneObject.Add<Part>();
        };
        rig.UpdateRig();
        Assert.Equal((1, 0, 0), (first.Steps, second.Steps, born!.Steps));
        second.IsEnabled = true;
        first.Step = null;
        rig.UpdateRig();
        Assert.Equal((2, 1, 1), (first.Steps, second.Steps, born.Steps));
    }

    [Fact]
    public void An_anchor_follows_its_dock_and_comes_back_with_a_new_one()
    {
        MoveableDock dock = new SceneObject("body").Add<MoveableDock>(), other = new SceneObject("other").Add<MoveableDock>();
        Moveable head = AddBody("head", new(1, 0));
        MoveableAnchor anchor = head.SceneObject.Add<MoveableAnchor>();
        anchor.PositionTracking = 0.25f;
        anchor.RotationTracking = 1;
        anchor.ScaleTracking = 1;
        anchor.Dock = dock;
        dock.Transform.Position = new(4, 0, 0);
        dock.UpdateDock();
        AssertNear(new(2, 0), head.Position);
        AssertNear(new(1, 0), head.Velocity);

        anchor.Dock = null;
        dock.UpdateDock();
        Assert.False(anchor.IsEnabled);
        AssertNear(new(2, 0), head.Position);

        // Tied anew where it is; what it no longer belongs to can't move it.
        other.Transform.LocalScale = new(0, 1, 1);
        anchor.PositionTracking = 1;
        anchor.Dock = other;
        (other.Transform.LocalScale, other.Transform.LocalAngles) = (new(1, 2, 1), new(0, 0, 90));
        dock.Transform.Position = default;
        dock.UpdateDock();
        other.UpdateDock();
        Assert.Equal(90, head.Transform.Angles.Z, 0.01f);
        // A dock without any width when it was tied says nothing about growth.
        Assert.Equal(new(1, 2, 1), head.Transform.LocalScale);
        Assert.True(float.IsFinite(head.Position.X + head.Position.Y));
    }

    [Fact]
    public void A_tube_has_its_width_on_both_sides_of_the_curve()
    {
        BezierRenderer tube = Add<BezierRenderer>(samples: 4);
        (tube.ConstantThickness, tube.Colour) = (0.5f, BezierRenderer.ColourMode.Constant);
        // A curve that is only a way has points, too.
        tube.ManualUpdate();
        Assert.Null(tube.Mesh);
        Assert.Equal([0, 1, 2, 3], tube.CurvePoints.Select(static point => MathF.Round(point.X, 3)));
        tube.RebuildMesh();
        Assert.Equal(8, tube.VertexCount);
        for (int i = 0; i < 4; i++)
        {
            AssertNear(new(i, -0.25f), tube.Mesh!.Vertices[2 * i].AsVector2());
            AssertNear(new(i, 0.25f), tube.Mesh.Vertices[2 * i + 1].AsVector2());
        }
        Assert.Equal([0, 1, 2, 2, 1, 3, 2, 3, 4, 4, 3, 5, 4, 5, 6, 6, 5, 7], tube.Mesh!.Indices[..18].ToArray());

        (tube.Thickness, tube.LinearThickness) = (BezierRenderer.ThicknessMode.Linear, new(0.1f, 0.4f));
        tube.EndPoint!.Position = tube.EndControl!.Position = new(3, 1, 0);
        tube.ManualUpdate();
        AssertNear(new(0, -0.05f), tube.Mesh.Vertices[0].AsVector2());
        // The last control lies on the end, where the curve has no direction of its own.
        Assert.Equal(0.4f, Vector3.Distance(tube.Mesh.Vertices[6], tube.Mesh.Vertices[7]), 0.001f);

        BezierRenderer.PathEnumerator way = tube.GetPointsEnumerator(3, new(0.8f, 0.2f));
        Assert.True(way.MoveNext());
        Assert.Equal(tube.PointAt(0.2f), way.Current);

        Mesh mesh = tube.Mesh;
        AssertCostsNoMemory(tube.ManualUpdate);
        tube.Destroy();
        Tick();
        Assert.False(mesh.Exists());
        Assert.DoesNotContain(tube.SceneObject.Transform.Children, static child => child.Name == "Mesh");
    }

    [Fact]
    public void A_limb_with_knobs_is_closed_and_one_without_a_curve_is_none()
    {
        KnobAndTubeBezierRenderer limb = Add<KnobAndTubeBezierRenderer>(samples: 24);
        (limb.KnobVertCount, limb.ConstantThickness) = (12, 0.5f);
        limb.RebuildMesh();
        Assert.Equal(404, limb.VertexCount);
        Assert.Equal([0, 1, 2, 2, 1, 3, 5, 4, 6], limb.Mesh!.Indices[..9].ToArray());
        Assert.Equal([16, 4, 5], limb.Mesh.Indices[39..42].ToArray());
        AssertNear(new(0, -0.25f), limb.Mesh.Vertices[5].AsVector2());
        limb.SampleCount = 1;
        limb.RebuildMesh();
        limb.ManualUpdate();
        Assert.Null(limb.Mesh);
    }

    [Theory]
    [InlineData(BezierRenderer.UpdateMode.Once)]
    [InlineData(BezierRenderer.UpdateMode.Continuous)]
    public void The_arm_of_a_copy_is_its_own(BezierRenderer.UpdateMode mode)
    {
        BezierRenderer arm = Author.Add<BezierRenderer>(new SceneObject("octopus"));
        arm.Mode = mode;
        Tick();
        BezierRenderer copy = arm.Copy();
        copy.EndPoint!.Position = new(2, 3, 0);
        copy.ManualUpdate();
        Tick();
        Assert.Equal(copy.Mesh, Assert.Single(copy.FindAllBelow<MeshFilter>()).SharedMesh);
        Assert.True(copy.Mesh!.Bounds.Max.Y > arm.Mesh!.Bounds.Max.Y + 1);
    }

    static T Add<T>(int samples) where T : BezierRenderer, new()
    {
        T tube = new SceneObject("tube").Add<T>();
        Transform[] points = [.. Enumerable.Range(0, 4).Select(x => AddBody($"point {x}", new(x, 0)).Transform)];
        tube.StartPoint = points[0];
        tube.StartControl = points[1];
        tube.EndControl = points[2];
        tube.EndPoint = points[3];
        tube.SampleCount = samples;
        return tube;
    }

    [Theory]
    [InlineData(1, false, 45)]
    [InlineData(-0.5f, false, -22.5f)]
    [InlineData(1, true, 135)]
    public void What_sits_on_a_curve_turns_with_it(float amount, bool isInverted, float angle)
    {
        BezierRenderer tube = Add<BezierRenderer>(samples: 4);
        BezierDock dock = tube.SceneObject.Add<BezierDock>();
        dock.BezierRenderer = tube;
        Moveable hand = AddBody("hand", default);
        Rotatable turning = hand.SceneObject.Add<Rotatable>();
        BezierAnchor anchor = hand.SceneObject.Add<BezierAnchor>();
        anchor.Dock = dock;
        anchor.CurveProgress = 1;
        anchor.RotationAmount = amount;
        anchor.InvertedRotation = isInverted;
        foreach (int side in (int[])[1, -1])
        {
            tube.EndPoint!.Position = new(3, side, 0);
            dock.UpdateDock();
            AssertNear(new(3, side), hand.Position);
            Assert.Equal(angle, turning.GlobalDegrees, 0.01f);
        }
    }

    [Fact]
    public void A_neck_bends_and_the_head_rides_on_it()
    {
        SceneObject neck = new("neck");
        BendyMesh mesh = neck.Add<BendyMesh>();
        neck.Add<MeshRenderer>().SharedMaterial = new Material(Shaders.Bend);
        SceneObject joint = new("joint");
        Rotatable turning = joint.Add<Rotatable>();
        turning.LocalEndPoint = new(0, 2);
        joint.Add<RotationSpring>().Stiffness = 0;
        BendyDock dock = neck.Add<BendyDock>();
        BendyAnchor head = AddBody("head", new(0, 2)).SceneObject.Add<BendyAnchor>();
        (head.Dock, head.RotationTracking) = (dock, 1);
        head.RefreshAnchorPoint();
        BendyPartDriver driver = joint.Add<BendyPartDriver>();
        (driver.BendyMesh, driver.BendyDock) = (mesh, dock);

        turning.Degrees = 30;
        driver.UpdateDriver();
        Assert.Equal(15, mesh.BendAmount, 0.001f);
        AssertNear(new(-1, MathF.Sqrt(3)), head.Position);
        PropertyBlock shown = new();
        mesh.Renderer!.GetProperties(shown);
        Assert.Equal(15, shown.GetFloat(ShaderProperty.Id("_Bend")), 0.001f);

        // Without a length there is nothing to bend.
        turning.LocalEndPoint = default;
        driver.UpdateDriver();
        Assert.Equal(0, mesh.BendAmount);
        AssertNear(new(0, 2), head.Position);
    }

    [Fact]
    public void A_wing_beats_to_its_side_and_survives_a_beat_of_no_length()
    {
        SceneObject wing = new("wing");
        wing.Add<Rotatable>();
        BirdWingFlapper flapper = wing.Add<BirdWingFlapper>();
        flapper.TargetAmount = 2;
        flapper.AmountResponse = 1;
        flapper.Range = 30;
        flapper.Period = 4;
        flapper.IsInverted = true;
        List<float> beat = [];
        for (int i = 0; i < 4; i++)
        {
            flapper.UpdateFlapper();
            beat.Add(MathF.Round(flapper.Rotatable!.Degrees));
        }
        Assert.Equal([-60, -30, 0, -30], beat);
        flapper.Period = 0;
        flapper.UpdateFlapper();
        Assert.Equal(-30, flapper.Rotatable!.Degrees, 0.01f);
    }

    [Theory]
    [InlineData(Toggle.Modes.Cycle, 3, 5)]
    [InlineData(Toggle.Modes.Random, 2, 0)]
    [InlineData(Toggle.Modes.Random, 1, 0)]
    [InlineData(Toggle.Modes.Cycle, 0, 0)]
    public void One_child_at_a_time_is_shown(Toggle.Modes mode, int count, int start)
    {
        Toggle lamp = new SceneObject("lamp").Add<Toggle>();
        (lamp.Mode, lamp.StartingIndex) = (mode, start);
        for (int i = 0; i < count; i++)
            _ = new SceneObject($"{i}", lamp.SceneObject);
        Tick();
        int before = Shown();
        Assert.Equal(start >= count ? -1 : before, before);
        for (int i = 0; i < 6; i++)
        {
            lamp.ToggleNext();
            int now = Shown();
            Assert.Equal(count > 1, now != before);
            Assert.Equal(count > 0, now >= 0);
            before = now;
        }

        int Shown() => lamp.Transform.Children.Where(static child => child.SceneObject.IsActive).Select(static child => child.SiblingIndex).SingleOrDefault(-1);
    }
}
