using System.Collections;
using DezoLocalization;
using DezoUI;
using Stagehand.UI;
using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>The name of the game, a large button to start, and a small one for those who have an account.</summary>
[ReferenceableView]
public partial class AccountGettingStartedView : AnimatedView
{
    Routine? m_LocalizationMeshRoutine;

    /// <summary>The name as it is lettered in each language.</summary>
    [SceneData] internal LocalizedMeshReference? LocalizedTitleMeshReference { get => field.OrNull(); set; }

    [SceneData] internal partial MeshGraphic? LocalizedTitleMeshGraphic { get; set; }
    [SceneData] internal partial Button? GetStartedButton { get; set; }
    [SceneData] internal partial Label? GetStartedButtonText { get; set; }
    [SceneData] internal partial Button? AlreadyHaveAnAccountButton { get; set; }
    [SceneData] internal partial Label? AlreadyHaveAnAccountText { get; set; }
    [SceneData] internal partial Label? AlreadyHaveAnAccountSignInText { get; set; }

    public Action? GetStartedAction { get; set; }
    public Action? SignInAction { get; set; }

    public override void InitializeDummyValues()
    {
        base.InitializeDummyValues();
        GetStartedAction = SignInAction = static () => { };
    }

    public override void Repaint()
    {
        base.Repaint();
        GetStartedButtonText?.Text = GetStartedText();
        AlreadyHaveAnAccountText?.Text = GetString("GettingStarted.AlreadyHaveAnAccount.Text", "Already have an account?");
        AlreadyHaveAnAccountSignInText?.Text = GetSignInText();
        GetStartedButton?.Clicked = GetStartedAction is null ? null : () => InvokeIfNotBusy(GetStartedAction);
        AlreadyHaveAnAccountButton?.Clicked = SignInAction is null ? null : () => InvokeIfNotBusy(SignInAction);
        AlreadyHaveAnAccountButton?.SceneObject.IsActive = SignInAction is not null;

        m_LocalizationMeshRoutine?.Stop();
        m_LocalizationMeshRoutine = LocalizedTitleMeshReference is { } title && LocalizedTitleMeshGraphic is { } graphic ? StartRoutine(LoadTitle(title, graphic)) : null;
    }

    protected virtual string GetSignInText() => GetString("GettingStarted.SignIn.Text", "Sign in");
    protected virtual string GetStartedText() => GetString("GettingStarted.GettingStartedButton.Text", "Get started");

    protected override void Destroyed()
    {
        base.Destroyed();
        m_LocalizationMeshRoutine?.Stop();
        m_LocalizationMeshRoutine = null;
        GetStartedAction = null;
        SignInAction = null;
    }

    /// <summary>Shows the game's name in the player's language. If it can't be loaded, the one that is there stays.</summary>
    static IEnumerator LoadTitle(LocalizedMeshReference title, MeshGraphic graphic)
    {
        LocalizedResourceReferenceLoaderRequest<Mesh> request = title.LoadAsync();
        yield return request;
        if (request.asset is { } mesh)
            graphic.Mesh = mesh;
    }
}
