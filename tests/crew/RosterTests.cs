/*
 * Tests how friends are brought into a playset: that the crumbs of an eating guest get the guest's
 * layer, and that a PlaysetCrewRoster calls back once even if a friend isn't ready in time.
 * LostSock is added to the template of all characters, but holds up only the one whose properties
 * have a "sock".
 */
using Content.Playset;
using DezoCore.Depth;
using DezoCrew;
using DezoCrew.Playset;
using DezoCrew.Rigs;
using DezoCrew.Storage;
using DezoCrew.Utils.Coroutines;
using DezoPlayset.Pieces;

namespace Tests.Crew;

public sealed partial class RosterTests : TestSession
{
    /// <summary>Has to look for it first, if there is one.</summary>
    sealed partial class LostSock : Component, ICrewCharacterProperty
    {
        /// <summary>
        /// The value never changes, so there is nobody to tell and no listener is kept.
        /// </summary>
        public event Action<ICrewProperty>? ValueDidChange { add { } remove { } }

        public string PropertyName => "sock";
        public string? PropertyValue => null;

        public void ApplyProperties(Dictionary<string, string?>? properties, Action<ICrewProperty>? onApplyCompleted)
        {
            // Looks for the key and not for a value, since the test sets it to null. Without the
            // key it completes at once, or the friend with the cap would be late as well.
            if (properties!.ContainsKey(PropertyName))
                CoroutineRunner.Delay(20, () => onApplyCompleted?.Invoke(this));
            else
                onApplyCompleted?.Invoke(this);
        }
    }

    [Fact]
    public void The_crumbs_of_a_guest_fly_in_its_own_layer()
    {
        SceneObject guest = new("guest");
        Layer own = guest.Add<Layer>();
        EatingMouth mouth = new SceneObject("mouth", guest).Add<EatingMouth>();
        // Runs when the mouth is already below the guest, as the layer is handed to what is found
        // there.
        guest.Add<PlaysetCrewCharacterInitializer>().OnPlaysetPieceInitialize(guest.Add<Piece>());
        Assert.Same(own, mouth.SplatLayer);
    }

    [Fact]
    public void A_playset_begins_without_the_friend_who_takes_too_long_and_has_no_place_for_it_later()
    {
        CrewCharacterFactory factory = new Wardrobe().AddFactory();
        factory.BaseCharacterTemplate!.Add<LostSock>();
        CrewCharacterDefinition late = Wardrobe.Dressed("hat:crown");
        late.Properties!["sock"] = null;
        CrewCharacterStorage.Save(new(0, late), null);
        // Place 1 stays empty, and that alone must neither delay the playset nor be logged.
        CrewCharacterStorage.Save(new(2, Wardrobe.Dressed("hat:cap")), null);
        PlaysetCrewRoster roster = new SceneObject("roster").Add<PlaysetCrewRoster>();
        (roster.Factory, roster.Members) = (factory, Kinds.AddList(roster.SceneObject, "first", "second", "third"));
        int begun = 0;
        roster.Assemble(_ => begun++);
        Tick(600);
        // The friend with the cap has nothing to wait for, but the roster still gives the late one
        // its time.
        Assert.Equal(0, begun);
        Until("the playset begins", () => begun > 0, limit: 6);
        Assert.StartsWith("The friends at 0 took too long", Assert.Single(TakeLog()));
        Tick(600);
        // After the wait there is still one call and one character. Inactive ones are searched
        // too, so a latecomer that is merely hidden would be found.
        Assert.Equal((1, "body cap"), (begun, Studio.Worn(Assert.Single(Scene.FindAllAnywhere<CrewCharacter>(includeInactive: true)))));
    }
}
