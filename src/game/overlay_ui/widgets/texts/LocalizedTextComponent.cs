/*
 * Fills a label from a localized definition, or with text that code sets, and tints bold words on
 * request. Initialize does its work once, from Start or from the first use of PlainText or Text:
 * it finds the label and calls Repaint. In Auto mode Wake also hooks Repaint to the view listener,
 * so that the text is looked up anew when the view repaints; in Manual mode Repaint does nothing.
 * Both ways end in SetText, which subclasses can override together with GetText.
 */
using DezoLocalization;
using Stagehand.UI;

namespace DezoStore;

/// <summary>Shows a text in the player's language on the label beside it, and again whenever the view repaints.</summary>
public partial class LocalizedTextComponent : Component
{
    /// <summary>Who sets the text. The numbers are stored.</summary>
    public enum ExecutionMode
    {
        /// <summary>The component sets the text.</summary>
        Auto = 0,
        /// <summary>Code sets the text.</summary>
        Manual = 1,
    }

    [SceneData] internal ExecutionMode m_ExecutionMode;
    [SceneData] internal LocalizedStringDefinition? m_LocalizedStringDefinition;
    [SceneData] internal Label? m_PlainText;

    /// <summary>Whether bold words are also shown in <see cref="m_HighlightColor"/>.</summary>
    [SceneData] internal bool m_UseHighlightColor;
    [SceneData] internal Color m_HighlightColor;
    [SceneData] internal ViewListener? m_ViewListener;
    bool m_IsInitialized;

    public LocalizedStringDefinition? LocalizedStringDefinition => m_LocalizedStringDefinition;

    public Label? PlainText
    {
        get
        {
            Initialize();
            return m_PlainText.OrNull();
        }
    }

    public string? Text
    {
        get
        {
            Initialize();
            return GetText();
        }
        set
        {
            // Has to come before SetText: in Auto mode a later first run would repaint over the
            // new value, and the label may not have been found yet.
            Initialize();
            if (m_ExecutionMode != ExecutionMode.Manual)
                Log.Warning($"[{nameof(LocalizedTextComponent)}] Setting text on a LocalizedTextComponent not set to manual, the text will likely be overriden. ({Name})", this);
            SetText(value);
        }
    }

    public void Repaint()
    {
        if (m_ExecutionMode == ExecutionMode.Manual)
            return;
        if (m_LocalizedStringDefinition.OrNull() is { } definition)
            SetText(LocalizationUtil.GetString(definition.Key, definition.DefaultValue));
        else
            Log.Warning($"[{nameof(LocalizedTextComponent)}] No LocalizedStringDefinition has been set, text could not be updated after repaint {Name}", this);
    }

    protected virtual string? GetText() => m_PlainText.OrNull()?.Text;

    protected virtual void SetText(string? text)
    {
        if (m_UseHighlightColor)
            text = TextUtil.ReplaceBoldInString(text, m_HighlightColor, true);
        m_PlainText.OrNull()?.Text = text ?? "";
    }

    protected override void Wake()
    {
        if (m_ExecutionMode != ExecutionMode.Auto)
            return;
        m_ViewListener = m_ViewListener.OrNull() ?? Find<ViewListener>() ?? SceneObject.Add<ViewListener>();
        m_ViewListener.ViewRepaintImpl = _ => Repaint();
    }

    protected override void Start() => Initialize();

    void Initialize()
    {
        if (m_IsInitialized)
            return;
        // Set before Repaint, because an override of SetText that reads PlainText or Text comes
        // back here and would otherwise recurse without end.
        m_IsInitialized = true;
        m_PlainText = m_PlainText.OrNull() ?? Find<Label>();
        Repaint();
    }
}
