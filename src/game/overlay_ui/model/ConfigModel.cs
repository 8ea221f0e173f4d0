using System.Collections;

namespace DezoStore;

/// <summary>Gives the answers that it was made with, in place of the maker's: nothing is asked over the network.</summary>
public sealed class ConfigModel(UpdateVersionFlow? newestVersion = null, SettingsFlow? settings = null) : IConfigModel
{
    const string LastUpdateVersionKey = "{0}.Store.StoreModel.LastUpdateVersionDisplayed";

    readonly UpdateVersionFlow? m_NewestVersion = newestVersion;
    readonly SettingsFlow? m_Settings = settings;

    public SettingsFlow? SettingsFlow { get; private set; }

    public string LastUpdateVersionDisplayed
    {
        get => Preferences.GetText(PlayerPrefsUtil.AppendPlayerPrefsPrefix(LastUpdateVersionKey));
        set
        {
            string key = PlayerPrefsUtil.AppendPlayerPrefsPrefix(LastUpdateVersionKey);
            if (string.IsNullOrEmpty(value))
                Preferences.Delete(key);
            else
                Preferences.SetText(key, value);
        }
    }

    public IDefineFlowOperation DefineFlow() => new Answer(this);

    public void ClearData() => SettingsFlow = null;

    /// <summary>An answer that comes in the next frame, as one from the network would come later.</summary>
    sealed class Answer : IDefineFlowOperation
    {
        readonly ConfigModel m_Model;

        public Answer(ConfigModel model)
        {
            m_Model = model;
            State = CoroutineRunner.Instance?.StartRoutine(Run()) is null ? DefineFlowOperationState.Error : DefineFlowOperationState.Running;
        }

        public DefineFlowOperationState State { get; private set; }
        public UpdateVersionFlow? UpdateVersionFlow { get; private set; }
        public bool KeepWaiting => State == DefineFlowOperationState.Running;

        IEnumerator Run()
        {
            yield return null;
            UpdateVersionFlow = m_Model.m_NewestVersion;
            m_Model.SettingsFlow = m_Model.m_Settings;
            State = DefineFlowOperationState.Complete;
        }
    }
}
