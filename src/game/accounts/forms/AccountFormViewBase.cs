namespace DezoStore;

/// <summary>Stands beside the view of an account form, and knows the parts of it that are laid out by hand.</summary>
public partial class AccountFormViewBase : Component
{
    /// <summary>The object that carries the drawing under the form.</summary>
    [SceneData] public partial Transform? FormBottomMeshGraphic { get; internal set; }

    [SceneData] public partial Transform? FooterArea { get; internal set; }

    /// <summary>The form's main column.</summary>
    [SceneData] public partial Transform? PrimaryVerticalLayoutGroup { get; internal set; }
}
