namespace DezoStore;

/// <summary>The base of every gate for grown-ups. It has ways through and back, and an end when nobody is there any more.</summary>
[ReferenceableView]
public partial class ParentalLockView : AnimatedView
{
    public Action? PassAction { get; set; }
    public Action? CancelAction { get; set; }
    public Action? FailAction { get; set; }
    public Action? TimeoutAction { get; set; }

    public float TimeSinceLastInput { get; private set; }
    public bool IsTimeoutActive { get; private set; }

    /// <summary>The seconds without a touch after which the gate closes; 0 for a gate that waits for ever.</summary>
    public static float TimeoutInSeconds => StorePrefs.Find()?.StoreParentalLockPrefs.TimeoutInSeconds ?? 0;

    public override void OnDidAppear(bool animated)
    {
        base.OnDidAppear(animated);
        IsTimeoutActive = true;
    }

    public override void OnWillDisappear(bool animated)
    {
        base.OnWillDisappear(animated);
        IsTimeoutActive = false;
    }

    public override void OnEscapeButtonPressed()
    {
        IsTimeoutActive = false;
        Cancel();
    }

    protected virtual void Cancel() => InvokeIfNotBusy(CancelAction);
    protected virtual void Clear() { }
    protected virtual void Fail() => InvokeIfNotBusy(FailAction);
    protected virtual void Pass() => InvokeIfNotBusy(PassAction);
    protected virtual void Timeout() => InvokeIfNotBusy(TimeoutAction);

    protected override void Update()
    {
        if (!IsTimeoutActive)
            return;
        if (IsTouched)
        {
            TimeSinceLastInput = 0;
            return;
        }
        TimeSinceLastInput += Clock.Delta;
        if (TimeoutInSeconds <= 0 || TimeSinceLastInput < TimeoutInSeconds)
            return;
        IsTimeoutActive = false;
        Timeout();
    }

    /// <summary>Whether somebody touches the screen or types at this moment.</summary>
    static bool IsTouched => Input.Fingers.Length > 0 || Input.Mouse.IsHeld || Input.Typing.Length > 0;
}
