using System.Runtime.CompilerServices;
using DezoNavigation;

namespace Desktop.Scenes;

/// <summary>Opens a scene of the packed content that lies beside the program.</summary>
static class PackedScene
{
    public static void Open(string path)
    {
        // Content names classes of the game, and the runtime only loads those when somebody needs them.
        RuntimeHelpers.RunModuleConstructor(typeof(SceneController).Module.ModuleHandle);
        foreach (string bundle in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content")).Order(StringComparer.Ordinal))
            Assets.Add(Bundle.Open(bundle));
        Scene.Load(path);
    }
}
