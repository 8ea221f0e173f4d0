namespace DezoStore;

/// <summary>What the maker tells all copies of the app: the newest version, and the settings of the account pages.</summary>
public interface IConfigModel
{
    SettingsFlow? SettingsFlow { get; }

    /// <summary>The newest version that parents have been told of; empty when there is none.</summary>
    string LastUpdateVersionDisplayed { get; set; }

    /// <summary>Begins to ask the maker.</summary>
    IDefineFlowOperation DefineFlow();

    /// <summary>Forgets the answers.</summary>
    void ClearData();
}

public enum DefineFlowOperationState { Unknown, Running, Complete, Error }

/// <summary>A question to the maker that is under way. Routines can wait for its end.</summary>
public interface IDefineFlowOperation : IWaitable
{
    DefineFlowOperationState State { get; }

    /// <summary>The newest version, once the question is complete; none when the answer says nothing of versions.</summary>
    UpdateVersionFlow? UpdateVersionFlow { get; }
}
