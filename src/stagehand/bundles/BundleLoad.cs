namespace Stagehand;

/// <summary>A bundle on its way. Who no longer waits for it disposes this; a bundle that has arrived stays open.</summary>
public sealed class BundleLoad : LoadOperation, IDisposable
{
    volatile Bundle? m_Opened;

    internal BundleLoad(string file) : base(file) => Begin(() => m_Opened = Bundle.Open(file));

    /// <summary>The opened bundle; null until it is there, and after a failure.</summary>
    public Bundle? Bundle { get; private set; }

    public void Dispose() => GiveUp(() => m_Opened?.Dispose());

    private protected override void Complete() => Bundle = m_Opened;
}
