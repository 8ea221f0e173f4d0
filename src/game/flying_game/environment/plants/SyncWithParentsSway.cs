namespace Quillory.Environment;

/// <summary>Moves its object to and fro with the plant that it belongs to: the higher it sits, the farther.</summary>
public sealed class SyncWithParentsSway : Component
{
    Renderer[]? m_Renderers;

    public Vector3 StartPosition { get; private set; }

    Renderer[] Renderers => m_Renderers ??= FindAllBelow<Renderer>();

    protected override void Wake() => StartPosition = Transform.LocalPosition;

    protected override void Update()
    {
        if (!IsSeen())
            return;
        Vector3 position = Transform.LocalPosition;
        Transform.LocalPosition = position with { X = StartPosition.X - 0.02f * MathF.Sin(0.5f * Clock.Now) * position.Y };
    }

    bool IsSeen()
    {
        foreach (Renderer renderer in Renderers)
        {
            if (renderer.IsVisible)
                return true;
        }
        return false;
    }
}
