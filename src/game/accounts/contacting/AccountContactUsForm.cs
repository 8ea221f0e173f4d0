namespace DezoStore;

/// <summary>What a message to the support is about, and how its form opens.</summary>
public static class AccountContactUsForm
{
    /// <summary>What a message to the support is about. The names are sent, the numbers are stored.</summary>
    public enum IssueType { AccountOrSubscription = 0, DownloadingGames = 1, MultipleDevices = 2, ReportBug = 3, GeneralQuestion = 4, ParentApp = 5, AccountDeletion = 6 }

    public enum ForceOpenView
    {
        /// <summary>Opens with the list of subjects.</summary>
        None = 0,
        Form = 1,
        /// <summary>Opens with the thanks for a message.</summary>
        Result = 2,
    }
}
