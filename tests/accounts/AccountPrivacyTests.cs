/*
 * Drives account operations against the test's own server and then searches the log, the
 * operations' results, the bug report and all files on disk for tokens, addresses, passwords and
 * codes. The constructor puts the data folder and the shared folder below one temporary folder and
 * places a recording log in front of the session's handler, so the first test has everything to
 * search in reach. The other tests call SecretTexts.Hide directly, with a secret at many positions
 * and in many spellings, or check what stays readable in its result and in a report.
 */
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using DezoDebug;
using DezoStore;
using Server;

namespace Tests.Accounts;

/// <summary>Looks for everything secret that was sent or received, wherever it could have been left.</summary>
public sealed class AccountPrivacyTests : AccountSession
{
    // Few services write the sign in it as it is.
    new const string Anna = "anna+toys@example.org";

    /// <summary>
    /// Parent of both the data folder and the shared folder, so one recursive search covers what
    /// either of them holds.
    /// </summary>
    readonly string m_Folder;
    readonly RecentLog m_Log;

    /// <summary>
    /// The folder must exist before the base constructor runs, which needs a path below it;
    /// chaining lets the same path reach m_Folder.
    /// </summary>
    public AccountPrivacyTests() : this(Directory.CreateTempSubdirectory().FullName) { }

    AccountPrivacyTests(string folder) : base(dataFolder: Path.Combine(folder, "theatre"))
    {
        m_Folder = folder;
        // Wraps the handler that is set once the base constructor is through, so this has to stay
        // in the body.
        m_Log = new RecentLog(Log.Handler);
        Log.Handler = m_Log;
        DeviceProfile.Current.SharedFolder = folder;
        StorePrefs settings = Author.Data<StorePrefs>();
        (settings.WebService.ServerUrl, settings.WebService.ProductLine) = (Server.Address, "theatre");
        settings.SharedKeychain.PassPhrase = "a pass phrase";
        settings.SharedKeychain.Salt = "and its salt";
        settings.SharedKeychain.Prefix = "org.example";
        new StoredContent([]).PutNamed("DezoStore/StorePrefs_Persistant", settings);
        AppInfoSection.Init();
    }

    public override void Dispose()
    {
        // The session ends before its files are deleted from under it.
        base.Dispose();
        Directory.Delete(m_Folder, recursive: true);
    }

    [Fact]
    public void Nothing_secret_is_left_in_logs_results_reports_and_files()
    {
        AccountModel account = new();
        List<IAccountOperation> asked = [];
        // Keeps each operation, so that its result and address can be searched at the end.
        void Ask(IAccountOperation operation) => asked.Add(Ended(operation));

        Ask(account.AccountCreation(Anna, Password));
        Ask(account.AccountFetchProfile());
        account.UserEmailAddress = Anna;
        IAccountChangeEmailOperation change = account.AccountChangeEmail();
        Ask(change);
        // With the access token outdated, the next fetch can't simply use it again; tokens from
        // before and after belong to the secrets.
        Server.Accounts.OutdateAccess();
        Ask(account.AccountFetchProfile());
        // The account knows only its present tokens; earlier ones come from the headers of the
        // requests. The refresh token must stay second, as tokens[1] is used below.
        string[] tokens = [account.WebServerConfig!.AccessToken!, account.WebServerConfig.RefreshToken!, .. Server.Requests.Select(AuthorizationOf).OfType<string>()];
        string link = change.ChangeEmailUrl!, code = link.Split('/')[^1];
        // Pieces count, too: "anna" finds an address whose plus sign was escaped, and the first 40
        // characters find a refresh token that was cut off.
        string[] secrets = [.. tokens.Distinct(), Anna, "anna", Uri.EscapeDataString(Anna), Password, " the hills", code, tokens[1][..40]];

        // A broken service says everything that it knows, whole and in pieces.
        string told = $"<p>{string.Join(' ', tokens)} {Anna}, {Uri.EscapeDataString(Anna)} <a href='{link}'> "
            + $"{{\"code\" : \"{code}\", \\\"password\\\":\\\"{Password}\\\", \"refresh_token\":\"{tokens[1][..40]}";
        told = $"Nobody is {JsonSerializer.Serialize(Anna)}, {HtmlEncoder.Default.Encode(Anna)}. {told}";
        foreach (int status in new[] { 200, 422, 500 })
        {
            Server.Switch("/", Answer.With(status, told));
            // Of the four operations below, only the sign-in is given the password, so only its
            // answer repeats it in running text. The others meet it as an escaped JSON field.
            Server.Switch("/auth/login", Answer.With(status, $"What is {Password}? {told}"));
            Ask(account.AccountSignIn(Anna, Password));
            Ask(account.AccountResetPassword(Anna));
            Ask(account.AccountContactUs(Anna, "Other", "Somebody", "Hello"));
            Ask(account.AccountChangePassword());
        }
        // Another 4 s at 60 frames a second, for whatever is still written after the operations
        // have ended.
        Tick(240);

        List<(string Place, string Text)> places = [.. m_Log.Messages.Select(static message => ("the log", message.Text))];
        places.AddRange(asked.Select(static operation => ("a result", operation.RequestResult + operation.RequestUrl)));
        places.Add(("a report", BugReporter.Instance!.CreateBugReport().ToJsonString()));
        // Latin-1 turns each byte into one character, so binary files can be read and ASCII
        // secrets in them keep their form.
        places.AddRange(Directory.GetFiles(m_Folder, "*", SearchOption.AllDirectories).Select(static file => (file, Encoding.Latin1.GetString(File.ReadAllBytes(file)))));
        // Guards against a search that finds nothing because there was nothing to search.
        // Operations and report make only 17 places; the rest must be log messages and files.
        Assert.True(places.Count > 50 && places.Any(static place => place.Place.EndsWith("storage.dat")));
        Assert.All(places, place => Assert.All(secrets, secret =>
            Assert.False(place.Text.Contains(secret, StringComparison.OrdinalIgnoreCase), $"{place.Place} tells {secret}: {place.Text}")));
    }

    [Fact]
    public void Of_long_answers_only_the_beginning_is_kept_and_no_half_of_a_secret()
    {
        for (int cut = 1; cut < Password.Length; cut++)
        {
            // The password begins at 4096 - cut, as " Cat? " has 6 characters. With cut = 3 it
            // begins at 4093, and three of its characters lie before the limit; the text kept must
            // still end with the question mark.
            string kept = SecretTexts.Hide(new string('-', (4 << 10) - cut - 6) + $" Cat? {Password} {Anna}{string.Concat(Enumerable.Repeat("a@", 100_000))}", Password);
            Assert.True(kept.Length < 5000 && kept.TrimEnd(' ', '…').EndsWith('?'), kept[^30..]);
        }
    }

    /// <summary>How services repeat what they were sent.</summary>
    public static TheoryData<string, Func<string, string>> Spellings => new()
    {
        { "as it was", static text => text },
        { "as JSON", static text => JsonSerializer.Serialize(text) },
        { "as JSON with slashes that needn't be", static text => JsonSerializer.Serialize(text).Replace("/", "\\/").ToLowerInvariant() },
        { "as JSON in JSON", static text => JsonSerializer.Serialize(JsonSerializer.Serialize(text)) },
        { "with its blanks as numbers", static text => text.Replace(" ", "\\u0020") },
        { "letter by letter", static text => string.Concat(text.Select(static letter => $"\\u{(int)letter:x4}")) },
        { "for an address", Uri.EscapeDataString },
        { "for an address, as browsers do it", static text => Uri.EscapeDataString(text).Replace("%21", "!").Replace("%27", "'").ToLowerInvariant() },
        { "for an address in another", static text => Uri.EscapeDataString(Uri.EscapeDataString(text)) },
        { "as a form", static text => System.Net.WebUtility.UrlEncode(text) },
        { "for a page", HtmlEncoder.Default.Encode },
        { "for a page with few signs", static text => System.Net.WebUtility.HtmlEncode(text).Replace(" ", "&#32;") },
        { "for a page, as JSON", static text => JsonSerializer.Serialize(HtmlEncoder.Default.Encode(text)) },
    };

    /// <summary>
    /// Functions can't be serialized, so the rows are enumerated when the test runs, not when it is
    /// discovered.
    /// </summary>
    [Theory, MemberData(nameof(Spellings), DisableDiscoveryEnumeration = true)]
    public void Wherever_a_long_answer_is_cut_no_half_of_a_secret_is_left(string spelling, Func<string, string> spell)
    {
        // Holds signs that the spellings treat differently; "%25" already looks escaped, so
        // decoding it once too often would change it.
        const string secret = "Über the/hills, \"far\" & \\away+50%25 isn't <here>!";
        string spelled = spell(secret);
        for (int cut = -8; cut < spelled.Length + 8; cut++)
        {
            // The spelled secret begins at 4097 - cut: first at 4105, wholly behind the limit, and
            // at last so early that it ends before 4096. The filler has no letters or digits, so
            // any that are kept come from the secret.
            string kept = SecretTexts.Hide($"{new string('-', (4 << 10) - cut)} {spelled} {new string('-', 100_000)}", Password, secret);
            Assert.True(kept.Length < 5000 && !kept.Any(char.IsLetterOrDigit), $"{spelling}: {kept.Trim('-')}");
        }
    }

    [Fact]
    public void What_a_service_says_besides_can_be_read()
    {
        string told = $$"""{"message":"{{Password}} isn't right for \u0027anna\u002Btoys@example.org\u0027, ask her \/ him"}""";
        Assert.Equal("""{"message":"**** isn't right for '****', ask her \/ him"}""", SecretTexts.Hide(told, Anna, Password));
    }

    /// <summary>
    /// Null without the header, which OfType drops; otherwise the value needs a blank between
    /// scheme and token.
    /// </summary>
    static string? AuthorizationOf(Received request) => request.Headers.GetValueOrDefault("Authorization")?.Split(' ')[1];

    [Fact]
    public void A_report_names_no_home()
    {
        // The path gets into the report by way of the log, and a home folder usually carries its
        // user's name.
        Log.Info($"Nothing is kept in {Environment.GetFolderPath(Environment.SpecialFolder.UserProfile)}/games");
        Assert.Contains("Nothing is kept in ~/games", BugReporter.Instance!.CreateBugReport().ToJsonString());
    }
}
