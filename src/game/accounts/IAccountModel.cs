namespace DezoStore;

/// <summary>The parent's account.</summary>
public interface IAccountModel
{
    /// <summary>Brings what is known of it up to date. Completes also when nobody is signed in.</summary>
    void FetchData(Action? onComplete);
}
