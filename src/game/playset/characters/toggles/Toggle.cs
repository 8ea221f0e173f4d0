namespace DezoPlayset.Toggles;

/// <summary>Shows one of the objects right below its own, and another one when it is asked.</summary>
public sealed partial class Toggle : Component
{
    public enum Modes { Cycle = 0, Random = 1 }

    [SceneData] public Modes Mode { get; set; }

    /// <summary>The object that is shown first, unless chance decides.</summary>
    [SceneData] public int StartingIndex { get; set; }

    /// <summary>The index of the object that the next <see cref="UpdateChildren"/> shows. If there is no such object, none is shown.</summary>
    public int ActiveIndex { get; set; }

    public int ChildCount => Transform.Children.Count;

    public void ToggleNext()
    {
        if (ChildCount == 0)
            return;
        switch (Mode)
        {
            case Modes.Cycle:
                ActiveIndex = (ActiveIndex + 1) % ChildCount;
                break;
            case Modes.Random:
                ActiveIndex = RandomChild(avoidRepeats: true);
                break;
            default:
                return;
        }
        UpdateChildren();
    }

    /// <param name="avoidRepeats">Whether the object that is shown is left out, if there are others.</param>
    public int RandomChild(bool avoidRepeats)
    {
        bool isOneLess = avoidRepeats && ChildCount > 1 && ActiveIndex >= 0 && ActiveIndex < ChildCount;
        int index = Chance.Range(0, Math.Max(1, ChildCount - (isOneLess ? 1 : 0)));
        return isOneLess && index >= ActiveIndex ? index + 1 : index;
    }

    public void UpdateChildren()
    {
        for (int i = 0; i < ChildCount; i++)
            Transform.Children[i].SceneObject.IsActive = i == ActiveIndex;
    }

    /// <summary>Begins anew: shows the object at the <see cref="StartingIndex"/> or, if chance decides, any.</summary>
    public void Restart()
    {
        ActiveIndex = Mode == Modes.Random ? RandomChild(avoidRepeats: false) : StartingIndex;
        UpdateChildren();
    }

    protected override void Start() => Restart();
}
