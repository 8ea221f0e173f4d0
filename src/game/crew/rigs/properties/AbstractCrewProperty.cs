using System.Collections;
using DezoCrew.Content;
using DezoCrew.Identifiers;
using DezoCrew.Utils.Coroutines;

namespace DezoCrew.Rigs;

/// <summary>A property whose value is an asset that the catalogues know by its identifier. Until it is told one, it has the author's.</summary>
public abstract class AbstractCrewProperty<TAsset, TValue> : Component, ICrewProperty<TValue>
    where TAsset : DataAsset, TValue, IIdentifiable
    where TValue : class
{
    int m_LastRequest;

    public event Action<ICrewProperty>? ValueDidChange;
    public event Action<ICrewProperty<TValue>>? TypedValueDidChange;

    public abstract string? PropertyName { get; }
    public virtual string? PropertyValue => Asset?.Identifier;
    public virtual TValue? TypedValue => Asset;

    /// <summary>The asset that is the property's value. Setting it tells nobody.</summary>
    private protected abstract TAsset? Asset { get; set; }

    /// <summary>The words by which the log calls the kind of value and its identifier, such as "voice" and "Voice ID".</summary>
    private protected abstract (string Kind, string Identifier) Terms { get; }

    public virtual void ApplyProperties(Dictionary<string, string?>? properties, Action<ICrewProperty>? onApplyCompleted)
    {
        if (CoroutineRunner.Instance is { } runner)
        {
            runner.StartRoutine(ApplyPropertiesAsync(properties, onApplyCompleted));
            return;
        }
        Log.Warning($"No coroutine runner; not applying properties in {Name}", this);
        onApplyCompleted?.Invoke(this);
    }

    /// <summary>Takes its value from the map at once, which finds only what has been loaded.</summary>
    public void ApplyPropertiesSync(Dictionary<string, string?>? properties, Action<ICrewProperty>? onApplyCompleted)
    {
        if (TryGetValue(properties, out string? value))
        {
            m_LastRequest++;
            Change(value is null ? null : CrewAssetCatalog.LoadSync<TAsset>(value));
        }
        onApplyCompleted?.Invoke(this);
    }

    IEnumerator ApplyPropertiesAsync(Dictionary<string, string?>? properties, Action<ICrewProperty>? onCompleted)
    {
        if (TryGetValue(properties, out string? value))
        {
            int request = ++m_LastRequest;
            TAsset? asset = null;
            if (value is not null)
            {
                Answer<TAsset> found = new();
                CrewAssetCatalog.Load<TAsset>(value, found.Give);
                yield return found;
                asset = found.Value.OrNull();
                if (asset is null)
                    Log.Error($"Could not load {Terms.Kind}.  {Terms.Identifier}:{value}, Property:{PropertyName}, Part:{Name}", this);
            }
            // What was chosen later may have been there earlier, and stays. Whoever waits for this one is told all the same.
            if (request == m_LastRequest && !IsGone)
                Change(asset);
        }
        onCompleted?.Invoke(this);
    }

    bool TryGetValue(Dictionary<string, string?>? properties, out string? value)
    {
        value = null;
        return PropertyName is { } name && properties is not null && properties.TryGetValue(name, out value);
    }

    void Change(TAsset? asset)
    {
        if (asset == Asset)
            return;
        Asset = asset;
        Log.GuardEach(ValueDidChange, this, static (handler, self) => handler(self));
        Log.GuardEach(TypedValueDidChange, this, static (handler, self) => handler(self));
    }
}
