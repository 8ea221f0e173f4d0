namespace DezoNavigation;

/// <summary>A scene controller that can hold its scene still, as it does under a view that asks for it.</summary>
public interface IPausableSceneController
{
    bool IsPaused { get; set; }
}

/// <summary>
/// A scene controller whose readiness others can hold back. It is ready once every added check says so, asked in the order
/// in which they were added; then it forgets them.
/// </summary>
public interface IDelayableSceneController
{
    event Func<bool> IsReadyCheck;
}

/// <summary>Knows the point that a transition may centre on, in viewport coordinates from 0 to 1.</summary>
public interface ITransitionFocus
{
    Vector2 GetTransitionFocus();
}
