/*
 * Keeps accounts, sign-ins and one-time page codes in memory and maps the HTTP addresses that work
 * with them. A login or a new account goes through Enter, which wants a Basic header that names
 * the client and a JSON body, and ends in HandOut with two tokens. Later requests bring one of
 * them as Bearer, and Find looks for the sign-in that holds it. Requests run side by side, so the
 * three collections are touched only under m_Lock; the helpers that use them without locking count
 * on their caller to hold it.
 */
using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Server;

/// <summary>The accounts of parents. They last as long as the program.</summary>
public sealed class AccountService
{
    const int ShortestPassword = 6;
    static readonly TimeSpan s_AccessLasts = TimeSpan.FromHours(1);

    readonly Lock m_Lock = new();
    readonly byte[] m_Key = RandomNumberGenerator.GetBytes(32);
    readonly Dictionary<string, Account> m_Accounts = new(StringComparer.OrdinalIgnoreCase);
    readonly List<SignIn> m_SignIns = [];

    /// <summary>The pages on which something can be changed, such as "changeemail/12ab", until they are opened: each opens once.</summary>
    readonly HashSet<string> m_Codes = [];

    internal void Map(WebApplication app)
    {
        // The empty prefix changes no address: the group is there to carry the filter. What is
        // mapped on app instead, the contact form and the pages opened by code, comes without JSON
        // and would get 415 here.
        RouteGroupBuilder service = app.MapGroup("");
        // Also whoever has nothing to send says that it is JSON.
        service.AddEndpointFilter(static async (request, next) => request.HttpContext.Request.HasJsonContentType()
            ? await next(request) : Results.StatusCode(StatusCodes.Status415UnsupportedMediaType));
        service.MapPost("/auth/login", (HttpRequest request) => Enter(request, LogIn));
        service.MapPost("/account", (HttpRequest request) => Enter(request, Create));
        // Looks among the refresh tokens, so it still works when the access token is worthless.
        // HandOut replaces both, so a refresh token is good for one call.
        service.MapPost("/auth/token", (HttpRequest request) => Locked(() => Find(request, static signIn => signIn.Refresh) is { } signIn ? HandOut(signIn) : Results.Unauthorized()));
        service.MapPost("/auth/logout", (HttpRequest request) => ForSignedIn(request, signIn =>
        {
            m_SignIns.Remove(signIn);
            return Results.Ok();
        }));
        service.MapGet("/account", (HttpRequest request) => ForSignedIn(request, static signIn => Results.Json(new { email = signIn.Account.Email, id = signIn.Account.Id })));
        service.MapGet("/account/loggedin", (HttpRequest request, string productLine) =>
            ForSignedIn(request, signIn => Results.Json(new { has_logged_in = signIn.Account.Clients.Contains(productLine) })));
        // Whether there is such an account is nobody's business.
        service.MapPost("/account/forgotpassword", async (HttpRequest request) =>
            await Read(request, "email") is [var email] && IsAddress(email) ? Results.Ok() : Invalid("That is no e-mail address."));
        app.MapPost("/account/support/contactus", async (HttpRequest request) =>
        {
            IFormCollection form = await request.ReadFormAsync();
            return form.ContainsKey("issueType") && IsAddress(form["senderEmail"]) && form.Files.Count == 1 ? Results.Ok() : Invalid("Something is missing.");
        });
        foreach (string change in new[] { "changeemail", "changepassword" })
        {
            service.MapGet($"/account/{change}", (HttpRequest request) => ForSignedIn(request, _ => Results.Json(new { code = MakeCode(change) })));
            // Needs no token, only the code. Remove is true just the first time, so a second visit
            // gets 404. The key holds the kind of change, too: a code for "changeemail" doesn't
            // open "changepassword".
            app.MapGet($"/account/{change}/{{code}}", (string code) => Locked(() => m_Codes.Remove($"{change}/{code}") ? Results.Text("Here it would be changed.") : Results.NotFound()));
        }
    }

    /// <summary>Adds the account of somebody who was here before.</summary>
    /// <param name="name">What the service calls the account, where that matters.</param>
    public void Add(string email, string password, string? name = null)
    {
        // Throws when the address is taken, unlike Create, which answers 409.
        lock (m_Lock)
            m_Accounts.Add(email, new Account(email, password, name));
    }

    /// <summary>Makes all access tokens worthless, as when an hour has passed: whoever is signed in needs new ones.</summary>
    public void OutdateAccess()
    {
        // Refresh tokens stay, so /auth/token can still hand out new ones without a password.
        lock (m_Lock)
            m_SignIns.ForEach(static signIn => signIn.Access = "");
    }

    /// <summary>Signs everybody out, as when a parent has done so everywhere: no token is good any longer.</summary>
    public void ForgetSignIns()
    {
        // Accounts stay, so everybody can log in again.
        lock (m_Lock)
            m_SignIns.Clear();
    }

    /// <summary>The identifier of the account from which a request comes; null when nobody is signed in.</summary>
    internal string? FindAccountId(HttpRequest request)
    {
        lock (m_Lock)
            return Find(request, static signIn => signIn.Access)?.Account.Id;
    }

    /// <summary>
    /// Header and body are checked before the lock is taken, because nothing can be awaited inside
    /// it. The call to find then runs under the lock together with the new sign-in. It must return
    /// either an account or a refusal, as the refusal is used unchecked when there is no account.
    /// </summary>
    async Task<IResult> Enter(HttpRequest request, Func<string, string, (Account? Account, IResult? Refusal)> find)
    {
        if (ClientOf(request) is not { } client)
            return Results.Unauthorized();
        if (await Read(request, "email", "password") is not [var email, var password])
            return Results.BadRequest();
        return Locked(() =>
        {
            (Account? account, IResult? refusal) = find(email, password);
            if (account is null)
                return refusal!;
            account.Clients.Add(client);
            // Each login gets a sign-in of its own, so one account can be signed in several times,
            // and logging out ends only one of them.
            SignIn signIn = new(account);
            m_SignIns.Add(signIn);
            return HandOut(signIn);
        });
    }

    (Account?, IResult?) LogIn(string email, string password) =>
        m_Accounts.TryGetValue(email, out Account? account) && account.Password == password ? (account, null) : (null, Results.StatusCode(403));

    (Account?, IResult?) Create(string email, string password)
    {
        if (!IsAddress(email))
            return (null, Invalid("That is no e-mail address."));
        // Six characters pass, five are refused with 422. Both checks come before TryAdd, so a
        // refused request leaves no account behind.
        if (password.Length < ShortestPassword)
            return (null, Invalid("The password is too short."));
        Account account = new(email, password);
        return m_Accounts.TryAdd(email, account) ? (account, null) : (null, Results.Conflict());
    }

    /// <summary>Hands out new tokens. The old ones are worth nothing any more.</summary>
    IResult HandOut(SignIn signIn)
    {
        signIn.Access = MakeToken(signIn.Account, s_AccessLasts);
        signIn.Refresh = MakeToken(signIn.Account, TimeSpan.FromDays(100));
        // The seconds are those of the access token: one hour gives 3600.
        return Results.Json(new { access_token = signIn.Access, refresh_token = signIn.Refresh, expires_in = s_AccessLasts.TotalSeconds });
    }

    /// <summary>
    /// Joins header, content and signature with dots. The fresh GUID in the header keeps tokens
    /// apart that are made for one account in the same second; Find relies on that to tell sign-ins
    /// from each other.
    /// </summary>
    string MakeToken(Account account, TimeSpan lasts)
    {
        DateTimeOffset now = DateTimeOffset.UtcNow;
        string content = $"{Encode(new { alg = "HS256", typ = "JWT", tok = Guid.NewGuid() })}.{Encode(new
        {
            id = account.Id,
            iat = now.ToUnixTimeSeconds(),
            exp = (now + lasts).ToUnixTimeSeconds(),
            aud = "titles",
            iss = "accounts",
            sub = "parent",
        })}";
        return $"{content}.{Base64Url.EncodeToString(HMACSHA256.HashData(m_Key, Encoding.ASCII.GetBytes(content)))}";
    }

    /// <summary>
    /// This alphabet has no dots or spaces, so the parts of a token stay separable and
    /// Authorization can split at the space.
    /// </summary>
    static string Encode(object part) => Base64Url.EncodeToString(JsonSerializer.SerializeToUtf8Bytes(part));

    string MakeCode(string change)
    {
        string code = RandomNumberGenerator.GetHexString(12, lowercase: true);
        m_Codes.Add($"{change}/{code}");
        return code;
    }

    /// <summary>
    /// The answer runs under the lock, so it may change sign-ins and codes.
    /// </summary>
    IResult ForSignedIn(HttpRequest request, Func<SignIn, IResult> answer) =>
        Locked(() => Find(request, static signIn => signIn.Access) is { } signIn ? answer(signIn) : Results.Unauthorized());

    /// <summary>
    /// A token counts as long as a sign-in holds exactly the same text. HandOut, OutdateAccess and
    /// logout end it by changing what is held.
    /// </summary>
    SignIn? Find(HttpRequest request, Func<SignIn, string> token) =>
        Authorization(request, "Bearer") is { } given ? m_SignIns.Find(signIn => token(signIn) == given) : null;

    IResult Locked(Func<IResult> answer)
    {
        lock (m_Lock)
            return answer();
    }

    /// <summary>The identifier of the title that asks, which here is also its product line.</summary>
    static string? ClientOf(HttpRequest request)
    {
        if (Authorization(request, "Basic") is not { } token)
            return null;
        // Decoded Base64 is never longer than its text, so this is room enough: "YTpi" becomes the
        // three bytes of "a:b", and the client is "a". Text without exactly one colon gives null.
        byte[] bytes = new byte[token.Length];
        return Convert.TryFromBase64String(token, bytes, out int length) && Encoding.UTF8.GetString(bytes, 0, length).Split(':') is [var client, _] ? client : null;
    }

    /// <summary>
    /// Wants exactly two parts with one space between, and the scheme in the same case: "bearer x"
    /// gives null, as does a missing header.
    /// </summary>
    static string? Authorization(HttpRequest request, string scheme) =>
        request.Headers.Authorization.ToString().Split(' ') is [var given, { Length: > 0 } token] && given == scheme ? token : null;

    /// <summary>Reads texts out of a request by their names. Null when one of them is missing.</summary>
    static async Task<string[]?> Read(HttpRequest request, params string[] names)
    {
        // Malformed JSON, a body that is no object and a value that is no text all end as null,
        // like a missing name, so callers have one case to refuse.
        try
        {
            JsonNode? json = await JsonNode.ParseAsync(request.Body);
            string?[] values = [.. names.Select(name => (string?)json?[name])];
            return Array.TrueForAll(values, static value => value is not null) ? [.. values.OfType<string>()] : null;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            return null;
        }
    }

    /// <summary>
    /// Exactly one @ with something on both sides: "a@b" passes, "a@" and "a@b@c" don't.
    /// </summary>
    static bool IsAddress(string? text) => text?.Split('@') is [{ Length: > 0 }, { Length: > 0 }];
    static IResult Invalid(string message) => Results.Json(new { message }, statusCode: 422);

    sealed record Account(string Email, string Password, string? Name = null)
    {
        /// <summary>
        /// Set once, so all tokens of the account carry the same identifier.
        /// </summary>
        public string Id { get; } = Name ?? Guid.NewGuid().ToString("N");
        public HashSet<string> Clients { get; } = [];
    }

    /// <summary>
    /// Has no equality of its own, so removing one from the list takes out that very object.
    /// </summary>
    sealed class SignIn(Account account)
    {
        public Account Account { get; } = account;
        public string Access { get; set; } = "";
        public string Refresh { get; set; } = "";
    }
}
