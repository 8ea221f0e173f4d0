using DezoLocalization;
using DezoStore;
using Desktop.Scenes;
using Server;
using Stagehand.UI;
using Tests.Overlay;

namespace Tests.Accounts;

/// <summary>
/// The account pages as they are packed, with a service that answers as it is told. A test fails when what was typed shows up in the log.
/// </summary>
public abstract class AccountPages : AccountSession
{
    readonly Listener m_Listener;

    protected AccountPages()
    {
        Log.Handler = m_Listener = new Listener(this);
        DeveloperScenes.OpenContent();
        LocalizationUtil.AddLocalizedStringReference(NamedResources.Load<LocalizedStringReference>("StandaloneStore/Localization/DezoStoreStrings"));
        StorePrefs.Instance.WebService.ServerUrl = Server.Address;
        Server.Accounts.Add(Anna, Password);
    }

    private protected PackedLayer Layer { get => field ??= new(); set; } = null!;
    protected IAccountModel Account => Layer.StoreModel!.Account;

    /// <summary>The kind of page on top; empty when none is open.</summary>
    protected string Page => Layer.RootViewController!.CanvasRoot!.Children.LastOrDefault()?.Find<View>()?.GetType().Name ?? "";

    /// <summary>The events that have been told since this was last asked for, without the address of the service.</summary>
    protected string TakeEvents()
    {
        string events = string.Join('\n', Layer.ToldInFull).Replace(Server.Address, "");
        Layer.ToldInFull.Clear();
        return events;
    }

    protected void Start<T>(Action<T> prepare, string context = "Test") where T : Coordinator
    {
        T flow = Layer.StoreFactory!.CreateCoordinator<T>(context);
        prepare(flow);
        Layer.CoordinatorRunner!.RunNext(flow);
        Settle();
    }

    /// <summary>Plays on until no page is on its way, and nobody waits for the service.</summary>
    protected void Settle() => Until("nothing is on its way", () => !Layer.CoordinatorRunner!.IsBusy, limit: 60);

    protected void Press(Button? button)
    {
        Assert.True(button is { SceneObject.IsActiveInTree: true, Clicked: not null }, $"'{button?.Name}' on {Page} can't be pressed.");
        button!.Clicked!();
        Settle();
    }

    /// <summary>Everything that was logged.</summary>
    protected IReadOnlyList<string> Heard => m_Listener.Heard;

    /// <summary>The open page, of the kind that has a text and a few buttons.</summary>
    protected ActionView Message => Layer.Find<ActionView>() ?? throw new InvalidOperationException($"{Page} is open.");

    /// <summary>Lets everything below the path answer in that way: "offline", or as <see cref="Answer.TryFind"/> knows it.</summary>
    protected void Switch(string path, string how)
    {
        if (how == "offline")
            DeviceProfile.Current.Network = NetworkKind.None;
        else if (Answer.TryFind(how, out Answer? answer))
            Server.Switch(path, answer);
        else
            throw new ArgumentException($"Nothing answers '{how}'.");
    }

    public override void Dispose()
    {
        Assert.DoesNotContain(m_Listener.Heard, static text => text.Contains(Anna) || text.Contains(Password));
        base.Dispose();
    }

    /// <summary>Events are logged, too.</summary>
    sealed class Listener(ILogHandler next) : ILogHandler
    {
        public readonly List<string> Heard = [];

        public void Handle(in LogMessage message)
        {
            lock (Heard)
                Heard.Add(message.Text);
            next.Handle(message);
        }
    }
}
