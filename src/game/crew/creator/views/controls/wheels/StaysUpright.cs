namespace DezoCrew.Creator.Views.Controls;

/// <summary>Keeps its object upright while what carries it turns, like the cabins of a big wheel.</summary>
public sealed class StaysUpright : Component
{
    /// <summary>The version of the object's place when it was last turned back.</summary>
    int m_Version = -1;

    protected override void LateUpdate()
    {
        if (Transform.Version == m_Version)
            return;
        Transform.Rotation = Quaternion.Identity;
        m_Version = Transform.Version;
    }
}
