namespace DezoTouch;

/// <summary>Is offered each new touch, and follows those it takes until they end or are cancelled.</summary>
public interface ISingleTouchObserver
{
    /// <summary>Called with each new touch; true takes it.</summary>
    bool OnTouchBegan(Touch touch);

    /// <summary>Called every frame for a touch that the observer has taken, also when the finger rests.</summary>
    void OnTouchMoved(Touch touch);
    void OnTouchEnded(Touch touch);
    void OnTouchCancelled(Touch touch);
}

/// <summary>Is also offered, in every frame, the touches that nobody has ever taken. True takes the touch.</summary>
public interface IUnboundSingleTouchObserver : ISingleTouchObserver
{
    bool OnUnboundTouchBegan(Touch touch);
    bool OnUnboundTouchMoved(Touch touch);
    bool OnUnboundTouchEnded(Touch touch);
    bool OnUnboundTouchCancelled(Touch touch);
}

/// <summary>Sees all touches of a phase together, except those that a single-touch observer swallowed.</summary>
public interface IMultiTouchObserver
{
    void OnTouchesBegan(Touch[] touches);
    void OnTouchesMoved(Touch[] touches);
    void OnTouchesEnded(Touch[] touches);
    void OnTouchesCancelled(Touch[] touches);
}
