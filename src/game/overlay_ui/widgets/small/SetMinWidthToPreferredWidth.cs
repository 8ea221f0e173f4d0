using Stagehand.UI;

namespace DezoStore;

/// <summary>Keeps an object as wide as it wants to be, where others would take its room.</summary>
public sealed class SetMinWidthToPreferredWidth : Component
{
    LayoutElement? m_LayoutElement;
    ILayoutElement[] m_Others = [];

    protected override void Start()
    {
        m_LayoutElement = Find<LayoutElement>();
        m_Others = [.. SceneObject.FindAll<ILayoutElement>().Where(element => element != m_LayoutElement)];
    }

    protected override void Update()
    {
        if (m_LayoutElement.OrNull() is not { } own)
            return;
        // Its own minimum is left out: it would never let go of the widest text.
        float width = own.PreferredWidth;
        foreach (ILayoutElement element in m_Others)
            width = Math.Max(width, element.PreferredWidth);
        own.MinWidth = width;
    }
}
