namespace DezoDebug;

/// <summary>Makes the pages of all areas. Another one is a line in <see cref="Init"/>.</summary>
public static class DeveloperPages
{
    public static void Init()
    {
        CrashLogger.Initialize();
        SceneObject home = new("developer pages");
        home.KeepAcrossLoads();
        home.Add<DezoCrew.Utils.CrewCharacterManagerDevUI>();
        home.Add<DezoMoments.MomentsDevUI>();
    }
}
