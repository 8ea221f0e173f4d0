using DezoBiz;
using DezoLocalization;
using DezoStore;
using Desktop.Scenes;
using Tests.Overlay;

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

    [Theory]
    [InlineData(false, "Yes")]
    [InlineData(true, "No")]
    public void While_a_link_is_being_made_the_gate_asks_for_no_other_and_who_leaves_gets_none(bool leaves, string result)
    {
        DeveloperScenes.OpenContent();
        LocalizationUtil.AddLocalizedStringReference(NamedResources.Load<LocalizedStringReference>("StandaloneStore/Localization/DezoStoreStrings"));
        Service service = new();
        AppsFlyerWrapper.Platform = service;
        AppsFlyerWrapper.SetAPIKeys(new(null, null, null, null));
        AppsFlyerWrapper.LoadConversionData();
        Clipboard.Text = "";
        PackedLayer layer = new();
        List<string> ends = [];
        SocialShareCoordinator sharing = layer.StoreFactory!.CreateCoordinator<SocialShareCoordinator>("test");
        sharing.ShareInviteUrlTemplateId = "x";
        sharing.CloseAction = () => ends.Add("No");
        sharing.SuccessAction = () => ends.Add("Yes");
        layer.CoordinatorRunner!.RunNext(sharing);
        UntilIdle();
        layer.Find<SocialShareView>()!.PrimaryButton!.Clicked!();
        UntilIdle();
        ParentalLockView gate = layer.Find<ParentalLockView>()!;
        gate.PassAction!();
        gate.PassAction();
        if (leaves)
            gate.CancelAction!();
        AppsFlyerWrapper.SDKListener!.onInviteLinkGenerated("https://example.org/1");
        Assert.Equal((1, leaves ? "" : "https://example.org/1"), (service.Asked.Count, Clipboard.Text));
        Assert.Equal([result], ends);
        Assert.Single(layer.Told, static told => told.StartsWith("Store Social Share Result"));

        void UntilIdle() => Until("nothing is on its way", () => !layer.CoordinatorRunner!.IsBusy);
    }
}
