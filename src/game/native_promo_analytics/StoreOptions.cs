namespace DezoBiz;

// Settings of a build, for those who publish it.

/// <summary>A build's settings for iOS: the number by which its store knows the app.</summary>
public sealed partial class iOSOptions : Component
{
    [SceneData] public string AppStoreId { get; internal set; } = "";

    protected override void Reset() => AppStoreId = "";
}

public sealed class KindleOptions : Component;

public sealed class ParentsOptions : Component;
