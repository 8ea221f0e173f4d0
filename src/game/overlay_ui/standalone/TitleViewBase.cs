using DezoLocalization;
using DezoUI;
using Stagehand.UI;

namespace StandaloneStore;

/// <summary>Stands beside the title page and knows its parts. Whatever is missing, the page does without.</summary>
public sealed partial class TitleViewBase : Component
{
    /// <summary>The button that leads into the content.</summary>
    [SceneData] public Button? ContinueButton { get => field.OrNull(); internal set; }

    [SceneData] public Label? ContinueButtonText { get => field.OrNull(); internal set; }
    [SceneData] public Label? ForParentsButtonText { get => field.OrNull(); internal set; }
    [SceneData] public Button? ForParentsButton { get => field.OrNull(); internal set; }
    [SceneData] public Button? PrivacyPolicyButton { get => field.OrNull(); internal set; }
    [SceneData] public MeshGraphic? DezoLogoMesh { get => field.OrNull(); internal set; }

    /// <summary>The name of the title, lettered in each language.</summary>
    [SceneData] public LocalizedMeshReference? AppTitleLocalizedMeshReference { get => field.OrNull(); internal set; }

    [SceneData] public MeshGraphic? AppTitleMesh { get => field.OrNull(); internal set; }
    [SceneData] public TitleViewAnimation? TitleViewAnimation { get => field.OrNull(); internal set; }
}
