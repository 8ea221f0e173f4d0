namespace Stagehand;

/// <summary>
/// Lets a component's method hear an event for as long as the component is on:
/// <code>[ListensTo(nameof(Moveable))] void OnDidMove(Moveable moved, Vector2 delta)</code>
/// The first name is the member that answers whom to hear, asked when the component comes on and when one of its partial
/// properties is set. The second is the event, where it isn't called like the method. It hears from just before
/// <see cref="Component.Enabled"/> until just after <see cref="Component.Disabled"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class ListensToAttribute(string source, string? @event = null) : Attribute
{
    public string Source { get; } = source;
    public string? Event { get; } = @event;
}
