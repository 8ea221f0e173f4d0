using DezoBiz;

namespace Tests.NativePromoAnalytics;

public sealed class InviteLinkTests : TestSession
{
    sealed class Service : IAppsFlyerPlatform
    {
        public readonly List<string> Asked = [];

        public void Initialize(string? apiKey, string? appId, AppsFlyerListener appsFlyerListener) { }
        public void EnableCoppaCompliance() { }
        public void DisableCoppaCompliance() { }
        public void GenerateUserInviteLink(string? oneLinkId, Dictionary<string, string?> parameters, AppsFlyerListener listener) => Asked.Add($"{oneLinkId ?? "none"} {string.Join(' ', parameters)}");
    }

    [Fact]
    public void The_latest_request_gets_the_link_once()
    {
        Assert.False(ShareInviteUrlUtil.IsShareInviteUrlGenerationAvailable);
        Service service = new();
        List<string> told = [];
        AppsFlyerWrapper.Platform = service;
        Assert.True(ShareInviteUrlUtil.IsShareInviteUrlGenerationAvailable);
        ShareInviteUrlUtil.GenerateShareInviteUrl("a", "b", "c", link => told.Add($"nobody is there: '{link}'"));

        AppsFlyerWrapper.SetAPIKeys(new(null, null, null, null));
        AppsFlyerWrapper.LoadConversionData();
        AppsFlyerListener answers = AppsFlyerWrapper.SDKListener!;
        ShareInviteUrlUtil.GenerateShareInviteUrl("mail", "spring", "", link => told.Add($"first {link}"));
        ShareInviteUrlUtil.GenerateShareInviteUrl("mail", "spring", "x", link => told.Add($"second {link}"));
        answers.onInviteLinkGenerated("https://example.org/1");
        answers.onInviteLinkGenerated("https://example.org/2");
        ShareInviteUrlUtil.GenerateShareInviteUrl("mail", "spring", "x", link => told.Add($"third '{link}'"));
        answers.onInviteLinkGeneratedFailure("busy");
        Assert.Equal(["nobody is there: ''", "second https://example.org/1", "third ''"], told);
        Assert.Equal(["none [channel, mail] [campaign, spring]", "x [channel, mail] [campaign, spring]", "x [channel, mail] [campaign, spring]"], service.Asked);
    }
}
