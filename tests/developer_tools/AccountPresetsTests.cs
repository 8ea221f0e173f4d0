using DezoDebug;
using DezoStore;

namespace Tests.DeveloperTools;

public sealed class AccountPresetsTests : PanelSession
{
    [Fact]
    public void A_developer_chooses_how_stand_ins_for_accounts_answer()
    {
        MockStoreModel store = new(new ConfigModel());
        new SceneObject("accounts").Add<AccountPresets>();
        Tick();
        OpenPage("Accounts");
        Assert.False(store.Account.IsUserSignedIn);
        Press("No Account", "Signed in");
        Assert.True(store.Account.IsUserSignedIn);
        Press("Reachable", "Not Reachable");
        Assert.False(store.CheckInternetReachability().IsReachable);

        // Whoever else chooses is seen as well.
        MockDefaultValueUtil.SetDefaultValue<MockAccountSignInOperation>("WrongInformation");
        Tick();
        Assert.Contains("Wrong Information", Reader.Texts);
        Press("As they were");
        Tick();
        Assert.DoesNotContain("Wrong Information", Reader.Texts);
        Assert.Equal((true, false), (store.CheckInternetReachability().IsReachable, store.Account.IsUserSignedIn));
    }
}
