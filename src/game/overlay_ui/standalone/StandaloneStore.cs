namespace StandaloneStore;

/// <summary>The pages over the scenes, as the scenes of a build with one title reach them.</summary>
public interface IStandaloneStoreFacade
{
    /// <summary>Whether something opens or closes.</summary>
    bool IsBusy { get; }

    /// <summary>Whether a page is seen. One that couldn't be made isn't.</summary>
    bool IsShowing { get; }

    /// <summary>Shows the title page. A call while another page is open is ignored.</summary>
    /// <param name="context">The place from which the page is opened, for the statistics.</param>
    /// <param name="closeAction">Called when the child wants to play, and all pages are closed.</param>
    void OpenAndGoToOnboarding(string context, Action? closeAction, SceneObject root);
}

/// <summary>Holds the one host of the pages over the scenes, in a build with one title.</summary>
public static class StandaloneStore
{
    static readonly PerSession<Func<IStandaloneStoreFacade>?> s_CreateFacadeFunc = new();
    static readonly PerSession<IStandaloneStoreFacade?> s_Facade = new();

    /// <summary>Makes the host of the pages over the scenes. Set before the first scene by a build that has some.</summary>
    public static Func<IStandaloneStoreFacade>? CreateFacadeFunc
    {
        get => s_CreateFacadeFunc.Value;
        set => s_CreateFacadeFunc.Value = value;
    }

    /// <summary>The host of the pages over the scenes, made on first use, and never again. Null in a build without any.</summary>
    public static IStandaloneStoreFacade? Facade => s_Facade.Value ??= CreateFacadeFunc?.Invoke();
}
