using Content.Playset;
using DezoCrew.Pieces;
using Packer;

namespace Tests.Packer;

/// <summary>A mistake is told at the line that has to change, however far from there it was noticed.</summary>
public sealed class MistakeTests : IDisposable
{
    const string Code = "content/FirstContents.cs";

    readonly string m_Root = Directory.CreateTempSubdirectory("mistakes").FullName;

    public MistakeTests()
    {
        Write("art/toys.svg", "<svg xmlns='http://www.w3.org/2000/svg'><g id='ball'><circle r='20'/></g></svg>");
        Write("texts/Animals/en.json", """{"localizedStrings":[{"key":"bear","values":["a bear"]}]}""");
        Write("sounds/bear-hello-1.ogg", "OggS");
        File.WriteAllBytes(Path.Combine(m_Root, "content/sounds/yum.wav"), Engine.SoundFileTests.Wav(1, 8, new byte[1000]));
    }

    public void Dispose() => Directory.Delete(m_Root, recursive: true);

    public static TheoryData<Action<Workbench>, string> Mistakes => new()
    {
        { FirstContents.MainScene, "there is no asset 'content/nursery/Rom.scene'; did you mean 'content/nursery/Room.scene'?" },
        { FirstContents.ClassOfAnother, "content/yard/ContentInfo.asset is a Pimbly.ContentInfo, and so is the one of content/FirstContents.cs(" },
        { FirstContents.SceneTwice, "content/nursery/Room.scene is there twice: content/FirstContents.cs(" },
        { FirstContents.NoController, "the scene has no SceneController" },
        { FirstContents.ItsOwnPart, "content/nursery/Bear.template needs itself" },
        { FirstContents.Colour, "'#CFE9E' is no colour; write #RRGGBB" },
        { FirstContents.ColourInTable, "'green' is no colour; write #RRGGBB" },
        { FirstContents.Drawing, "there is no drawing 'content/art/tosy.svg'; did you mean 'content/art/toys.svg'?" },
        { FirstContents.Group, "there is no group 'blal' in content/art/toys.svg; did you mean 'ball'?" },
        { FirstContents.Sound, "there is no asset 'content/sounds/bear-helo-1.ogg'; did you mean 'content/sounds/bear-hello-1.ogg'?" },
        { FirstContents.Picture, "there is no asset 'content/nursery/bear.png'" },
        { FirstContents.Text, "there is no text 'baer' in the table Animals; did you mean 'bear'?" },
        { FirstContents.Table, "there is no asset 'content/texts/Anmials/en.json'; did you mean 'content/texts/Animals/en.json'?" },
        { FirstContents.Nothing, "content/nursery/Room.scene can't be built: Object reference not set" },
    };

    [Theory]
    [MemberData(nameof(Mistakes))]
    public void A_mistake_in_code_is_told_at_its_line(Action<Workbench> content, string said)
    {
        string told = Assert.Throws<ContentException>(() => new ContentPacker(m_Root, Path.Combine(m_Root, "out"), [new FirstContent(content)]).Pack()).Message;
        string[] lines = File.ReadAllLines(Path.Combine(House.AreaTests.FindRoot(), "tests/packer", Code));
        // What a class holds is written after the content that needs it.
        int begin = Array.FindIndex(lines, line => line.Contains($" {content.Method.Name}(")), line = Array.FindIndex(lines, begin, static line => line.EndsWith("// wrong", StringComparison.Ordinal));
        Assert.StartsWith($"{Code}({line + 1}): error: ", told);
        Assert.Contains(said, told);
    }

    sealed class FirstContent(Action<Workbench> describe) : IContent
    {
        public void AddTo(Workbench bench) => describe(bench);
    }

    [Theory]
    [InlineData("art/broken.svg", "<svg xmlns='http://www.w3.org/2000/svg'>\n<g id='ball'>\n</svg>", "(3): error: The 'g' start tag on line 2")]
    [InlineData("art/broken.svg", "<svg xmlns='http://www.w3.org/2000/svg'>\n<g id='ball'/>\n<g id='ball'/></svg>", "(3): error: there is another 'ball'")]
    [InlineData("sounds/sounds.json", "{\n \"bear-hello\": { \"volume\": 0.5 }\n \"yum\": {} }", "(3): error: ")]
    [InlineData("sounds/sounds.json", "{\n \"bear-hello\": {},\n \"bear-helo\": {} }", "(3): error: there is no sound 'bear-helo'; did you mean 'bear-hello'?")]
    [InlineData("sounds/sounds.json", "{\n \"bear-hello\": {},\n \"bear-hello\": {} }", "(3): error: ")]
    public void A_mistake_in_a_file_is_told_at_its_line(string path, string text, string said)
    {
        Write(path, text);
        Exception told = Assert.ThrowsAny<Exception>(() => new ContentPacker(m_Root, Path.Combine(m_Root, "out"), [new FirstContent(static bench => bench.GuidOf("content/sounds/yum.wav"))]).Pack());
        Assert.StartsWith($"content/{path}{said}", ((told as AggregateException)?.InnerException ?? told).Message);
    }

    [Fact]
    public void Each_hat_of_a_friend_has_a_class_of_its_own()
    {
        Dictionary<string, Type> kinds = new() { ["body-tall"] = typeof(CrewMember00), ["body-small"] = typeof(CrewMember00), ["hat-sun"] = typeof(HatSun) };
        CrewPieces.TellApart(kinds);
        kinds["hat-moon"] = typeof(HatSun);
        Assert.StartsWith("'hat-moon' is a HatSun, and so is 'hat-sun'", Assert.Throws<BadDataException>(() => CrewPieces.TellApart(kinds)).Message);
    }

    void Write(string path, string text) => SafeFile.WriteText(Path.Combine(m_Root, "content", path), text);
}
