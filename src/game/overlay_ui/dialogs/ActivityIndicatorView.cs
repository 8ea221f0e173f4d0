using Stagehand.UI;
using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>Stands beside a waiting view and knows its title.</summary>
public sealed partial class ActivityIndicatorViewBase : Component
{
    [SceneData] public partial Label? TitleText { get; internal set; }
}

/// <summary>Is seen while a flow waits for something. Without a title there is only the row of dots.</summary>
[ReferenceableView]
public class ActivityIndicatorView : AnimatedView
{
    public Label? TitleText => Find<ActivityIndicatorViewBase>()?.TitleText;

    public override void Repaint()
    {
        base.Repaint();
        if (GetTitleText() is { } text)
            SetTitleText(text);
        else
            TitleText?.SceneObject.IsActive = false;
    }

    public void SetTitleText(string text) => TitleText?.Text = text;

    protected virtual string? GetTitleText() => null;
}

[ReferenceableView]
public sealed class ActivityIndicatorConnectingView : ActivityIndicatorView
{
    protected override string? GetTitleText() => GetString("ActivityIndicator.Connecting.Title.Text", "Connecting");
}

[ReferenceableView]
public sealed class ActivityIndicatorSigningOutView : ActivityIndicatorView
{
    protected override string? GetTitleText() => GetString("ActivityIndicator.SigningOut.Title.Text", "Signing Out");
}
