using DezoStore;

namespace StandaloneStore;

/// <summary>What a build with one title knows: no more than its pages need.</summary>
public sealed class StandaloneAppModel : IAppModel
{
    public bool IsInitialized => Store is not null;
    public IStoreModel? Store { get; private set; }

    public void Init() => Store = new StoreModel(new ConfigModel());
}
