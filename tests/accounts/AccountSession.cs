using DezoStore;
using Server;

namespace Tests.Accounts;

/// <summary>A session with an accounts' web service on this machine.</summary>
public abstract class AccountSession : TestSession
{
    protected const string Anna = "anna@example.org", Bert = "bert@example.org", Password = "over the hills";

    AccountWebServerConfig? m_Service;

    protected AccountSession(string contentFolder = "", string? dataFolder = null) : base(contentFolder: contentFolder, dataFolder: dataFolder) { }

    protected TestServer Server { get; } = TestServer.Start();
    protected AccountWebServerConfig Service => m_Service ??= new(Server.Address, "theatre", StoreEnvironment.Development);

    public override void Dispose()
    {
        // Refusals are logged as warnings, and they are what these tests are about.
        Assert.All(TakeLog(), static text => Assert.StartsWith("[DezoStore]", text));
        base.Dispose();
        Server.Dispose();
    }

    protected T Ended<T>(T operation) where T : IAccountOperation
    {
        Until($"{typeof(T).Name} has ended", () => !operation.KeepWaiting, limit: 60);
        return operation;
    }

    /// <summary>Gives up an operation that nobody answers, since the time that a request has is over.</summary>
    protected T GivenUp<T>(T operation, string path) where T : IAccountOperation
    {
        int before = CountRequests(path);
        Until("the service was asked", () => CountRequests(path) > before);
        Time.Skip(TimeSpan.FromSeconds(31));
        return Ended(operation);
    }

    protected void SignUp(string email) => Assert.Equal(AccountOperationState.Complete, Ended(new AccountCreationOperation(email, Password, Service)).State);
    protected void SignIn(string email) => Assert.Equal(AccountOperationState.Complete, Ended(new AccountSignInOperation(email, Password, Service)).State);
    protected int CountRequests(string path, string method = "POST") => Server.Requests.Count(request => request.Path == path && request.Method == method);
}
