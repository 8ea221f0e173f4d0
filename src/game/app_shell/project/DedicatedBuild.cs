using DezoApp.Content;

namespace DezoApp;

/// <summary>The contents that a build is made of, for the tools that make it.</summary>
public sealed partial class DedicatedBuild : Component
{
    [SceneData] internal List<ContentInfo> m_ContentInfo = [];

    public IReadOnlyList<ContentInfo> ContentInfo => m_ContentInfo;
}
