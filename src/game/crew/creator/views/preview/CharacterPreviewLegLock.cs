/*
 * Switches off the motion reactors and part drivers in the legs of a part that isn't mounted, and
 * switches them on again; both ways go through FindInLegs, which decides whether there are legs to
 * act on at all.
 */
using DezoCrew.Rigs;
using DezoCrew.Rigs.PostProcessors;
using DezoCrew.Utils;
using DezoPlayset.Rigs;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>Keeps the legs of whoever stands on a platform still. In a wheelchair they swing.</summary>
public sealed class CharacterPreviewLegLock : Component
{
    public void Lock(CrewPart? characterPart)
    {
        foreach (RotatingMotionReactor reactor in FindInLegs<RotatingMotionReactor>(characterPart))
        {
            reactor.IsEnabled = false;
            reactor.Spring?.Settle();
        }
        // The drivers come after the reactors, and each runs once more before it is switched off,
        // so the legs keep the pose of that last update.
        foreach (PartDriver driver in FindInLegs<PartDriver>(characterPart))
        {
            driver.UpdateDriver();
            driver.IsEnabled = false;
        }
    }

    public void Unlock(CrewPart? characterPart)
    {
        foreach (RotatingMotionReactor reactor in FindInLegs<RotatingMotionReactor>(characterPart))
            reactor.IsEnabled = true;
        foreach (PartDriver driver in FindInLegs<PartDriver>(characterPart))
            driver.IsEnabled = true;
    }

    /// <summary>
    /// A missing part counts as not mounted, which is why FindInLegs asks separately whether it
    /// exists.
    /// </summary>
    public static bool IsMountedRig(CrewPart? characterPart) => characterPart.OrNull()?.Transform.Parent.GetComponentInParentUntil<CrewSlot, CrewCharacter>() is not null;

    static T[] FindInLegs<T>(CrewPart? characterPart) where T : class =>
        characterPart.Exists() && !IsMountedRig(characterPart) && characterPart.FindBelow<MountedRigPostProcessor>(includeInactive: true)?.LegsRoot is { } legs
            ? legs.FindAllBelow<T>(includeInactive: true)
            : [];
}
