using DezoCore.Depth;
using DezoCrew.Rigs;
using DezoCrew.Utils;
using DezoUtils;

namespace Tests.Crew;

public sealed class CrewUtilityTests() : TestSession(new Card())
{
    sealed class Card : NullGraphicsDevice
    {
        public string Renderer { get; set; } = "";
        public string Driver { get; set; } = "";
        public override string Name => Renderer;
        public override string Version => Driver;
    }

    [Fact]
    public void Searches_end_where_the_next_part_or_character_begins()
    {
        // A friend in a wheelchair, who carries another friend.
        CrewCharacter friend = new SceneObject("friend").Add<CrewCharacter>();
        CrewPart chair = new SceneObject("chair", friend.SceneObject).Add<CrewPart>();
        CrewSlot seat = new SceneObject("seat", chair.SceneObject).Add<CrewSlot>();
        CrewPart body = new SceneObject("body", seat.SceneObject).Add<CrewPart>();
        CrewSlot hat = new SceneObject("hat", body.SceneObject).Add<CrewSlot>();
        CrewPart cap = new SceneObject("cap", hat.SceneObject).Add<CrewPart>();
        CrewPart other = new SceneObject("other", new SceneObject("small friend", hat.SceneObject).Add<CrewCharacter>().SceneObject).Add<CrewPart>();

        Assert.Same(seat, body.GetComponentInParentUntil<CrewSlot, CrewCharacter>());
        Assert.Null(chair.GetComponentInParentUntil<CrewSlot, CrewCharacter>());
        Assert.Null(other.GetComponentInParentUntil<CrewSlot, CrewCharacter>());
        Assert.Equal([body], seat.GetComponentsInChildrenUntilAnother<CrewPart, CrewSlot>(includeInactive: true));
        Assert.Equal([chair, body, cap], friend.GetComponentsInChildrenUntilAnother<CrewPart, CrewCharacter>(includeInactive: true));
        cap.SceneObject.IsActive = false;
        Assert.Equal([chair, body], friend.GetComponentsInChildrenUntilAnother<CrewPart, CrewCharacter>(includeInactive: false));
        body.SceneObject.Destroy();
        Assert.Null(seat.GetComponentInChildrenUntilAnother<CrewPart, CrewSlot>(includeInactive: true));
        Assert.Empty(((CrewSlot?)null).GetComponentsInChildrenUntilAnother<CrewPart, CrewSlot>(includeInactive: true));
    }

    [Theory]
    [InlineData("Adreno (TM) 530", "OpenGL ES 3.0 V@145", 25, false)]
    [InlineData("Adreno (TM) 530", "OpenGL ES 3.0 V@145", 22, false)]
    [InlineData("Adreno (TM) 530", "OpenGL ES 3.0 V@145", 24, true)]
    [InlineData("Adreno (TM) 530", "OpenGL ES 3.2 V@145", 25, true)]
    [InlineData("Mali-G71", "OpenGL ES 3.0", 25, true)]
    public void Some_drivers_cannot_recolour(string card, string version, int system, bool isSupported)
    {
        Card graphics = (Card)Session.Settings.Graphics!;
        graphics.Renderer = card;
        graphics.Driver = version;
        DeviceProfile.Current.SystemVersion = system;
        Assert.Equal(isSupported, CrewDeviceSupportUtil.IsDeviceSupported);
    }

    [Fact]
    public void A_run_turns_from_side_to_side_and_ends_where_it_began()
    {
        RotationAnimator icon = new SceneObject("icon").Add<RotationAnimator>();
        icon.Curve = Curve.Linear(0, 0, 1, 1);
        icon.RotationLimits = new(-10, 10);
        icon.AnimationTime = 1;
        icon.ResetAnimation();
        icon.Play();
        List<float> angles = [];
        while (icon.IsPlaying)
        {
            Tick();
            angles.Add(MathUtil.WrappedAngle(icon.Transform.LocalAngles.Z));
        }
        Assert.InRange(angles.Count, 59, 61);
        Assert.Equal((0, -10), (MathF.Round(angles[29]), MathF.Round(angles[^1])));
        Assert.InRange(angles.Max(), 9, 10.001f);

        UniformScaleAnimator star = new SceneObject("star").Add<UniformScaleAnimator>();
        (star.Curve, star.ScaleLimits) = (Curve.Linear(0, 0, 1, 1.2f), new(1, 2));
        star.UpdateAnimation(5);
        Assert.Equal(2.2f, star.Transform.LocalScale.X, 0.001f);
    }

    [Fact]
    public void A_mesh_has_room_for_eight_other_colours()
    {
        MeshRenderer mesh = new SceneObject("flag").Add<MeshRenderer>();
        MeshColorSwap swap = mesh.SceneObject.Add<MeshColorSwap>();
        swap.Renderers = [mesh, null];
        swap.Swaps = [.. Enumerable.Range(1, 10).Select(static i => new ColorSwapPair(new(i / 20f, 0, 0), new(0, i / 20f, 0)))];
        swap.SetNewColor(7, new(0, 0, 1));
        swap.SetNewColor(10, new(1, 1, 1));
        swap.ResetNewColor(0);
        swap.Apply();
        Assert.Equal(16, swap.ColorsCount);
        Assert.Equal([new(0.05f, 0, 0), new(0, 0.1f, 0), new(0, 0, 1), new(0.45f, 0, 0)],
            ((int[])[1, 2, 8, 9]).Select(i => Wardrobe.Shown(mesh, new(i / 20f, 0, 0))));
        swap.Swaps = swap.Swaps[..3];
        Assert.Equal(6, swap.ColorsCount);
        Assert.Same(Shaders.ColorSwap, Shader.Find(MeshColorSwap.ShaderName));
    }

    [Fact]
    public void What_is_lifted_into_another_layer_comes_back_in_front()
    {
        static Layer AddLayer(string name, Layer? below = null) => new SceneObject(name, below?.SceneObject).Add<Layer>();
        Layer shelf = AddLayer("shelf"), cup = AddLayer("cup", shelf), plate = AddLayer("plate", shelf), hand = AddLayer("hand");
        LayerDepthUpdater lift = cup.SceneObject.Add<LayerDepthUpdater>();
        lift.AddToTargetLayer();
        Assert.Same(shelf, cup.Parent);
        lift.SetDepthTarget(hand);
        lift.AddToTargetLayer();
        Assert.Same(hand, cup.Parent);
        lift.AddToPreviousLayer();
        Assert.Equal([plate, cup], shelf.GetChildren());
        hand.Transform.Position = new(5, 5, -3);
        lift.UpdateAutomatically = true;
        Tick();
        Assert.Equal(new(0, 0, -3), cup.Transform.Position);
    }
}
