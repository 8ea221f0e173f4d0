using DezoCrew;
using DezoCrew.Storage;

namespace Tests.Crew;

/// <summary>
/// What this program does when it is started by itself: saves a character again and again, and writes the number of each that is
/// kept, until somebody ends it. It goes on from the one that it finds, or leaves with an error when that one is damaged.
/// </summary>
static class SavingGame
{
    sealed class Silence : ILogHandler
    {
        public void Handle(in LogMessage message) { }
    }

    static int Main(string[] arguments)
    {
        Log.Handler = new Silence();
        using Session session = new(new SessionSettings { DataFolder = arguments[0] });
        int number = 0;
        bool isGood = true;
        CrewCharacterStorage.Load(0, result => (isGood, number) = (result.IsSuccessful, NumberOf(result.Character.Definition)));
        while (isGood)
        {
            CrewCharacterStorage.Save(new(0, Make(++number)), result => isGood = result.IsSuccessful);
            Console.WriteLine(number);
        }
        return 1;
    }

    /// <summary>Makes a character that is long enough for several pages of the disk.</summary>
    public static CrewCharacterDefinition Make(int number) => new()
    {
        Parts = [.. Enumerable.Range(0, 200).Select(part => new CrewCharacterDefinition.CrewPartDefinition { Identifier = $"{part} of {number}" })],
        Properties = new() { ["number"] = $"{number}" },
    };

    public static int NumberOf(CrewCharacterDefinition? definition) => definition is null ? 0 : int.Parse(definition.Properties!["number"]!);
}
