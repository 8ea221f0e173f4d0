using DezoStore;

namespace DezoDebug;

/// <summary>
/// A page on which developers choose how stand-ins for accounts answer, where there are some, as with a <see cref="MockStoreModel"/>.
/// </summary>
public sealed class AccountPresets : Component
{
    static readonly Rect s_Button = new(0, 0, 300, 0);

    readonly List<(string Caption, Popup Presets, Action Reset)> m_Rows = [];

    /// <summary>Opens the panel with this page.</summary>
    public void Show()
    {
        // The page is found by this component, which Start hands to AddPage, so Start has to come
        // first; without a match FindIndex yields -1.
        DevUI.Instance.CurrentPageIndex = DevUI.Instance.Pages.FindIndex(page => page.ContextObject == this);
        DevUI.Instance.Show();
    }

    protected override void Wake()
    {
        Offer<MockAccountModel>("Account");
        Offer<MockInternetReachabilityOperation>("Internet");
        Offer<MockAccountSignInOperation>("Sign in");
        Offer<MockAccountSignOutOperation>("Sign out");
        Offer<MockAccountCreationOperation>("Create");
        Offer<MockAccountResetPasswordOperation>("Reset password");
        Offer<MockAccountChangePasswordOperation>("Change password");
        Offer<MockAccountChangeEmailOperation>("Change email");
        Offer<MockAccountFetchInfoOperastion>("Fetch profile");
        Offer<MockAccountContactUsOperation>("Contact us");
    }

    protected override void Start() => DevUI.AddPage("Accounts", this, Draw);

    void Draw(DevUI.DevUIPage page)
    {
        foreach ((string caption, Popup presets, _) in m_Rows)
        {
            using (Gui.Row())
            {
                Gui.Label(caption, 200);
                presets.Draw();
            }
        }
        if (Gui.Button("As they were"))
            ForgetChoices();
    }

    /// <summary>Chooses the usual answers again, and forgets that somebody has signed in, which all stand-ins share.</summary>
    void ForgetChoices()
    {
        MockAccountWebServerConfig tokens = new();
        (tokens.AccessToken, tokens.RefreshToken) = (null, null);
        // The popups aren't touched here: they follow through the event that Offer subscribes to.
        m_Rows.ForEach(static row => row.Reset());
    }

    void Offer<T>(string caption)
    {
        DefaultValueProvider provider = MockDefaultValueUtil.GetDefaultValueProvider<T>();
        Popup presets = Popup.Create(s_Button, "", provider.DefaultValueLabels);
        // Set before the handler is attached, so that taking over the current choice doesn't write
        // it back.
        presets.SelectedIndex = provider.SelectedIndex;
        presets.OnSelectionDidChange = (_, index) => MockDefaultValueUtil.SetDefaultValue<T>(index);
        provider.OnSelectedDefaultValueChangedAction += index => presets.SelectedIndex = index;
        // DefaultIndex is read when the reset runs, not when the row is made.
        m_Rows.Add((caption, presets, () => MockDefaultValueUtil.SetDefaultValue<T>(provider.DefaultIndex)));
    }
}
