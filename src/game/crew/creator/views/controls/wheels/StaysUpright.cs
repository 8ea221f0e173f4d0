namespace DezoCrew.Creator.Views.Controls;

/// <summary>Keeps its object upright while what carries it turns, like the cabins of a big wheel.</summary>
public sealed class StaysUpright : Component
{
    protected override void LateUpdate()
    {
        if (Transform.Rotation != Quaternion.Identity)
            Transform.Rotation = Quaternion.Identity;
    }
}
