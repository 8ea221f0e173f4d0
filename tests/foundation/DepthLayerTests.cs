/*
 * Tests a tree of layers stacked towards negative z, where each layer takes one slice of
 * Layer.Spacing and its children lie on it before its next sibling begins. Child builds a layer
 * and notes its moves, Ranks prints the order as text, and AssertCompact walks the tree to prove
 * that there are no gaps or overlaps. The tests insert, remove, deactivate, pool and reparent
 * layers, then use these helpers to check that positions, indices and thickness still agree.
 */
using DezoCore.Depth;

namespace Tests.Foundation;

public sealed class DepthLayerTests : TestSession
{
    readonly Layer m_Root;
    readonly Diary m_Moved = [];

    public DepthLayerTests() => m_Root = new SceneObject("root").Add<Layer>();

    Layer Child(string name, Layer? parent = null)
    {
        // The listener is added after the layer has joined its parent, so the diary is about later
        // moves.
        Layer layer = new SceneObject(name, (parent ?? m_Root).SceneObject).Add<Layer>();
        layer.OnDepthDidChange += moved => m_Moved.Add(moved.Name);
        return layer;
    }

    /// <summary>Each layer with its slices from the root: "a1 b2".</summary>
    string Ranks() => string.Join(' ', m_Root.FindAllBelow<Layer>().Skip(1).Select(layer => layer.Name + layer.Rank));

    /// <summary>Every layer on this one begins where the one before it ends, and all of them together make its thickness.</summary>
    static void AssertCompact(Layer layer)
    {
        // The layer's own slice comes first, so its children start one spacing in. A layer with a
        // single leaf on it is thus two slices thick, 0.25.
        float depth = Layer.Spacing;
        for (int i = 0; i < layer.ChildCount; i++)
        {
            Layer child = layer.GetChildAt(i)!;
            Assert.Equal((depth, i), (-child.Transform.LocalPosition.Z, layer.IndexOf(child)));
            AssertCompact(child);
            depth += child.Thickness;
        }
        Assert.Equal(depth, layer.Thickness);
        Assert.Equal(layer.FindAllBelow<Layer>().Where(below => below.Parent == layer), layer.GetChildren());
    }

    [Fact]
    public void Layers_lie_one_before_the_other()
    {
        Layer a = Child("a"), b = Child("b"), c = Child("c");
        // Four slices, root included, make 0.5, so one slice is 0.125 and rank 2 lies at z -0.25.
        Assert.Equal((0.5f, "a1 b2 c3", -0.25f), (m_Root.Thickness, Ranks(), b.Transform.Position.Z));
        m_Moved.Take();

        Layer d = new SceneObject("d").Add<Layer>();
        d.Transform.Position = new(5, 6, 7);
        // Only b and c are pushed back, so only they report a move; d was made without Child and
        // has no listener. It keeps its x and y and gets a new z.
        m_Root.Insert(1, d);
        Assert.Equal(("a1 d2 b3 c4", "b c"), (Ranks(), m_Moved.Take()));
        Assert.Equal(new Vector3(5, 6, -0.25f), d.Transform.Position);

        Child("e", a);
        Assert.Equal("a1 e2 d3 b4 c5", Ranks());
        a.SceneObject.IsActive = false;
        Assert.Equal("d1 b2 c3", Ranks());
        a.SceneObject.IsActive = true;
        Assert.Equal("a1 e2 d3 b4 c5", Ranks());
        m_Root.Remove(c);
        Assert.Equal((null, 0, 0.625f), (c.Parent, c.Rank, m_Root.Thickness));
        // Positions outside the list are clamped to its ends: -1 puts c first and 99 puts d last.
        // As d is already a child, inserting it again moves it.
        m_Root.Insert(-1, c);
        m_Root.Insert(99, d);
        Assert.Equal("c1 a2 e3 b4 d5", Ranks());
        AssertCompact(m_Root);
    }

    [Fact]
    public void A_listener_that_fails_moves_no_layer_out_of_place()
    {
        Layer a = Child("a"), b = Child("b");
        // This listener throws twice: when c thickens a and pushes b back, and when a goes
        // inactive and b moves up. Adding d behind b does not touch it. The log holds the repeat
        // back and sums it up later, hence the 61 ticks.
        b.OnDepthDidChange += static _ => throw new InvalidOperationException("dizzy");
        Child("c", a);
        Child("d");
        a.SceneObject.IsActive = false;
        AssertCompact(m_Root);
        Tick(61);
        Assert.Equal(["InvalidOperationException: dizzy", "InvalidOperationException: dizzy (and 1 more like it)"], TakeLog());
    }

    [Fact]
    public void A_layer_out_of_a_pool_takes_the_place_that_it_is_given()
    {
        SceneObject pool = new("pool") { IsActive = false };
        Layer waiting = new SceneObject("w", pool).Add<Layer>();
        new SceneObject("x", waiting.SceneObject).Add<Layer>();
        Child("a");
        Child("b");
        // The pool is inactive, so w and x have had no place until now. Inserting w must bring x
        // along and leave two slices for them.
        m_Root.Insert(1, waiting);
        Assert.Equal("a1 w2 x3 b4", Ranks());
        AssertCompact(m_Root);
        // This goes through the transform and not through Remove, yet the gap has to close all the
        // same.
        waiting.Transform.SetParent(pool.Transform);
        Assert.Equal("a1 b2", Ranks());
        AssertCompact(m_Root);
    }

    [Fact]
    public void Many_can_come_at_once_and_are_put_in_place_together()
    {
        Layer a = Child("a");
        Child("b");
        // The flag is static and so outlives the test; it must be false again before anything else
        // builds layers. While it is set, c and d stay at local z 0 and share the rank of a.
        Layer.IsLayerRegistrationDisabled = true;
        SceneObject plain = new("plain", a.SceneObject);
        plain.Transform.LocalPosition = new(1, 2, 3);
        Child("c", a);
        Child("d", a);
        Layer.IsLayerRegistrationDisabled = false;
        Assert.Equal("a1 c1 d1 b2", Ranks());
        // Refreshing a spreads its children, pushes its sibling b back to 4, and flattens the z of
        // a child that is no layer.
        Layer.RefreshTree(a);
        Assert.Equal("a1 c2 d3 b4", Ranks());
        Assert.Equal(new Vector3(1, 2, 0), plain.Transform.LocalPosition);
        Layer.RefreshTree(m_Root);
        AssertCompact(m_Root);
    }

    [Theory]
    [InlineData(2.5f, 2)]
    [InlineData(3.5f, 4)]
    public void Ranks_are_rounded_to_even(float slices, int rank)
    {
        Layer a = Child("a");
        // The spacing is a power of two, so 2.5 and 3.5 slices are exact halves and the rounding
        // rule alone decides.
        a.Transform.LocalPosition = new(0, 0, -slices * Layer.Spacing);
        Assert.Equal(rank, a.Rank);
    }

    [Fact]
    public void However_layers_move_none_overlap()
    {
        List<Layer> layers = [m_Root];
        for (int step = 0; step < 400; step++)
        {
            // Both picks may be the same layer or lie inside one another. The guard on case 1
            // keeps a layer from being put into itself or its own subtree. When a guard fails the
            // step does nothing, and the tree is checked all the same.
            Layer layer = Chance.Pick(layers), other = Chance.Pick(layers);
            switch (Chance.Range(0, 4))
            {
                case 0 when layers.Count < 30:
                    layers.Add(Child($"{step}", layer));
                    break;
                case 1 when !other.Transform.IsPartOf(layer.Transform):
                    other.Insert(Chance.Range(-3, 5), layer);
                    break;
                case 2:
                    layer.SceneObject.IsActive = false;
                    AssertCompact(m_Root);
                    layer.SceneObject.IsActive = true;
                    break;
                case 3:
                    Layer.RefreshTree(layer);
                    break;
            }
            AssertCompact(m_Root);
        }
    }
}
