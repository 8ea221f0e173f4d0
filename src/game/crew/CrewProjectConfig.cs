using System.Diagnostics.CodeAnalysis;

namespace DezoCrew;

/// <summary>How one gets to the crew's scenes and away again. Whoever hosts them sets it; what isn't set isn't offered to the child.</summary>
public static class CrewProjectConfig
{
    static readonly PerSession<Func<bool>?> s_NavigateToCrewScene = new(), s_ExitCreator = new();
    static readonly PerSession<CrewCreatorConfig?> s_CreatorConfig = new();

    /// <summary>Leads from a playset to the crew; returns true when it has set out.</summary>
    public static Func<bool>? NavigateToCrewScene { get => s_NavigateToCrewScene.Value; set => s_NavigateToCrewScene.Value = value; }

    /// <summary>Leads away from the creator; returns true when it has set out.</summary>
    public static Func<bool>? ExitCreator { get => s_ExitCreator.Value; set => s_ExitCreator.Value = value; }

    /// <summary>What the creator is opened with; made when it is first asked for.</summary>
    [AllowNull]
    public static CrewCreatorConfig CreatorConfig { get => s_CreatorConfig.Value ??= new(); set => s_CreatorConfig.Value = value; }
}

public sealed class CrewCreatorConfig
{
    /// <summary>The index of the character that the creator opens and saves. Below 0, nothing is saved.</summary>
    public int SelectedCharacterIndex { get; set; }
}
