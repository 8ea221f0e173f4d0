namespace Stagehand.UI;

/// <summary>A control that can be clicked: pressed and let go in the same place, without dragging anything in between.</summary>
public sealed class Button : Control, IPointerClick
{
    /// <summary>What a click does. Setting it to null takes every listener away.</summary>
    public Action? Clicked { get; set; }

    public void PointerClick(PointerEvent pointer)
    {
        if (CanBeUsed)
            Clicked?.Invoke();
    }
}
