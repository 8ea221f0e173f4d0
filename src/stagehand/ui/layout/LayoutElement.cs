namespace Stagehand.UI;

/// <summary>Says by hand how much room an object wants; -1 leaves the value to its other components.</summary>
public sealed partial class LayoutElement : Component, ILayoutElement
{
    [SceneData] public float MinWidth { get; set => Change(ref field, value); } = -1;
    [SceneData] public float MinHeight { get; set => Change(ref field, value); } = -1;
    [SceneData] public float PreferredWidth { get; set => Change(ref field, value); } = -1;
    [SceneData] public float PreferredHeight { get; set => Change(ref field, value); } = -1;
    [SceneData] public float FlexibleWidth { get; set => Change(ref field, value); } = -1;
    [SceneData] public float FlexibleHeight { get; set => Change(ref field, value); } = -1;
    [SceneData] public int LayoutPriority { get; set => Change(ref field, value); } = 1;

    /// <summary>Whether the object is left out, so that it can be placed by hand among others that are arranged.</summary>
    [SceneData] public bool IsIgnored { get; set => Change(ref field, value); }

    protected override void Enabled()
    {
        Transform.NeedRectangle();
        Layout.MarkChanged(Transform);
    }

    protected override void Disabled() => Layout.MarkChanged(Transform);

    void Change<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        if (IsOn)
            Layout.MarkChanged(Transform);
    }
}
