/*
 * Checks that Angles.Between turns one direction into another and that a Transform refuses values
 * that aren't finite. The turn is judged by what it does to vectors, not by its numbers, as many
 * quaternions lead to the same direction.
 */
namespace Tests.Engine;

public sealed class TransformTests : TestSession
{
    /// <summary>
    /// Some pairs are opposite or nearly so, where the cross product is zero or tiny and gives no
    /// usable axis; others differ in length, which must not matter.
    /// </summary>
    public static TheoryData<Vector3, Vector3> Directions => new()
    {
        { Vector3.UnitX, Vector3.UnitY }, { new(3, 0, 0), new(2, 2, 0) }, { new(1, 2, 3), new(-3, 1, 0.5f) }, { Vector3.UnitY, Vector3.UnitY * 5 },
        { Vector3.UnitX, -Vector3.UnitX }, { Vector3.UnitZ, -Vector3.UnitZ * 2 }, { new(1, 1, 0), new(-1, -1.0001f, 0) },
    };

    [Theory, MemberData(nameof(Directions))]
    public void A_turn_leads_from_one_direction_to_another(Vector3 from, Vector3 to)
    {
        Quaternion turn = Angles.Between(from, to);
        Assert.True(Vector3.Distance(Vector3.Normalize(to), Vector3.Transform(Vector3.Normalize(from), turn)) < 0.002f);
        // What lies in the picture stays in it.
        if (from.Z == 0 && to.Z == 0)
            Assert.Equal(0, Vector3.Transform(Vector3.UnitX, turn).Z, 0.001f);
        Assert.Equal(Quaternion.Identity, Angles.Between(from, default));
    }

    [Fact]
    public void What_is_not_finite_leaves_everything_where_it_was_and_is_told_once()
    {
        Transform thing = new SceneObject("thing").Transform;
        thing.LocalPosition = new(1, 2, 3);
        thing.LocalScale = new(2);
        thing.Size = new(30, 40);
        // One point carried through the Transform shows a change of place, turn or scale at once.
        Vector3 corner = thing.ToScenePoint(Vector3.One);
        foreach (float wrong in (float[])[float.NaN, float.PositiveInfinity, float.NegativeInfinity])
        {
            thing.LocalPosition = new(0, wrong, 0);
            thing.Position = new(wrong, 0, 0);
            thing.LocalRotation = new(0, 0, wrong, 1);
            thing.LocalScale = new(1, 1, wrong);
            thing.AnchoredPosition = new(wrong, 1);
            thing.Size = new(1, wrong);
        }
        Assert.Equal((corner, new Vector2(30, 40)), (thing.ToScenePoint(Vector3.One), thing.Size));
        // Three values through six setters are 18 refusals, but one message.
        Assert.Contains("'thing' was given a place, turn or size that isn't finite", Assert.Single(TakeLog()));
        // Negative zero, the largest float and the smallest positive one are finite and have to be
        // taken.
        thing.LocalPosition = new(-0f, float.MaxValue, float.Epsilon);
        Assert.Equal(float.MaxValue, thing.LocalPosition.Y);
    }
}
