using Stagehand.UI;

namespace DezoStore;

/// <summary>Stands beside a dialog and knows its parts. Each dialog has only some of them.</summary>
public sealed partial class ActionViewBase : Component
{
    [SceneData] public partial Label? TitleText { get; internal set; }
    [SceneData] public partial Label? BodyText { get; internal set; }
    [SceneData] public partial Button? BackButton { get; internal set; }
    [SceneData] public partial Button? CloseButton { get; internal set; }

    /// <summary>The button all around the dialog, which closes it.</summary>
    [SceneData] public partial Button? OverlayCloseButton { get; internal set; }

    [SceneData] public partial Button? PrimaryButton { get; internal set; }
    [SceneData] public partial Label? PrimaryButtonText { get; internal set; }
    [SceneData] public partial Button? SecondaryButton { get; internal set; }
    [SceneData] public partial Label? SecondaryButtonText { get; internal set; }

    /// <summary>The colour of the words between bold marks.</summary>
    [SceneData] public Color BodyTextHighlightColor { get; internal set; }
}
