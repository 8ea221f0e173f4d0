/*
 * Fixes event names as compile-time constants; an event sent under a changed text counts as a
 * different event.
 */
namespace DezoBiz;

/// <summary>Events that more than one area sends.</summary>
public static class MixpanelConstants
{
    public const string EventForParentsClicksHomeScreenIcon = "For Parents - Clicked on Home Screen";
    public const string EventXPromoClicksHomeScreenIcon = "X-Promo - Clicks Home Screen Icon";
    public const string EventXPromoImpressionIconOnHomeScreen = "X-Promo - Impression Icon on Home Screen";
}
