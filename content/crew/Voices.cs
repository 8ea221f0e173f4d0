using Content.Playset;
using DezoCrew.Content;
using DezoCrew.Identifiers;
using DezoPlayset.Rigs;
using Packer;

namespace Content.Crew;

/// <summary>Seven ways to say the same without words.</summary>
static class Voices
{
    public const string Property = "voice";

    public static readonly string[] Names = ["child", "deep", "soft", "squeaky", "breathy", "hummed", "bright"];

    /// <summary>What is heard with each feeling, and how many takes there are of it.</summary>
    static readonly (string Feeling, string Sound, int Takes)[] s_Sounds =
        [("hello", "hello", 3), ("giggle", "giggle", 3), ("surprised", "surprise", 3), ("hungry", "hungry", 3), ("yum", "yum", 3), ("yawning", "yawn", 1), ("asleep", "snore", 1)];

    public static CharacterPropertyIdentifierInfo PropertyName => Author.Asset<CharacterPropertyIdentifierInfo>("content/crew/properties/voice.asset");

    /// <summary>Everything that a definition can name as a voice, with its asset.</summary>
    public static IEnumerable<(string Identifier, string Path)> All => Names.Select(static name => (IdentifierOf(name), PathOf(name)));

    /// <summary>How many seconds feelings last: until the longest sound for one of them is over, in whatever voice, and at least for so long.</summary>
    public static float SecondsOf(float least, params IEnumerable<string> feelings) => s_Sounds.Where(sound => feelings.Contains(sound.Feeling))
        .SelectMany(static sound => Names.SelectMany(name => Takes($"voice-{name}-{sound.Sound}", sound.Takes))).Select(static voice => voice.AudioClip!.Length).Append(least).Max();

    public static VoiceInfo Of(string name) => Author.Asset<VoiceInfo>(PathOf(name));

    public static void AddTo(Workbench bench)
    {
        bench.Data("content/crew/properties/voice.asset", static () => Palettes.Name<CharacterPropertyIdentifierInfo>(Property));
        foreach (string name in Names)
            bench.Data(PathOf(name), () => Build(bench, name));
    }

    static VoiceInfo Build(Workbench bench, string name)
    {
        Faces feelings = Heads.Feelings(bench);
        VoiceInfo voice = Author.Data<VoiceInfo>(IdentifierOf(name));
        voice.Identifier = IdentifierOf(name);
        voice.VoiceReplacements = [.. s_Sounds.Select(sound => new VoiceReplacement(feelings[sound.Feeling], [.. Takes($"voice-{name}-{sound.Sound}", sound.Takes)]))];
        return voice;
    }

    static IEnumerable<AudioClipWithVolume> Takes(string sound, int count) =>
        Enumerable.Range(1, count).Select(take => new AudioClipWithVolume(Author.Asset<SoundClip>($"content/sounds/{(count > 1 ? $"{sound}-{take}" : sound)}.ogg")));

    static string IdentifierOf(string name) => $"voice-{name}";
    static string PathOf(string name) => $"content/crew/voices/{name}.asset";
}
