namespace DezoStore;

/// <summary>What an edition knows; the layer over the scenes needs of it only the store's part.</summary>
public interface IAppModel
{
    bool IsInitialized { get; }
    IStoreModel? Store { get; }

    void Init();
}
