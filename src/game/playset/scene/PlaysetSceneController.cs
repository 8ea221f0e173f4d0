using DezoNavigation;
using DezoPlayset.Panning;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;

namespace DezoPlayset.Scene;

/// <summary>
/// The root of a playset. Nothing in a playset steps itself: this controller steps the services, once a frame and in a fixed
/// order, while the scene is ready and not paused.
/// </summary>
public sealed class PlaysetSceneController : SceneController, IPausableSceneController, IDelayableSceneController
{
    Cached<PanController> m_PanController;

    public event Func<bool>? IsReadyCheck;

    public bool IsPaused { get; set; }

    public override bool IsReady
    {
        get
        {
            foreach (Func<bool> isReady in Delegate.EnumerateInvocationList(IsReadyCheck))
            {
                if (!isReady())
                    return false;
            }
            IsReadyCheck = null;
            return true;
        }
    }

    protected override void Wake()
    {
        Clock.TargetFrameRate = 60;
        base.Wake();
    }

    protected override void LateUpdate()
    {
        if (IsReady && !IsPaused)
            UpdateScene();
    }

    void UpdateScene()
    {
        SpotManager.Instance?.UpdateDrivers();
        SocketManager.Instance?.UpdateDrivers();
        m_PanController.Get(this, static controller => controller.FindBelow<PanController>())?.UpdatePan();
    }
}
