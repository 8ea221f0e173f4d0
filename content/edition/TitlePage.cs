using Content.App;
using Content.Pages;
using DezoLocalization;
using DezoStore;
using DezoUI;
using Packer;
using Packer.Art;
using Stagehand.UI;
using StandaloneStore;

namespace Content.Edition;

/// <summary>
/// What lies over the theatre of an edition with one title: its name, the large button for the child, and two quiet ones for
/// parents. All of it stands where it belongs in the drawing.
/// </summary>
sealed class TitlePage : IContent
{
    public const string Name = "content/edition/lettering/name.asset";

    /// <summary>Where the name stands on its sign, and how much room it has there.</summary>
    public static readonly Vector2 NamePlace = new(700, 294), NameSize = new(400, 67);

    /// <summary>
    /// The size of the page on screens that are higher than wide: from the star above the higher theatre to the buttons below it.
    /// </summary>
    public static readonly Vector2 UprightSize = new(1280, 1730);

    const string Strings = "StandaloneStore/Localization/StandaloneStoreStrings";
    static readonly Vector2 s_Middle = new(640, 400), s_Small = new(372, 46);

    public void AddTo(Workbench bench)
    {
        Lettering.AddTo(bench, "name", "StandaloneStoreOptions.AppName.Text");
        PageLayer.AddView<TitleView>(bench, (page, view) => Build(bench, page, view));
    }

    static void Build(Workbench bench, SceneObject page, TitleView view)
    {
        // Else it would cover the stage and hold everything on it still.
        (view.IsFullscreen, view.PauseBackgroundContent) = (false, false);
        PageViews.Animate(page, AnimatedViewBase.TransitionType.Fade);
        SceneObject picture = Author.Object("picture", page);
        picture.Transform.Size = new(1280, 800);
        Author.Add<PictureFit>(picture).UprightSize = UprightSize;
        TitleViewBase parts = Author.Add<TitleViewBase>(page);

        SceneObject name = Put(picture, "name", NamePlace, NameSize, new(640, -92), 1.3f);
        parts.AppTitleMesh = Author.Add<MeshGraphic>(name);
        (parts.AppTitleMesh.ScaleMode, parts.AppTitleMesh.AlignMode) = (MeshGraphicScaleMode.AspectFit, MeshGraphicAlignMode.MiddleCenter);
        parts.AppTitleMesh.IsTouchable = false;
        parts.AppTitleLocalizedMeshReference = Author.Asset<LocalizedMeshReference>(Name);

        SceneObject logo = Put(picture, "logo", new(640, 746), new(220, 30), new(640, 1076), 1);
        PageTexts.Add(logo, "text", "", 21, PageArt.Paper, FontStyle.Bold).Align(TextAlignment.MiddleCenter).Fit(12).Says(bench, "TitleView.Logo.Text", table: Strings).Transform.Stretch();

        // Before the others, so that the keyboard comes to it first.
        AddPlay(bench, picture, parts);
        (parts.ForParentsButton, parts.ForParentsButtonText) = AddSmall(bench, picture, "for-parents", new(284, 745), new(332, 1216));
        (parts.PrivacyPolicyButton, Label policy) = AddSmall(bench, picture, "privacy-policy", new(996, 745), new(948, 1216));
        policy.Says(bench, "TitleView.PrivacyPolicy.Text", table: Strings);
    }

    static void AddPlay(Workbench bench, SceneObject picture, TitleViewBase parts)
    {
        SceneObject play = Put(picture, "play", new(640, 488), new(220, 220), new(640, 486), 1.72f);
        Author.Add<TouchShield>(play);
        SceneObject button = Author.Object("button", play);
        button.Transform.Stretch();
        button.Bounces(12);
        // It comes in over the scene's own button, which looks the same: half faded in, its papers would pale that.
        Author.Add<CanvasGroup>(button).IgnoresParents = true;
        ArtPart drawn = Drawing(bench)["play-rest-body"];
        Show(bench, button, drawn["play-rest-glow"]).SceneObject.Breathe(6, 1.6f);
        SceneObject focus = Show(bench, button, drawn["play-rest-disc"]).SceneObject;
        focus.Name = "focus";
        focus.IsActive = false;
        focus.Transform.LocalScale = new(1.4f);
        // Around the whole rim, whose paper is seen to be thick below.
        focus.Transform.AnchoredPosition -= new Vector2(0, 6);
        Author.Add<DrawnLook>(play).Focus = focus;
        foreach (string part in (string[])["play-rest-rim", "play-rest-disc", "play-rest-sign"])
            Show(bench, button, drawn[part]);
        parts.ContinueButton = Author.Add<Button>(play);
        parts.TitleViewAnimation = Author.Add<TitleViewAnimation>(play);
        (parts.TitleViewAnimation.ContinueButton, parts.TitleViewAnimation.ContinueButtonAudioClip) = (button, Author.Asset<SoundClip>("content/sounds/button-1.ogg"));
    }

    static (Button, Label) AddSmall(Workbench bench, SceneObject picture, string drawing, Vector2 place, Vector2 uprightPlace)
    {
        SceneObject holder = Put(picture, drawing, place, s_Small, uprightPlace, 1.5f);
        MeshImage image = Author.Add<MeshImage>(holder);
        image.Drawing = MeshOf(drawing);
        image.DrawnSize = s_Small;
        image.Border = new(22);
        image.IsTouchable = true;
        SceneObject face = Author.Object("face", holder);
        face.Transform.Stretch();
        Label label = PageTexts.Add(face, "text", "", 23, PageArt.Ink).Align(TextAlignment.MiddleCenter).Fit(14);
        label.Transform.Stretch();
        (label.Transform.OffsetMin, label.Transform.OffsetMax) = (new(20, 6), new(-20, -6));
        Button button = Author.Add<Button>(holder);
        PageButtons.AddLook(bench, holder, image, new(MeshOf(drawing), MeshOf("small-button-pressed"), MeshOf("small-button-off")), face.Transform).Sink = 3;
        return (button, label);

        Mesh? MeshOf(string name) => Drawing(bench)[name].Mesh;
    }

    /// <summary>Adds a part of the page. Places are those of the drawing, in pixels from its upper left corner.</summary>
    static SceneObject Put(SceneObject picture, string name, Vector2 place, Vector2 size, Vector2 uprightPlace, float uprightScale)
    {
        SceneObject part = Author.Object(name, picture);
        (part.Transform.Size, part.Transform.AnchoredPosition) = (size, FromMiddle(place));
        PageViews.Upright(part, FromMiddle(uprightPlace), scale: uprightScale);
        return part;
    }

    static Vector2 FromMiddle(Vector2 place) => (place - s_Middle) * new Vector2(1, -1);

    static MeshImage Show(Workbench bench, SceneObject parent, ArtPart part)
    {
        SceneObject shown = Author.Object(part.Name, parent);
        MeshImage image = Author.Add<MeshImage>(shown);
        // Around its own origin.
        image.Drawing = bench.Whole(part);
        image.DrawnSize = new(400, 400);
        shown.Transform.Size = new(400, 400);
        shown.Transform.AnchoredPosition = part.Position * 100;
        return image;
    }

    static ArtSheet Drawing(Workbench bench) => bench.Drawing("edition-title");
}
