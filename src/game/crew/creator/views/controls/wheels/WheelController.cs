using DezoTouch;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>Something that a signal turns.</summary>
public interface ISignalView
{
    void CancelTouches();

    /// <summary>Called in each frame after all views have been updated: those that follow another one do it now.</summary>
    void LateUpdateView();
    void SetupView();
    void UpdateView();
}

/// <summary>Steps all wheels below it, once a frame.</summary>
public sealed partial class WheelController : Component
{
    ISignalView[] m_SignalViews = [];
    TouchArea[] m_TouchAreas = [];

    [SceneData, FindMain] public partial Camera? Camera { get; set; }

    public bool IsInitialized { get; private set; }

    public void SetupView()
    {
        if (!IsInitialized)
        {
            m_SignalViews = FindAllBelow<ISignalView>(includeInactive: true);
            m_TouchAreas = FindAllBelow<TouchArea>(includeInactive: true);
            IsInitialized = true;
        }
        foreach (ISignalView view in m_SignalViews)
            view.OrNull()?.SetupView();
        foreach (TouchArea area in m_TouchAreas)
            area.OrNull()?.Camera = Camera;
    }

    public void UpdateView(bool force)
    {
        foreach (ISignalView view in m_SignalViews)
            view.OrNull()?.UpdateView();
        foreach (ISignalView view in m_SignalViews)
            view.OrNull()?.LateUpdateView();
    }

    public void CleanupView() { }

    protected override void Enabled() => SetupView();
    protected override void Update() => UpdateView(force: false);
}
