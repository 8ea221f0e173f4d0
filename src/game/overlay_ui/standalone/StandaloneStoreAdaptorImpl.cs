using DezoApp.Project;
using DezoLocalization;
using StandaloneStore;

namespace Standalone.Project;

/// <summary>Gives a build with one title its pages and their texts. In a build with several it does nothing.</summary>
public static class StandaloneStoreAdaptorImpl
{
    /// <summary>The tables with the texts of the pages, in the order in which they are asked.</summary>
    static readonly string[] s_Tables = ["DezoApp/Strings", "StandaloneStore/Localization/StandaloneStoreStrings", "StandaloneStore/Localization/DezoStoreStrings"];

    /// <summary>Sets up the pages and their texts. Runs before the first scene.</summary>
    public static void InitializeStandaloneStoreAdaptor()
    {
        if (ProjectInfo.Instance is not { IsStandaloneProject: true })
            return;
        StandaloneStore.StandaloneStore.CreateFacadeFunc = static () => new StandaloneStoreFacade();
        foreach (string table in s_Tables)
            LocalizationUtil.AddLocalizedStringReference(NamedResources.Load<LocalizedStringReference>(table));
    }
}
