using Content.Playset;
using DezoCore.Depth;
using DezoCrew.Playset;
using DezoCrew.Rigs;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;

namespace Content.Crew;

/// <summary>
/// Lets a body feel what happens to it in a playset: it sees what is carried past, hopes for food, laughs when it is tapped, and goes
/// to sleep. Anywhere else nothing of that happens.
/// </summary>
sealed class Senses(SceneObject body, CrewBehaviourCatalog moods)
{
    const float Patience = 40;

    /// <param name="carried">What it does in a hand.</param>
    /// <param name="yawning">What it does before it dozes off.</param>
    /// <param name="enjoying">What it does after a meal.</param>
    public void Add(CrewSlot head, SceneObject mouth, CompoundBehaviour carried, CompoundBehaviour yawning, CompoundBehaviour enjoying)
    {
        RigBehaviourDriver driver = moods.RigBehaviourDriver!;
        CompoundBehaviour idle = moods.Idle!, looking = (CompoundBehaviour)moods.Look!, sleeping = moods.Sleep!;
        RigBehaviourSwitcher switcher = Author.Add<RigBehaviourSwitcher>(driver.SceneObject);
        switcher.IdleState = idle;
        switcher.LookState = looking;
        switcher.SleepState = sleeping;
        (switcher.EatReactionState, switcher.FaceReactionState) = (moods.EatReaction, moods.FaceReaction);
        Author.Add<BodyReactionActivator>(driver.SceneObject).BodyReaction = moods.BodyReaction;

        LookTargetDefocuser end = Author.Add<LookTargetDefocuser>(looking.SceneObject);
        end.m_Interval = 0.1f;
        end.m_AttentionSpan = 0.3f;
        end.m_ViewExtent = Mind.View;
        FoodCall call = Author.Add<FoodCall>(looking.SceneObject);
        call.Reach = 2;
        LookTargetFocuser watch = Watch(idle);
        Watch(looking);
        Mind.Take(looking, call, end);
        foreach (CompoundBehaviour? answer in (ReadOnlySpan<CompoundBehaviour?>)[moods.FaceReaction, moods.PositiveFaceReaction, yawning, enjoying])
            Watch(answer!, extent: Mind.Near).SeesOnlyFood = true;
        Watch(carried).SeesOnlyFood = true;
        // Only a lantern right before it wakes a sleeper, and food.
        Watch(sleeping, interval: 1, extent: 1);
        Mind.Smell(Watch(sleeping));
        Mind.Take(sleeping, body.Find<SittingFriend>(), body.Find<HairUnderHats>());

        DozingFriend dozing = Author.Add<DozingFriend>(body);
        (dozing.Driver, dozing.DozeOff) = (driver, Mind.DozeOff(idle, Patience, driver: null, yawning));
        Mind.Take(idle, dozing.DozeOff);

        TriggerRigReaction reaction = Author.Add<TriggerRigReaction>(body);
        BehaveWhileHanging hanging = Author.Add<BehaveWhileHanging>(body);
        hanging.Switcher = switcher;
        hanging.Behaviour = carried;
        hanging.Afterwards = idle;
        hanging.Pastimes = [idle, looking, yawning, sleeping];
        Author.Add<EatingMouth>(mouth);

        PlaysetCrewCharacterInitializer guest = Author.Add<PlaysetCrewCharacterInitializer>(body);
        guest.BehaviourDriver = driver;
        guest.EatingMouthActivator = Author.Add<EatingMouthActivator>(driver.SceneObject);
        guest.FoodSplatLayer = mouth.Find<Layer>();
        guest.TriggerRigReaction = reaction;
        guest.LookTargetFocuser = watch;
        guest.LookTargetDefocuser = end;
        guest.FaceSlot = head;
    }

    static LookTargetFocuser Watch(CompoundBehaviour state, float interval = Mind.Interval, float extent = Mind.View)
    {
        LookTargetFocuser watch = Author.Add<LookTargetFocuser>(state.SceneObject);
        (watch.m_Interval, watch.m_ViewExtent) = (interval, extent);
        Mind.Take(state, watch);
        return watch;
    }
}
