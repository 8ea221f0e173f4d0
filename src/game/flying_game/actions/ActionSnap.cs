namespace Quillory.Actions;

/// <summary>Waits for both the camera and the flyer to arrive, and then calls once.</summary>
public sealed class ActionSnap : Component
{
    bool _cameraFlag, _playerFlag;

    public Action? CompletionHandler { get; private set; }

    public bool CameraFlag { get => _cameraFlag; set => Set(value, _playerFlag); }
    public bool PlayerFlag { get => _playerFlag; set => Set(_cameraFlag, value); }

    /// <summary>Begins anew. One that still waited is never called.</summary>
    public void Reset(Action? completionHandler) => (_cameraFlag, _playerFlag, CompletionHandler) = (false, false, completionHandler);

    public void CameraComplete() => CameraFlag = true;
    public void PlayerComplete() => PlayerFlag = true;

    void Set(bool camera, bool player)
    {
        if ((camera, player) == (_cameraFlag, _playerFlag))
            return;
        (_cameraFlag, _playerFlag) = (camera, player);
        if (!camera || !player || CompletionHandler is not { } completed)
            return;
        CompletionHandler = null;
        completed();
    }
}
