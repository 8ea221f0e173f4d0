using System.ComponentModel;

namespace Stagehand;

// What the generated code of marked fields overrides. Nobody else needs to.
partial class Component
{
    /// <summary>Stores the marked fields, or sets them from what was stored.</summary>
    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual void ExchangeData(DataExchange data) { }

    /// <summary>Takes the marked fields from another component of the same class.</summary>
    [EditorBrowsable(EditorBrowsableState.Never)]
    protected virtual void CopyData(Component from, Copier copier) { }

    internal void CallExchangeData(DataExchange data) => ExchangeData(data);
    internal void CallCopyData(Component from, Copier copier) => CopyData(from, copier);

    /// <summary>A new component of the same class, without an object yet.</summary>
    internal Component MakeAlike() => Make(GetType(), m_IsEnabled);

    internal static Component Make(Type type, bool isEnabled)
    {
        Component made = (Component)SceneDataTypes.Make(type);
        made.m_IsEnabled = isEnabled;
        return made;
    }
}
