using System.Collections;
using Quillory.Actions.Portals;
using Quillory.Actions.Traps;
using Quillory.Flows;
using Quillory.Players;

namespace Quillory.Actions.Hints;

/// <summary>Shows where the flyer can go in, while it is near and the trap or the portal above is ready.</summary>
public sealed partial class Hint : Component
{
    HintMode? m_Mode;

    [FindAbove] internal partial GameController? GameController { get; }

    protected override void Start()
    {
        HintMode? mode = FindAbove<TrapController>() is { } trap
            ? trap.Flow is ConcurrentFlow ? new HintModeTrapConcurrent { Trap = trap } : new HintModeTrapNonConcurrent { Trap = trap }
            : FindAbove<PortalController>() is { } portal ? new HintModePortal { Portal = portal } : null;
        if (mode is null || GameController?.PlayerController is not { } player)
            return;
        (mode.Hint, mode.Player) = (this, player);
        m_Mode = mode;
        Begin();
    }

    /// <summary>Begins again when the hint was switched off meanwhile.</summary>
    protected override void Enabled() => Begin();

    protected override void Disabled() => StopAllRoutines();

    void Begin()
    {
        if (m_Mode is { } mode)
            StartRoutine(mode.Main());
    }
}

/// <summary>Decides in every frame which shapes are shown.</summary>
abstract class HintMode
{
    /// <summary>How near the flyer has to be, in pixels of the art.</summary>
    const float Near = 128;

    public Hint Hint { get; set; } = null!;
    public PlayerController Player { get; set; } = null!;

    /// <summary>Whether an action has the flyer, so that it needs no hint.</summary>
    public bool HideForPlayer => Player.State > PlayerState.Move;

    public abstract IEnumerator Main();

    private protected void Decide(HintShape shape, FlowElement? element, bool isBusy, bool marksElement = true)
    {
        if (isBusy || HideForPlayer)
            shape.HideImmediately();
        else if (HideForShape(shape, element))
            shape.Hide();
        else
        {
            if (marksElement)
                shape.Element = element;
            shape.Show();
        }
    }

    bool HideForShape(HintShape shape, FlowElement? element)
    {
        if (!shape.IsOnCamera || element is not { IsLoaded: true })
            return true;
        if (element.IsColliding)
            return false;
        return element.PlayerBlocking is not { } blocking
            || Vector2.Distance(Player.Transform.Position.AsVector2(), blocking.InPosition.AsVector2()) > Game.PixelsToMeters(Near);
    }
}

/// <summary>Shows one shape, where the action will catch the flyer next. While the camera is far away, it looks for that only once a second.</summary>
abstract class HintModeSingle : HintMode
{
    const float Far = 0.125f;
    static readonly Wait s_Second = Wait.Seconds(1);

    public HintShape? Shape { get; private set; }

    private protected abstract bool IsBusy { get; }
    private protected abstract FlowElement? Element { get; }

    public override IEnumerator Main()
    {
        yield return null;
        Shape = Hint.FindBelow<HintShape>();
        while (Shape.Exists() && Player.Exists())
        {
            if (IsFar(Shape))
            {
                yield return s_Second;
                continue;
            }
            Decide(Shape, Element, IsBusy);
            yield return null;
        }
    }

    bool IsFar(HintShape shape) => Player.GameController?.CameraController is not { } camera
        || Vector2.Distance(camera.Transform.Position.AsVector2(), shape.Transform.Position.AsVector2()) > Game.WidthInMeters * Far;
}

sealed class HintModePortal : HintModeSingle
{
    public required PortalController Portal { get; init; }
    public bool HideForPortal => Portal is not { State: PortalState.Idle };

    private protected override bool IsBusy => !Portal.Exists() || HideForPortal;
    private protected override FlowElement? Element => Portal.OrNull()?.DisappearFlow?.Next;
}

sealed class HintModeTrapNonConcurrent : HintModeSingle
{
    bool? m_SnapsToCurrentElement;

    public required TrapController Trap { get; init; }
    public bool HideForTrap => Trap is not { State: TrapState.Idle };
    public bool SnapsToCurrentElement => m_SnapsToCurrentElement ??= Trap.Flow?.FindBelow<Traps.Conditions.SnapToCurrentElementCondition>() is not null;

    private protected override bool IsBusy => !Trap.Exists() || HideForTrap;
    private protected override FlowElement? Element => SnapsToCurrentElement ? Trap.Flow?.Current : Trap.Flow?.Next;
}

/// <summary>Shows a shape at each place of a trap whose places are all open at once.</summary>
sealed class HintModeTrapConcurrent : HintMode
{
    readonly List<HintShape> m_Shapes = [];

    public required TrapController Trap { get; init; }
    public bool HideForTrap => Trap is not { State: TrapState.Idle };

    public override IEnumerator Main()
    {
        yield return null;
        while (Trap.Exists() && Player.Exists())
        {
            m_Shapes.Clear();
            Hint.FindAllBelow(m_Shapes);
            foreach (HintShape shape in m_Shapes)
                Decide(shape, shape.Element, HideForTrap, marksElement: false);
            yield return null;
        }
    }
}
