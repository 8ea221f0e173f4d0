using System.Text.Json;
using DezoUtils;

namespace DezoStore;

/// <summary>
/// Tells the maker's other titles on this device who is signed in: each leaves its token under its product line and under "latest". Without
/// a pass phrase and a salt in the settings, nothing is left or found.
/// </summary>
public static class SharedKeychainUtil
{
    const string StorageFileName = "Pombo/storage.dat", Group = "Store", Service = "AccountToken", Latest = "latest";

    static readonly PerSession<AndroidStorageHandler?> s_StorageHandler = new(MakeStorageHandler);

    static AndroidStorageHandler? StorageHandler => s_StorageHandler.Value;

    public static void WriteAccountToken(string token, string? productLine)
    {
        string record = JsonConvert.SerializeObject(new AuthCacheJson(token, productLine));
        if (!string.IsNullOrEmpty(productLine))
            WriteToSharedKeychain(Group, Service, productLine, record);
        WriteToSharedKeychain(Group, Service, Latest, record);
    }

    public static string? ReadAccountToken(string? productLine) => ReadAndParseAccountToken(string.IsNullOrEmpty(productLine) ? Latest : productLine);

    /// <summary>Deletes the token of a product line. The latest goes, too, unless another title has left it.</summary>
    public static void DeleteAccountToken(string? productLine)
    {
        if (string.IsNullOrEmpty(productLine))
            return;
        string? own = ReadAndParseAccountToken(productLine);
        bool isLatest = !string.IsNullOrEmpty(own) && own == ReadAndParseAccountToken(Latest);
        DeleteFromSharedKeychain(Group, Service, productLine);
        if (isLatest)
            DeleteFromSharedKeychain(Group, Service, Latest);
    }

    static string? ReadAndParseAccountToken(string key)
    {
        if (ReadFromSharedKeychain(Group, Service, key) is not { Length: > 0 } record)
            return null;
        try
        {
            return JsonConvert.DeserializeObject<AuthCacheJson>(record)?.token;
        }
        catch (JsonException)
        {
            // What the text is, and where in it the fault lies, would say too much.
            StoreContext.Store.Error($"The shared token of {key} can't be read.");
            return null;
        }
    }

    public static string? ReadFromSharedKeychain(string group, string service, string key) => StorageHandler?.ReadStringFromStore(GetFormattedKeyName(group, service, key));
    public static void WriteToSharedKeychain(string group, string service, string key, string value) => StorageHandler?.SetStringInStore(GetFormattedKeyName(group, service, key), value);
    public static void DeleteFromSharedKeychain(string group, string service, string key) => StorageHandler?.DeleteStringFromStore(GetFormattedKeyName(group, service, key));

    public static string GetFormattedKeyName(string group, string service, string key) => $"{StorePrefs.Instance.SharedKeychain.Prefix}.{group}.{service}.{key}";

    static AndroidStorageHandler? MakeStorageHandler() => StorePrefs.Find()?.SharedKeychain is { IsSet: true } settings
        ? new AndroidStorageHandler(AESHasher.GetHashKey(settings.PassPhrase, settings.Salt), StorageFileName)
        : null;

    sealed record AuthCacheJson(string? token, string? productLine);
}
