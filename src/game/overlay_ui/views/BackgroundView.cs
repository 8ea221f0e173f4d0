using System.Collections;
using Stagehand.UI;

namespace DezoStore;

/// <summary>Lies between the scene and the views while any is open, and keeps touches from the scene. Only under some is it seen.</summary>
public sealed class BackgroundView : View
{
    public override IEnumerator Appear(bool animated) => TransitionUtil.FadeIn(this, animated);
    public override IEnumerator Disappear(bool animated) => TransitionUtil.FadeOut(this, animated);

    public void ShowBackgroundGraphic() => Find<Image>()?.IsEnabled = true;
    public void HideBackgroundGraphic() => Find<Image>()?.IsEnabled = false;
}
