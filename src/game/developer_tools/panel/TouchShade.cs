using Stagehand.UI;

namespace DezoDebug;

/// <summary>Keeps touches from the canvases below a part of the screen.</summary>
sealed class TouchShade
{
    readonly SceneObject m_Home;
    readonly Transform m_Shield;

    public TouchShade(SceneObject owner, string name)
    {
        m_Home = new SceneObject("Canvas", owner) { IsLeftOutOfCopies = true };
        Canvas canvas = m_Home.Add<Canvas>();
        canvas.Order = int.MaxValue;
        SceneObject shield = new(name, m_Home);
        shield.Add<TouchShield>();
        m_Shield = shield.Transform;
    }

    /// <param name="area">In pixels from the upper left corner; none lets everything through.</param>
    public void Cover(Rect? area)
    {
        if (m_Home.IsGone)
            return;
        m_Home.IsActive = area is not null;
        if (area is not { } covered)
            return;
        m_Shield.Size = covered.Size;
        m_Shield.Position = new(covered.Center.X, Session.Current.Picture.Height - covered.Center.Y, 0);
    }
}
