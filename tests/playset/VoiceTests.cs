/*
 * Plays the spoken feelings of the packed pieces and checks that their recordings are all heard
 * and none is cut short. The nested classes divide the voices between two runs of the same
 * inherited test, and Speak turns a voice name into a friend that is packed with the playset. The
 * test groups feelings by name across all pieces, then starts a whole group together and waits
 * until it is over, repeating until every take of that group has been heard.
 */
using DezoCrew;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;
using Tests.Crew;

namespace Tests.Playset;

/// <summary>What the animals and friends of the meadow say with their feelings, as it is packed.</summary>
public abstract class VoiceTests(params string[] voices) : PackedPlayset(friends: Array.ConvertAll(voices, Speak))
{
    public sealed class First() : VoiceTests("child", "deep", "soft", "squeaky", "breathy");
    public sealed class Others() : VoiceTests("hummed", "bright");

    static CrewCharacterDefinition Speak(string voice)
    {
        CrewCharacterDefinition friend = GuestTests.Make("round");
        friend.Properties = new() { ["voice"] = $"voice-{voice}" };
        return friend;
    }

    /// <summary>Of each feeling that goes by by itself, every take is heard to its end.</summary>
    [Fact]
    public void Whoever_begins_to_speak_comes_to_an_end()
    {
        using SoundsCutShort cut = new(Session);
        // Names collect here over the whole test, so a take already heard in an earlier group
        // counts for later ones too.
        HashSet<string> heard = [];
        Session.Sound.Began += source => heard.Add(source.Clip!.Name);
        // A piece without a mind yields null, which OfType drops.
        RigBehaviourDriver[] minds = [.. Pieces.Values.Select(static piece => piece.FindOwn<RigBehaviourDriver>()).OfType<RigBehaviourDriver>()];
        ILookup<string, (RigBehaviourDriver Mind, CompoundBehaviour Feeling)> feelings = minds
            .SelectMany(static mind => mind.FindAllBelow<CompoundBehaviour>().Where(IsSaid).Select(feeling => (mind, feeling)))
            .ToLookup(static feeling => feeling.Item2.Name);
        Assert.All(["answering", "enjoying", "disliking", "yawning", "laughing", "greeting"], name => Assert.True(feelings.Contains(name), name));
        foreach (IGrouping<string, (RigBehaviourDriver Mind, CompoundBehaviour Feeling)> all in feelings)
        {
            // Looping expressions are left out, as only takes with an end of their own can be
            // waited for.
            string[] takes = [.. all.SelectMany(static one => one.Feeling.Find<FaceBehaviour>()!.Expressions)
                .Where(static face => !face!.IsLoop).SelectMany(static face => face!.Voiceovers).Select(static voice => voice.AudioClip!.Name).Distinct()];
            for (int round = 0; !heard.IsSupersetOf(takes); round++)
            {
                // One round need not bring out every take of a feeling, so up to 20 are allowed
                // before the missing names are reported.
                Assert.True(round < 20, $"Nobody says {string.Join(", ", takes.Except(heard))}.");
                foreach ((RigBehaviourDriver mind, CompoundBehaviour feeling) in all)
                    mind.SetBehaviour(feeling, force: true);
                // A feeling is over when its mind has moved on to a different behaviour.
                Until($"everybody has done with {all.Key}", () => all.All(static one => one.Mind.Behaviour != one.Feeling as IRigBehaviour), 6);
            }
        }
        Assert.Empty(cut.All);
    }

    /// <summary>
    /// A feeling needs a way to end by itself, a timeout or a delayed change; without one the wait
    /// for the group would never be met.
    /// </summary>
    static bool IsSaid(CompoundBehaviour state) => state.Find<FaceAudioBehaviour>() is not null && (state.Find<TimeoutBehaviour>() is not null || state.Find<SetBehaviourAfterDelay>() is not null);
}
