using DezoUI;
using Stagehand.UI;

namespace DezoStore;

/// <summary>A view with a form. Whatever is on the form repaints with it.</summary>
public abstract class AbstractAccountFormView : AnimatedView
{
    AccountFormViewBase? m_Parts;

    protected Transform? CanvasTransform { get; private set; }

    AccountFormViewBase? Parts => m_Parts = m_Parts.OrNull() ?? Find<AccountFormViewBase>();
    Transform? FormBottomMeshGraphic => Parts?.FormBottomMeshGraphic;
    Transform? FooterArea => Parts?.FooterArea;

    public override void Repaint()
    {
        base.Repaint();
        foreach (AbstractFormItem item in FindAllBelow<AbstractFormItem>())
            item.Repaint();
    }

    /// <summary>Says what a click on a button does. Without an action, it does nothing.</summary>
    protected void Lead(Button? button, Action? action) => button?.Clicked = action is null ? null : () => InvokeIfNotBusy(action);

    /// <summary>Says what a click on a button does, and hides the button when it leads nowhere.</summary>
    protected void LeadOrHide(Button? button, Action? action)
    {
        Lead(button, action);
        button?.SceneObject.IsActive = action is not null;
    }

    public void PlaceBottomMeshGraphic()
    {
        if (FormBottomMeshGraphic is { } bottom && CanvasTransform is { } canvas)
            ReachFromFooterToEdge(bottom, FooterArea, canvas);
    }

    /// <summary>Makes the picture at the bottom of a form as wide as the room from the footer to the edge of the screen.</summary>
    internal static void ReachFromFooterToEdge(Transform bottom, Transform? footer, Transform canvas)
    {
        Vector2 size = new((canvas.Rect.Width - (footer?.SizeDelta.X ?? 0)) / 2, bottom.SizeDelta.Y);
        if (bottom.SizeDelta == size)
            return;
        bottom.SizeDelta = size;
        if (bottom.Find<MeshGraphic>() is not { } graphic)
            return;
        graphic.RebuildMesh();
        graphic.MarkDirty();
    }

    protected override void Start()
    {
        CanvasTransform = Canvas?.Transform;
        if (Parts?.PrimaryVerticalLayoutGroup is { } column)
            Layout.Rebuild(column);
        if (FooterArea is { } footer)
            Layout.Rebuild(footer);
        PlaceBottomMeshGraphic();
    }

    protected override void Update() => PlaceBottomMeshGraphic();
}
