using DezoLocalization;
using DezoStore;
using Desktop.Scenes;
using Stagehand.UI;

namespace Tests.Overlay;

public sealed class PageTests : TestSession
{
    PackedLayer m_Layer = null!;

    public PageTests()
    {
        DeveloperScenes.OpenContent();
        foreach (string table in (string[])["StandaloneStoreStrings", "DezoStoreStrings"])
            LocalizationUtil.AddLocalizedStringReference(NamedResources.Load<LocalizedStringReference>($"StandaloneStore/Localization/{table}"));
    }

    void UntilIdle() => Until("nothing is on its way", () => !m_Layer.CoordinatorRunner!.IsBusy);

    [Fact]
    public void Every_page_of_the_settings_has_its_template()
    {
        StoreViewsPrefs views = StorePrefs.Instance.Views;
        Assert.NotEmpty(views.ViewReferences);
        Assert.All(views.ViewReferences, reference =>
        {
            Type type = SceneDataTypes.Find(reference.AssemblyQualifiedName)!;
            SceneObject template = Assets.Load<SceneObject>(views.GetViewPrefabForType(type)!.AssetPath!)!;
            Assert.Contains(template.Components, type.IsInstanceOfType);
        });
    }

    [Theory]
    [InlineData("2.0.0", "", true, "2.0.0")]
    [InlineData("2.0.0", "2.0.0", false, "2.0.0")]
    [InlineData("2.0.1", "2.0.0", true, "2.0.1")]
    [InlineData("0.9.9", "2.0.0", false, "")]
    [InlineData("2.0.0", "two", true, "2.0.0")]
    public void Parents_are_told_once_of_each_newer_version(string newest, string toldBefore, bool isTold, string toldAfter)
    {
        Version version = Version.Parse(newest);
        m_Layer = new(new UpdateVersionFlow(version.Major, version.Minor, version.Build));
        IConfigModel config = m_Layer.StoreModel!.Config;
        config.LastUpdateVersionDisplayed = toldBefore;
        bool hasLeft = false;
        m_Layer.OpenAndGoToAppUpdate("test", null, () => hasLeft = true, null, showActivityIndicator: true);
        UntilIdle();
        Assert.Equal((isTold, !isTold, toldAfter), (m_Layer.Find<AppUpdateView>() is not null, hasLeft, config.LastUpdateVersionDisplayed));
        Assert.Equal(toldBefore == "two" ? 1 : 0, TakeLog().Length);
    }

    [Fact]
    public void Nobody_is_left_before_a_page_that_only_waits()
    {
        m_Layer = new(new UpdateVersionFlow(9, 0, 0));
        bool hasLeft = false;
        m_Layer.OpenAndGoToAppUpdate("test", static () => throw new InvalidOperationException("no impression"), () => hasLeft = true, null, showActivityIndicator: true);
        UntilIdle();
        Assert.Contains("no impression", Assert.Single(TakeLog()));
        Assert.Equal((true, true), (hasLeft, m_Layer.IsReady));
    }

    [Theory]
    [InlineData("", "No")]
    [InlineData("https://example.org/app", "Yes")]
    public void A_link_is_shared_behind_the_gate_only(string address, string result)
    {
        StorePrefs.Instance.SocialSharePrefs.DefaultShareInviteUrl = address;
        // With a window it is that of the machine.
        Clipboard.Text = "";
        m_Layer = new();
        string? end = null;
        m_Layer.OpenAndGoToSocialShare("test", () => end = "No", () => end = "Yes");
        UntilIdle();
        m_Layer.Find<SocialShareView>()!.PrimaryButton!.Clicked!();
        UntilIdle();
        ParentalLockView gate = m_Layer.Find<ParentalLockView>()!;
        Assert.Equal("", Clipboard.Text);
        gate.PassAction!();
        UntilIdle();
        Assert.Equal((address, result, true), (Clipboard.Text, end, m_Layer.IsReady));
        Assert.Equal(["Store Parental Lock Result: Yes", $"Store Social Share Result: {result}"], m_Layer.Told);
    }

    /// <summary>The next one at the screen may be a child.</summary>
    [Fact]
    public void Whoever_has_passed_the_gate_is_asked_again_once_all_pages_are_closed()
    {
        m_Layer = new();
        int passes = 0;
        m_Layer.OpenAndGotoParentalLock("test", () => m_Layer.OpenAndGotoParentalLock("test", () => passes++, null, null), null, null);
        UntilIdle();
        m_Layer.Find<ParentalLockView>()!.PassAction!();
        UntilIdle();
        Assert.Equal((1, true), (passes, m_Layer.IsReady));
        m_Layer.OpenAndGotoParentalLock("test", () => passes++, null, null);
        UntilIdle();
        Assert.Equal((1, true), (passes, m_Layer.Find<ParentalLockView>() is not null));
    }

    [Fact]
    public void The_back_key_closes_a_dialog_that_leads_nowhere_back()
    {
        m_Layer = new(new UpdateVersionFlow(9, 0, 0));
        bool isClosed = false;
        m_Layer.OpenAndGoToAppUpdate("test", null, null, () => isClosed = true, showActivityIndicator: false);
        UntilIdle();
        Input.Post(new KeyInput(KeyCode.Escape, true));
        Tick();
        UntilIdle();
        Assert.Equal((true, true), (isClosed, m_Layer.IsReady));
        Assert.Equal(["Store App Update Result: No"], m_Layer.Told);
    }

    [Theory]
    [InlineData("gate", "Store Parental Lock Result: No")]
    [InlineData("update", "Store App Update Result: No")]
    [InlineData("sharing", "Store Social Share Result: No")]
    public void However_often_the_back_key_is_pressed_a_page_ends_once(string page, string result)
    {
        m_Layer = new(new UpdateVersionFlow(9, 0, 0));
        int ends = 0;
        Action end = () => ends++;
        if (page == "gate")
            m_Layer.OpenAndGotoParentalLock("test", null, null, end);
        else if (page == "update")
            m_Layer.OpenAndGoToAppUpdate("test", null, null, end, showActivityIndicator: false);
        else
            m_Layer.OpenAndGoToSocialShare("test", end, null);
        // From before it can be seen until after it has gone.
        for (int frame = 0; frame < 240; frame++)
        {
            Input.Post(new KeyInput(KeyCode.Escape, frame % 2 == 0));
            Tick();
        }
        Assert.Equal((1, true), (ends, m_Layer.IsReady));
        Assert.Equal([result], m_Layer.Told);
    }

    [Theory]
    [InlineData("<size=200>no</size>", "<size=200>no</size>")]
    [InlineData("too\n\n\nshort", "too short")]
    [InlineData("", null)]
    public void What_a_service_says_is_shown_as_it_came_as_far_as_it_fits(string text, string? shown)
    {
        m_Layer = new();
        ViewLoader<WebErrorView> loader = m_Layer.StoreFactory!.CreateViewLoader<WebErrorView>();
        loader.OnViewDidLoadAction = view => view.ErrorMessageText = shown is null ? string.Concat(Enumerable.Repeat("WWWW\n", 50_000)) : text;
        m_Layer.CoordinatorRunner!.OpenView(loader, animated: true, keepPrevious: false);
        UntilIdle();
        WebErrorView dialog = loader.View!;
        if (shown is not null)
            Assert.Equal((shown, false), (dialog.BodyText!.Text, dialog.BodyText.Settings.ReadsMarks));
        Transform close = dialog.CloseButton!.Transform;
        Rect screen = new(default, new(Session.Picture.Width, Session.Picture.Height));
        Rect place = dialog.Canvas!.ToScreen(close, close.Rect);
        Assert.Equal(place, place.Intersect(screen));
    }

    [Fact]
    public void Two_buttons_are_equally_wide_however_often_they_are_painted()
    {
        SceneObject page = new("page");
        ActionViewBase parts = page.Add<ActionViewBase>();
        (parts.PrimaryButton, parts.SecondaryButton) = (AddButton(200), AddButton(151));
        page.Transform.Size = new(1000, 100);
        page.Add<HorizontalGroup>();
        ActionView view = page.Add<ActionView>();
        view.Repaint();
        view.Repaint();
        Assert.Equal((0, 25), (parts.PrimaryButton.Find<LayoutGroup>()!.Padding.Left, parts.SecondaryButton.Find<LayoutGroup>()!.Padding.Right));

        Button AddButton(float width)
        {
            SceneObject button = new("button", page);
            button.Add<HorizontalGroup>();
            new SceneObject("words", button).Add<LayoutElement>().PreferredWidth = width;
            return button.Add<Button>();
        }
    }

    sealed class Form : AbstractAccountFormView;

    [Fact]
    public void A_form_reaches_from_its_footer_to_the_edge_and_repaints_its_fields()
    {
        SceneObject page = new("page", new SceneObject("canvas").Add<Canvas>().SceneObject) { IsActive = false };
        AccountFormViewBase parts = page.Add<AccountFormViewBase>();
        (parts.FooterArea, parts.FormBottomMeshGraphic) = (new SceneObject("footer", page).Transform, new SceneObject("bottom", page).Transform);
        (parts.FooterArea.SizeDelta, parts.FormBottomMeshGraphic.SizeDelta) = (new(400, 60), new(10, 30));
        InputField field = new SceneObject("field", page).Add<InputField>();
        field.Placeholder = new SceneObject("placeholder", field.SceneObject).Add<Label>();
        field.SceneObject.Add<FormEmailInput>();
        Form form = page.Add<Form>();
        page.IsActive = true;
        Tick();
        Assert.Equal(new((Session.Picture.Width - 400) / 2, 30), parts.FormBottomMeshGraphic.SizeDelta);
        parts.FooterArea.SizeDelta = new(600, 60);
        Tick();
        Assert.Equal((Session.Picture.Width - 600) / 2, parts.FormBottomMeshGraphic.SizeDelta.X);
        string before = field.Placeholder.Text;
        Locale.Current = new("fr");
        form.Repaint();
        Assert.NotEqual(before, field.Placeholder.Text);
    }
}
