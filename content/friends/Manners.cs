using Content.Crew;
using DezoCrew.Creator.Views.Controls;
using DezoPlayset.Rigs.Behaviours;

namespace Content.Friends;

/// <summary>How friends behave outside a playset: they look at what is held, laugh when they are tapped, and keep their legs still.</summary>
static class Manners
{
    /// <param name="place">The object that can be grabbed, and carries whoever stands there.</param>
    public static CharacterPreviewBehaviour AddTo(SceneObject scenery, SceneObject place)
    {
        SceneObject settings = Author.Object("manners", scenery);
        CharacterPreviewBehaviour manners = Author.Add<CharacterPreviewBehaviour>(settings);
        (manners.GrabReactor, manners.LegLocker) = (Author.Add<GrabReactor>(place), Author.Add<CharacterPreviewLegLock>(settings));
        // Small fingers are quick.
        manners.GrabReactor.BodyReactionInterval = 0.05f;
        TimeoutBehaviour laughing = manners.FaceReactionTimeoutBehaviour = Author.Add<TimeoutBehaviour>(settings);
        laughing.Duration = Voices.SecondsOf(1.4f, Moods.Answers);
        LookTargetFocuser focuser = manners.LookTargetFocuser = Author.Add<LookTargetFocuser>(settings);
        (focuser.Interval, focuser.ViewExtent) = (0.15f, 10);
        LookTargetDefocuser defocuser = manners.LookTargetDefocuser = Author.Add<LookTargetDefocuser>(settings);
        defocuser.Interval = 0.1f;
        defocuser.ViewExtent = 10;
        defocuser.AttentionSpan = 0.3f;
        return manners;
    }
}
