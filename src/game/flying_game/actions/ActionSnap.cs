namespace Quillory.Actions;

/// <summary>Waits for both the camera and the flyer to arrive, and then calls once.</summary>
public sealed class ActionSnap : Component
{
    bool m_CameraFlag, m_PlayerFlag;

    public Action? CompletionHandler { get; private set; }

    public bool CameraFlag { get => m_CameraFlag; set => Set(value, m_PlayerFlag); }
    public bool PlayerFlag { get => m_PlayerFlag; set => Set(m_CameraFlag, value); }

    /// <summary>Begins to wait anew. An earlier handler that still waited is never called.</summary>
    public void Reset(Action? completionHandler)
    {
        m_CameraFlag = false;
        m_PlayerFlag = false;
        CompletionHandler = completionHandler;
    }

    public void CameraComplete() => CameraFlag = true;
    public void PlayerComplete() => PlayerFlag = true;

    void Set(bool camera, bool player)
    {
        if ((camera, player) == (m_CameraFlag, m_PlayerFlag))
            return;
        (m_CameraFlag, m_PlayerFlag) = (camera, player);
        if (!camera || !player || CompletionHandler is not { } completed)
            return;
        CompletionHandler = null;
        completed();
    }
}
