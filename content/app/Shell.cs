using Content.App.Curtains;
using DezoApp;
using DezoApp.Content;
using DezoApp.Project;
using DezoCore.Scenes;
using DezoNavigation;
using Packer;

namespace Content.App;

/// <summary>The scenes around the contents: start, intro, title, loading and error.</summary>
sealed class Shell : IContent
{
    public const string Project = "content/app/Resources/ProjectInfo.asset";
    const string Scenes = "content/app/scenes", TitlePath = $"{Scenes}/Title.scene";

    /// <summary>The contents to which the title's three stages lead, from left to right.</summary>
    public static readonly string[] Stages = ["meadow", "friends", "sky"];

    /// <summary>The content to which a small thing beside the title's stages leads.</summary>
    public const string Aside = "painting";

    public void AddTo(Workbench bench)
    {
        Contents.AddSettings(bench);
        Contents.AddBroken(bench);
        Spinner.AddTo(bench);
        ClosedCurtain.AddTo(bench);
        bench.Data(Project, () => Describe(bench, [.. Stages, Aside], TitlePath));
        bench.Scene($"{Scenes}/Bootstrap.scene", static () => [BuildBootstrap<BootstrapSceneController>()]);
        IntroScene.AddTo(bench, $"{Scenes}/Intro.scene", TitlePath);
        TitleScene.AddTo(bench, TitlePath);
        bench.Scene($"{Scenes}/Error.scene", () => [ErrorScene.Build(bench)]);
        bench.Icon(PaperTheatre.Edition.Theatre.Icon, bench.Drawing("title")["frame-medal"], bench.Drawing("title")["star"]);
    }

    /// <summary>Describes what an edition consists of. The ways to its contents and back are the same in all.</summary>
    public static ProjectInfo Describe(Workbench bench, string[] contents, string mainScene)
    {
        ProjectInfo project = Author.Data<ProjectInfo>();
        project.ContentInfo = [.. contents.Select(static name => Author.Asset<ContentInfo>(Contents.InfoOf(name)))];
        (project.MainScene, project.NavigateToErrorScene) = (new(bench.GuidOf(mainScene)), Scene(bench, "Error"));
        (project.NavigateToContentScene, project.NavigateToProjectScene) = (Scene(bench, "WayIn"), Scene(bench, "WayBack"));
        SceneTransition curtain = Author.Asset<SceneTransition>(ClosedCurtain.Transition);
        project.NavigateToContentTransition = curtain;
        project.NavigateToProjectTransition = curtain;
        project.NavigateToErrorTransition = curtain;
        SceneObject spinner = Author.Asset<SceneObject>(Spinner.Template);
        (project.NavigateToContentLoadingSpinner, project.NavigateToProjectLoadingSpinner) = (spinner, spinner);
        return project;
    }

    /// <summary>Builds the scene with which the game begins, as dark as the room of the film that follows.</summary>
    public static SceneObject BuildBootstrap<T>() where T : BootstrapSceneController, new()
    {
        SceneObject scene = Author.Object("bootstrap");
        Author.Add<T>(scene);
        StageSet.AddCamera(scene, "#73879F");
        return scene;
    }

    static SceneReference Scene(Workbench bench, string name) => new(bench.GuidOf($"{Scenes}/{name}.scene"));
}
