using System.Xml.Linq;
using Content.App;
using Content.Pages;
using Packer;
using Packer.Art;
using Stagehand.UI;
using Standalone.Project;
using Standalone.Title.Effect;

namespace Content.Edition;

/// <summary>
/// A page before the film: the little star in its boat on the morning sea. The meadow begins without it, since no child should
/// wait; <c>./play --scene splash</c> shows it.
/// </summary>
sealed class Splash : IContent
{
    /// <summary>The width of the drawn sea and sky, in scene units. They join without a seam, and go on to both sides.</summary>
    const float Width = 12.8f;

    static readonly XNamespace s_Svg = "http://www.w3.org/2000/svg";

    public void AddTo(Workbench bench) => bench.Scene("content/edition/Splash.scene", () => [Build(bench, bench.Drawing("edition-title"))]);

    static SceneObject Build(Workbench bench, ArtSheet drawing)
    {
        SceneObject scene = Author.Object("splash");
        StageSet.AddCamera(scene, "#FBE9C4");
        SceneObject sheet = StageSet.AddSheet(scene);
        AddWide("splash-sky");
        bench.Place(drawing["splash-cloud-left"], sheet).Sway(2, 7);
        bench.Place(drawing["splash-cloud-right"], sheet).Sway(-2, 6.3f);
        bench.Place(drawing["splash-glow"], sheet).Breathe(2, 4);
        Author.Add<DezoApp.SteadyTurn>(bench.Place(drawing["splash-sun"], sheet).Part("splash-sun-rays")).Seconds = -90;
        for (int i = 0; i < 3; i++)
            bench.Place(drawing[$"splash-gull-{i}"], sheet).Sway(3, 4 + i * 0.7f, bob: 0.1f);
        AddWide("splash-wave-0").Sway(0, 6, bob: 0.02f);
        AddWide("splash-wave-1").Sway(0, 5.3f, bob: -0.03f);
        AddBoat(bench.Place(drawing["splash-boat"], sheet));
        AddWide("splash-wave-2").Sway(0, 4.6f, bob: 0.04f);
        AddWide("splash-wave-3").Sway(0, 4, bob: -0.05f);
        bench.PlaceWhole(bench.Draw("content/edition/deep-sea.svg", new(s_Svg + "svg", new XElement(s_Svg + "g", new XAttribute("id", "deep-sea"),
            new XElement(s_Svg + "path", new XAttribute("d", "M-2560 780L3840 780L3840 2400L-2560 2400Z"), new XAttribute("fill", "#4E9C9C")))))["deep-sea"], sheet);
        AddName(bench, sheet);

        SplashSceneController controller = Author.Add<SplashSceneController>(scene);
        controller.SplashView = AddButtons(bench, scene);
        return scene;

        SceneObject AddWide(string name)
        {
            SceneObject all = Author.Object($"{name} all", sheet);
            for (int i = -2; i <= 2; i++)
                bench.PlaceWhole(drawing[name], all).Transform.LocalPosition += new Vector3(i * Width, 0, 0);
            return all;
        }
    }

    static void AddBoat(SceneObject boat)
    {
        BoatRock rock = Author.Add<BoatRock>(boat);
        (rock.m_RotationSine, rock.m_BobSine) = (new(3, 0.2f, 0), new(0.05f, 0.5f, 0));
        boat.Part("splash-boat-flag").Sway(4, 1.7f);
        boat.Part("splash-boat-star-puppet-arm-right").Sway(25, 1.2f);
    }

    static void AddName(Workbench bench, SceneObject sheet)
    {
        SceneObject place = Author.Object("name place", sheet);
        place.Transform.LocalPosition = new(6.4f, -1.6f, 0);
        Lettering.AddName(bench, place, new(5.4f, 0.93f));
    }

    /// <summary>Adds a button that leads on, as a touch anywhere else does.</summary>
    static SplashView AddButtons(Workbench bench, SceneObject scene)
    {
        SceneObject page = Author.Object("page", scene);
        Author.Add<Canvas>(page);
        Author.Add<CanvasScaler>(page);
        SplashView view = Author.Add<SplashView>(page);
        SceneObject all = Author.Object("background", page);
        all.Transform.Stretch();
        Author.Add<TouchShield>(all);
        view.BackgroundButton = Author.Add<Button>(all);
        view.BackgroundButton.TakesFocus = false;
        view.CancelButton = PageButtons.AddRound(bench, page, "close");
        view.CancelButton.Transform.AnchorMin = view.CancelButton.Transform.AnchorMax = Vector2.One;
        view.CancelButton.Transform.AnchoredPosition = new(-60, -60);
        return view;
    }
}
