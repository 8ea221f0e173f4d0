using Stagehand.UI;
using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>Tells parents that the account is updated, and that the game can begin.</summary>
[ReferenceableView]
public sealed partial class AccountMigrationCompletedView : AnimatedView
{
    [SceneData] internal partial Label? TitleText { get; set; }
    [SceneData] internal partial Label? BodyText { get; set; }
    [SceneData] internal partial Label? PlayNowText { get; set; }
    [SceneData] internal partial Button? PlayNowButton { get; set; }

    public Action? PlayNowAction { get; set; }

    public override void Repaint()
    {
        base.Repaint();
        TitleText?.Text = GetString("AccountMigrationCompleted.Title.Text", "You're all set!");
        BodyText?.Text = GetString("AccountMigrationCompleted.Body.Text", "We'll email you to confirm the changes. Meanwhile,\nyou're ready to play Pombo Zumara.");
        PlayNowText?.Text = GetString("AccountMigrationCompleted.PlayNow.Text", "Play now");
        PlayNowButton?.Clicked = PlayNowAction is null ? null : DispatchPlayNowButton;
    }

    public void DispatchPlayNowButton() => InvokeIfNotBusy(PlayNowAction);

    protected override void Destroyed()
    {
        base.Destroyed();
        PlayNowAction = null;
    }
}
