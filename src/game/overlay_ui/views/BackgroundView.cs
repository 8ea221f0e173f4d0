using System.Collections;
using Stagehand.UI;

namespace DezoStore;

/// <summary>The background between the scene and the views. Under views that fill the screen it is seen, and keeps touches from the scene.</summary>
public sealed partial class BackgroundView : View
{
    /// <summary>What stands before the plain colour, and is seen with it.</summary>
    [SceneData] internal SceneObject? Scenery { get; set; }

    public override IEnumerator Appear(bool animated) => TransitionUtil.FadeIn(this, animated);
    public override IEnumerator Disappear(bool animated) => TransitionUtil.FadeOut(this, animated);

    public void ShowBackgroundGraphic() => SetGraphic(true);
    public void HideBackgroundGraphic() => SetGraphic(false);

    void SetGraphic(bool isShown)
    {
        Find<Image>()?.IsEnabled = isShown;
        Scenery.OrNull()?.IsActive = isShown;
    }
}
