namespace Stagehand.UI;

/// <summary>Brings fingers, mouse and keys to what lies on the canvases. One event system serves them all; without any, or with it switched off, canvases can only be looked at.</summary>
public sealed class EventSystem : Component
{
    static readonly PerSession<EventSystem?> s_Current = new();
    SceneObject? m_Focused;

    public static EventSystem? Current => s_Current.Value.OrNull();

    /// <summary>How far a finger moves before it drags, in inches: small hands tremble.</summary>
    public float DragDistance { get; set; } = 0.06f;

    /// <summary>The object that gets what is typed.</summary>
    public SceneObject? Focused
    {
        get => m_Focused.OrNull();
        set
        {
            if (value == m_Focused)
                return;
            SceneObject? before = m_Focused;
            m_Focused = value;
            before.OrNull()?.Find<Control>()?.LoseFocus();
            // The control that lost the keys may have given them to somebody else.
            if (m_Focused == value)
                value?.Find<Control>()?.GainFocus();
        }
    }

    /// <summary>The graphic in front that takes touches at this point of the screen.</summary>
    public static Graphic? GraphicAt(Vector2 screenPoint)
    {
        IReadOnlyList<Canvas> canvases = CanvasUpdates.Current.Canvases;
        for (int i = canvases.Count - 1; i >= 0; i--)
        {
            ReadOnlySpan<CanvasItem> items = canvases[i].Items;
            for (int at = items.Length - 1; at >= 0; at--)
            {
                Graphic graphic = items[at].Graphic;
                if (items[at].TakesTouches && graphic.IsOn && graphic.Contains(canvases[i].ToLocal(screenPoint, graphic.Transform))
                    && items[at].Mask?.Shows(canvases[i], screenPoint) != false)
                    return graphic;
            }
        }
        return null;
    }

    protected override void Enabled() => s_Current.Value ??= this;

    protected override void Disabled()
    {
        Focused = null;
        if (Current == this)
            s_Current.Value = null;
    }
}
