namespace DezoStore;

/// <summary>
/// The layer, as the rest of the game sees it. What opens a page does nothing while another one is open or on its way, and
/// then none of its actions runs.
/// </summary>
public interface IStoreFacade
{
    IStoreModel? StoreModel { get; }

    /// <summary>Nothing is open and nothing runs.</summary>
    bool IsReady { get; }

    /// <summary>Asks for a grown-up.</summary>
    void OpenAndGotoParentalLock(string? context, Action? passAction, Action? failAction, Action? cancelAction);

    /// <summary>Closes the page on top, and runs the action when that is done.</summary>
    void CloseIfNotBusy(Action? closeAction = null);
}
