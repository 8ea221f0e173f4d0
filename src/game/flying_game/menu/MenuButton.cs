using DezoTouch;
using DezoUtils;

namespace Quillory;

public enum MenuButtonType { Spring, Winter }

/// <summary>A season on the menu. What is seen of it lies on its first child, which bounces and breathes.</summary>
public sealed partial class MenuButton : Component
{
    [SceneData] internal MenuButtonType m_ButtonType;

    [Find] public partial TouchArea? TouchArea { get; }
    [Find] public partial TouchAreaObserver? TouchAreaObserver { get; }

    public MenuButtonType ButtonType => m_ButtonType;
    public Transform? Content => Transform.Children.Count > 0 ? Transform.Children[0] : null;
    public BounceScaleBehaviour? Bounce => Content?.Find<BounceScaleBehaviour>();
    public PulseScaleBehaviour? Pulse => Content?.Find<PulseScaleBehaviour>();

    protected override void Start()
    {
        Bounce?.Init();
        Pulse?.Init();
    }
}
