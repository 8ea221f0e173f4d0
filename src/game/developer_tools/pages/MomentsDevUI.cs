/*
 * Shows the state of the moments cache and lets a developer save, process or delete moments by
 * hand. Start registers DrawDevUI with DevUI, and the sections then read their values afresh in
 * each draw. The cache report is the exception: it is stored, and renewed through
 * UpdateCacheReport by the cache's events and the refresh button. Adaptor and Cache are null where
 * no adaptor can be made, and the account and the processing state then read as empty or False.
 * Saving runs as a coroutine, because the panel has to be out of sight for some frames before the
 * picture is taken.
 */
using System.Collections;
using DezoDebug;
using DezoUtils;

namespace DezoMoments;

/// <summary>A page about moments: who they belong to, how many wait on the device, and whether they can leave it.</summary>
public sealed class MomentsDevUI : Component
{
    /// <summary>
    /// Names the capture's coroutine, which is how IsCapturing finds out whether one is under way.
    /// </summary>
    const string CoKeyDevCapture = "DevCapture";

    static readonly Color s_Good = new(0, 1, 0), s_Bad = new(1, 0, 0);

    readonly Section m_Capture = new("Capture Details"), m_Cache = new("Cache Details"), m_Processing = new("Processing Details");
    readonly CarefulButton m_Delete = new("All moments of this account will be deleted, and nobody gets them. Really?");
    readonly CarefulButton m_Process = new("This deletes all moments of this account. Really?");
    CoroutineHelper? m_Coroutines;
    /// <summary>
    /// The cache whose event Enabled subscribed to. Disabled has to unsubscribe from this same
    /// object, and asking Cache again could give null or another one by then.
    /// </summary>
    MomentsCache? m_Heard;

    public string CacheCheckResult { get; private set; } = "";

    // Asked only where there is one: the adaptor's front warns each time, and pages are drawn in every frame.
    static IMomentsAdaptor? Adaptor => MomentsAdaptor.CreateMomentsAdaptorImpl is null ? null : MomentsAdaptor.MomentsAdaptorImpl;
    /// <summary>
    /// Asks Adaptor first, so that MomentsCache.Instance is not touched where no adaptor can be
    /// made.
    /// </summary>
    static MomentsCache? Cache => Adaptor is null ? null : MomentsCache.Instance;
    static string AccountId => Adaptor?.GetCurrentAccountId() ?? "";

    /// <summary>
    /// Reads as false without a cache, and setting it then does nothing. The flag itself is static
    /// on MomentsCache, so it is not tied to the life of this page.
    /// </summary>
    static bool IsDeletingMomentsWithoutUploading
    {
        get => Cache is not null && MomentsCache.DeleteMomentsWithoutUploading;
        set
        {
            if (Cache is not null)
                MomentsCache.DeleteMomentsWithoutUploading = value;
        }
    }

    static bool CanDoProcessingNow => Cache is not null && MomentsCache.CanDoProcessingNow;
    static bool IsProcessing => Cache?.IsProcessing == true;
    GuiStyle ButtonStyle => field ??= new(Gui.Skin.Button) { FixedHeight = 50, FixedWidth = 300 };
    bool IsCapturing => Coroutines.IsRunningCoroutine(CoKeyDevCapture);
    /// <summary>
    /// Made on first use, since a field initializer cannot refer to this.
    /// </summary>
    CoroutineHelper Coroutines => m_Coroutines ??= new(this);

    public static string GetDevCacheReport(string accountId)
    {
        if (accountId.Length == 0)
            return "Must log in an account";
        // Counts the directories directly inside the account's folder, each as one moment: three
        // of them give "3 moments cached for" and the id. Loose files and deeper directories do
        // not count. A null folder gets the same answer as one that is not on the disk.
        return MomentsCache.GetAccountUploadFolder(accountId) is { } folder && Directory.Exists(folder)
            ? $"{Directory.GetDirectories(folder).Length} moments cached for {accountId}"
            : $"No cache folder for {accountId}";
    }

    public void DrawDevUI(DevUI.DevUIPage page)
    {
        DrawSummary();
        m_Capture.Draw(ButtonStyle, DrawCaptureSection);
        m_Cache.Draw(ButtonStyle, DrawCacheSection);
        m_Processing.Draw(ButtonStyle, DrawProcessingSection);
    }

    protected override void Start() => DevUI.AddPage("Moments", this, DrawDevUI);

    protected override void Enabled()
    {
        MomentsCache.OnMomentWasCached += UpdateCacheReport;
        m_Heard = Cache;
        m_Heard?.OnProcessingDidComplete += UpdateCacheReport;
    }

    protected override void Disabled()
    {
        MomentsCache.OnMomentWasCached -= UpdateCacheReport;
        m_Heard?.OnProcessingDidComplete -= UpdateCacheReport;
    }

    /// <summary>
    /// Fits the event that hands over a moment. The moment is not used, as the report counts the
    /// folder again.
    /// </summary>
    void UpdateCacheReport(Moment moment) => UpdateCacheReport();

    void UpdateCacheReport()
    {
        // With nobody logged in, the last report stays as it is.
        if (AccountId is { Length: > 0 } id)
            CacheCheckResult = GetDevCacheReport(id);
    }

    void DrawSummary()
    {
        using (Gui.Box())
        {
            Title("Summary");
            using (Gui.Row())
            {
                MarkedLabel.Draw($"Can Process: {ColorBool(CanDoProcessingNow)}");
                MarkedLabel.Draw($"Is Processing: {ColorBool(IsProcessing)}");
            }
            if (AccountId is { Length: > 0 } id)
                Gui.Label($"AccountId: {id} ({Adaptor?.GetCurrentAccountEmail()})");
            else
                DrawNobody();
            if (IsDeletingMomentsWithoutUploading)
            {
                using (Gui.Box())
                using (Gui.Row())
                {
                    MarkedLabel.Draw(ColorText("Moments are being deleted without attempting to upload", s_Bad));
                    if (Gui.Button("Enable real uploads"))
                        IsDeletingMomentsWithoutUploading = false;
                }
            }
            // A capture needs an account to save for, and only one may run at a time, as each
            // hides the panel and shows it again.
            using (Gui.Enabled(AccountId.Length > 0 && !IsCapturing))
            {
                if (Gui.Button("Save a New Moment", style: ButtonStyle))
                    Coroutines.StartCoroutine(CoKeyDevCapture, CaptureMomentAsync());
            }
        }
    }

    static void DrawCaptureSection()
    {
        Info("This is the current info that will be inserted into a new Moment:");
        Gui.Label($"TopicId: {Adaptor?.GetCurrentTopicId()}");
        Gui.Label($"ActivityType: {Adaptor?.GetCurrentActivityType()}");
        Gui.Label($"ActivityId: {Adaptor?.GetCurrentActivityId()}");
    }

    void DrawCacheSection()
    {
        // Read once, so that the labels and the enabled state below agree within one draw.
        string id = AccountId;
        if (id.Length > 0)
        {
            Gui.Label($"AccountId: {id}");
            Gui.Label($"Account folder: {MomentsCache.GetAccountUploadFolder(id)}");
        }
        else
        {
            DrawNobody();
        }
        using (Gui.Enabled(id.Length > 0))
        using (Gui.Row())
        {
            Gui.Label($"Last check: {CacheCheckResult}");
            if (Gui.Button("Refresh Cache Check"))
                UpdateCacheReport();
        }
        using (Gui.Box())
        {
            MarkedLabel.Draw(ColorText("Configuration", new(0, 0, 1)));
            Gui.Label(MomentsCache.Configuration.ToString(pretty: true));
        }
    }

    void DrawProcessingSection()
    {
        using (Gui.Row())
        {
            // Going back to the server takes a plain button, since that deletes nothing. Switching
            // to deletion goes through m_Delete, which carries a warning.
            if (IsDeletingMomentsWithoutUploading)
            {
                MarkedLabel.Draw(ColorText("Handling: delete without contacting server", s_Bad));
                if (Gui.Button("Set Handling To: Server"))
                    IsDeletingMomentsWithoutUploading = false;
            }
            else
            {
                using (Gui.Column())
                {
                    MarkedLabel.Draw(ColorText("Handling: contact server", s_Good));
                    Gui.Label($"URL: {Adaptor?.GetUploadUrl()}");
                }
                if (m_Delete.Draw("Set Handling To: Delete"))
                    IsDeletingMomentsWithoutUploading = true;
            }
        }
        // Without a cache, this line and the next three read False, whatever the connection or the
        // project state may be.
        MarkedLabel.Draw($"Can Do Processing Now?: {ColorBool(CanDoProcessingNow)}");
        MarkedLabel.Draw($"- IsConnectionOkForUpload: {ColorBool(Cache is not null && MomentsCache.IsConnectionOkForUpload)}");
        MarkedLabel.Draw($"- IsProjectStateOkForProcessing: {ColorBool(Cache is not null && MomentsCache.IsProjectStateOkForProcessing)}");
        MarkedLabel.Draw($"- IsUserSignedIn: {ColorBool(Cache is not null && MomentsCache.IsUserSignedIn)}");
        Gui.Space(10);
        MarkedLabel.Draw($"Is Processing?: {ColorBool(IsProcessing)}");
        using (Gui.Enabled(!IsProcessing))
        {
            const string Text = "Start Processing";
            // With deletion on, processing destroys the moments, so the button with the question
            // takes the place of the plain one. Without a cache a press starts nothing.
            if (IsDeletingMomentsWithoutUploading ? m_Process.Draw(Text, style: ButtonStyle) : Gui.Button(Text, style: ButtonStyle))
                Cache?.StartProcessingUpdate();
        }
    }

    /// <summary>Saves a moment of what the game looks like without the panel.</summary>
    static IEnumerator CaptureMomentAsync()
    {
        DevUI.Current?.Hide();
        try
        {
            // The waiting gives the hidden panel time to leave the screen, and the end of the
            // frame is when the picture is complete. Capturing right after Hide could still show
            // the panel.
            yield return null;
            yield return null;
            yield return Wait.EndOfFrame;
            Texture screen = Session.Current.Picture.Capture();
            Moment.Create().SetMessage("Debug Moment").AddImage(screen).Save();
            // Destroyed only after Save, which needs the image.
            screen.Destroy();
        }
        finally
        {
            // Stands in finally so that the panel comes back even when the capture or the save
            // throws.
            DevUI.Current?.Show();
        }
    }

    void DrawNobody()
    {
        using (Gui.Box())
            MarkedLabel.Draw($"AccountId: {ColorText("Not Logged In", s_Bad)}");
        Info("A user must be logged in to save Moments");
    }

    static void Title(string text) => MarkedLabel.Draw($"<color=#1DA0DF><size=16>{text}</size></color>");
    static void Info(string text) => MarkedLabel.Draw($"<color=#FBF4A2><size=12>{text}</size></color>");
    /// <summary>
    /// The result holds a colour tag, so it goes to MarkedLabel rather than to a plain Gui.Label.
    /// </summary>
    static string ColorText(string text, Color color) => $"<color=#{Debug.ColorToHex(color).ToUpperInvariant()}>{text}</color>";
    static string ColorBool(bool value) => ColorText(value ? "True" : "False", value ? s_Good : s_Bad);
}
