using DezoMoments;
using DezoStore;
using DezoStore.Accounts.Utils;

namespace Tests.AppShell;

public sealed class DeliveredGameTests : PackedGame
{
    [Fact]
    public void No_photo_and_no_account_has_anywhere_to_go()
    {
        foreach (StoreEnvironment environment in Enum.GetValues<StoreEnvironment>())
        {
            StoreWebServicePrefs service = StorePrefs.Instance.GetWebServicePrefs(environment);
            Assert.Equal(("", ""), (service.ServerUrl, service.MomentsUrl));
        }
        // Not even for a parent who was signed in by another title.
        new AccountWebServerConfig().AccessToken = new WebToken { Payload = new() { AccountId = "anna" } }.Encode();
        Assert.Equal("anna", new AccountModel().AccountId);
        Assert.False(MomentsAdaptor.IsUserSignedIn);
        Assert.Null(MomentsAdaptor.GetUploadUrl());
        Assert.Null(MomentsCache.Instance);
    }
}
