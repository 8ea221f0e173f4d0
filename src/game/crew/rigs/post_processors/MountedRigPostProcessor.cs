using DezoCrew.Utils;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;

namespace DezoCrew.Rigs.PostProcessors;

/// <summary>Bends the legs of a body that sits in something, such as a wheelchair.</summary>
public sealed partial class MountedRigPostProcessor : Component, ICrewCharacterFactoryPostProcessor
{
    [SceneData] Transform? m_LegsRoot;
    [SceneData] List<RotationSpring?>? m_LegSprings;

    // A copy finds its own.
    Transform? m_FoundLegsRoot;
    List<RotationSpring?>? m_FoundLegSprings;

    /// <summary>What the legs hang below. Unless it is set: the child called "Legs", or else the object itself.</summary>
    public Transform LegsRoot
    {
        get => m_LegsRoot.OrNull() ?? (m_FoundLegsRoot = m_FoundLegsRoot.OrNull() ?? SceneObject.FindChild("Legs")?.Transform ?? Transform);
        internal set => m_LegsRoot = value;
    }

    /// <summary>How far the legs are bent, in degrees, to the right for a right leg and to the left for a left one.</summary>
    [SceneData] public float LegTiltAngle { get; set; }

    /// <summary>The springs that bend the legs. Unless they are set: all below <see cref="LegsRoot"/>.</summary>
    public List<RotationSpring?> LegSprings
    {
        get => m_LegSprings ?? (m_FoundLegSprings ??= [.. LegsRoot.FindAllBelow<RotationSpring>()]);
        internal set => m_LegSprings = value;
    }

    /// <summary>Whether the body is in no piece. In one, the piece decides how its character sits.</summary>
    public bool IsIsolatedRig => FindAbove<Piece>() is null;

    public bool IsMountedRig => this.GetComponentInParentUntil<CrewSlot, CrewCharacter>() is not null;

    public void OnAssemblyWillComplete(CrewCharacter character) => Apply(instant: false);

    public void Apply(bool instant)
    {
        if (!IsIsolatedRig)
            return;
        if (IsMountedRig)
            Tilt(instant);
        else
            Untilt(instant);
    }

    public void Tilt(bool instant)
    {
        foreach (RotationSpring? spring in LegSprings)
        {
            if (spring.OrNull()?.Rotatable is { } leg)
                Rest(spring!, leg.Transform.Position.X >= Transform.Position.X ? LegTiltAngle : -LegTiltAngle, instant);
        }
    }

    public void Untilt(bool instant)
    {
        foreach (RotationSpring? spring in LegSprings)
        {
            if (spring.Exists())
                Rest(spring, 0, instant);
        }
    }

    /// <summary>Puts a leg where its spring would bring it, and what follows the leg as well.</summary>
    public static void ApplyInstant(RotationSpring spring)
    {
        if (spring.Rotatable is not { } leg)
            return;
        leg.Degrees = spring.RestAngle;
        leg.Find<MoveableDock>()?.UpdateDock();
    }

    static void Rest(RotationSpring spring, float angle, bool instant)
    {
        spring.RestAngle = angle;
        if (instant)
            ApplyInstant(spring);
    }
}
