/*
 * Checks three small rules of the store that need no web service: which texts pass as e-mail
 * addresses, how a prefix gets into preference names, and when a reachability check knows its
 * answer. The first two call static helpers; the last sets the device's network and lets frames
 * pass with Tick. Culture and prefix are state beyond the single test, so the order of steps
 * matters.
 */
using DezoStore;

namespace Tests.Accounts;

public sealed class AccountRuleTests : TestSession
{
    [Theory]
    [InlineData("anna.b+toys@example.org", true)]
    [InlineData("ANNA@EXAMPLE.ORG", true)]
    [InlineData("anna@example", false)]
    [InlineData("anna..b@example.org", false)]
    [InlineData(".anna@example.org", false)]
    [InlineData("anna@-example.org", false)]
    [InlineData("anna@example.org ", false)]
    [InlineData("anna@example.org\n", false)]
    // Turkish writes the small letter without its dot; it is no letter of an address.
    [InlineData("ıda@example.org", false)]
    [InlineData("", false)]
    [InlineData(null, false)]
    public void An_address_is_one_in_every_language(string? address, bool isValid)
    {
        System.Globalization.CultureInfo before = System.Globalization.CultureInfo.CurrentCulture;
        // Turkish pairs i with İ and ı with I, so a check that folds case by the current culture
        // could take "ıda" for plain letters.
        System.Globalization.CultureInfo.CurrentCulture = new("tr-TR");
        try
        {
            Assert.Equal(isValid, StoreHelpers.IsValidEmailAddress(address));
        }
        finally
        {
            // Restored even when the assertion fails, or later code on this thread would run in
            // Turkish.
            System.Globalization.CultureInfo.CurrentCulture = before;
        }
    }

    [Fact]
    public void The_first_edition_names_the_preferences()
    {
        // Has to come before a prefix is set, while the default still stands.
        Assert.Equal("DezoStore.Age", PlayerPrefsUtil.AppendPlayerPrefsPrefix("{0}.Age"));
        // An empty prefix doesn't count as the first, so "Meadow" still gets in, and "Sky" after
        // it changes nothing.
        PlayerPrefsUtil.SetPlayerPrefsPrefix("");
        PlayerPrefsUtil.SetPlayerPrefsPrefix("Meadow");
        PlayerPrefsUtil.SetPlayerPrefsPrefix("Sky");
        Assert.Equal("Meadow.Age", PlayerPrefsUtil.AppendPlayerPrefsPrefix("{0}.Age"));
    }

    [Theory]
    [InlineData(NetworkKind.None, false)]
    [InlineData(NetworkKind.Carrier, true)]
    [InlineData(NetworkKind.LocalArea, true)]
    public void Whether_there_is_a_network_is_known_a_frame_later(NetworkKind network, bool isReachable)
    {
        DeviceProfile.Current.Network = network;
        InternetReachabilityOperation check = new();
        // IsReachable is looked at here for None alone; with a network the check is still waiting.
        Assert.Equal((isReachable, false), (check.KeepWaiting, network == NetworkKind.None && check.IsReachable));
        Tick(2);
        Assert.Equal((isReachable, InternetReachabilityOperationState.Complete), (check.IsReachable, check.State));
    }
}
