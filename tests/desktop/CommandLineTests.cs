/*
 * Checks how the command line and the touch script are read, what they refuse, and that a refusal
 * names its cause. Parsing either one throws a CommandLineException, whose message is searched for
 * the words that a user needs. The last test plays a parsed script frame by frame and reads the
 * fingers back from Input.
 */
using Desktop;

namespace Tests.Desktop;

public sealed class CommandLineTests : TestSession
{
    [Fact]
    public void Every_option_is_taken()
    {
        // The seed shows that a value may begin with a dash, while "--frames --offscreen" below
        // counts as a missing value.
        CommandLine line = CommandLine.Parse(["--offscreen", "--frames", "600", "--size", "640x360", "--seed", "-3", "--screenshot", "a.png"]);
        Assert.Equal((true, 600, 640, 360, -3, "a.png"), (line.Offscreen, line.Frames, line.Width, line.Height, line.Seed, line.Screenshot));
    }

    [Theory]
    [InlineData("--frmes 10", "'--frmes'")]
    [InlineData("picture.png", "'picture.png'")]
    [InlineData("--frames", "--frames needs a value")]
    [InlineData("--frames --offscreen", "--frames needs a value")]
    [InlineData("--frames 0", "--frames can't be '0'")]
    [InlineData("--frames 1,000", "--frames can't be '1,000'")]
    [InlineData("--seed x", "--seed can't be 'x'")]
    [InlineData("--language xx", "--language can't be 'xx'")]
    [InlineData("--language German", "--language can't be 'German'")]
    [InlineData("--size 1280", "--size can't be '1280'")]
    [InlineData("--size 0x800", "--size can't be '0x800'")]
    [InlineData("--size 99999x800", "--size can't be '99999x800'")]
    [InlineData("--screenshot a.jpg", "'a.jpg'")]
    [InlineData("--screenshot /nowhere/a.png", "nowhere'")]
    [InlineData("--touches /nowhere.txt", "'/nowhere.txt'")]
    public void What_cannot_be_played_is_named(string arguments, string named) =>
        Assert.Contains(named, Assert.Throws<CommandLineException>(() => CommandLine.Parse(arguments.Split(' '))).Message);

    /// <summary>Each option beside each, itself included.</summary>
    [Fact]
    public void What_makes_no_sense_together_is_refused()
    {
        // Every value is valid by itself, so a refusal can only come from the pair. The pairs are
        // split at spaces, so no value may contain one.
        string[] options =
        [
            "--offscreen", "--frames 600", "--screenshot a.png", "--size 640x360", "--edition meadow", "--title meadow", "--scene crowd", "--language de",
            $"--data {Path.GetTempPath()}", "--seed 1", "--touches /dev/null", "--help",
        ];
        List<string> refused = [];
        foreach (string first in options)
        {
            foreach (string second in options)
            {
                try
                {
                    CommandLine.Parse($"{first} {second}".Split(' '));
                }
                catch (CommandLineException problem)
                {
                    // The message has to name both options, whichever came first.
                    Assert.Contains(first.Split(' ')[0], problem.Message);
                    Assert.Contains(second.Split(' ')[0], problem.Message);
                    refused.Add($"{first} {second}");
                }
            }
        }
        // Of 144 pairs 16 are refused: the 12 options given twice, and scene with edition or with
        // title, in both orders.
        Assert.Equal(
            options.Select(static option => $"{option} {option}")
                .Concat(["--edition meadow --scene crowd", "--title meadow --scene crowd", "--scene crowd --edition meadow", "--scene crowd --title meadow"]).Order(),
            refused.Order());
    }

    [Theory]
    [InlineData("1 1 down 10", "five parts")]
    [InlineData("0 1 down 10 10", "'0' is no frame")]
    [InlineData("1 thumb down 10 10", "'thumb'")]
    [InlineData("1 1 press 10 10", "'press'")]
    [InlineData("1 1 down 10 NaN", "'10 NaN'")]
    [InlineData("1 key 3", "'3' is no key")]
    [InlineData("1 1 up 10 10", "finger 1 is not down")]
    [InlineData("9 1 down 1 1|9 1 down 1 1", "line 4: '9 1 down 1 1': finger 1 is down already")]
    [InlineData("9 1 down 1 1|8 1 up 1 1", "frame 9")]
    public void A_bad_line_of_touches_is_named(string lines, string named)
    {
        string[] script = ["# a comment", "", .. lines.Split('|')];
        Assert.Contains(named, Assert.Throws<CommandLineException>(() => TouchScript.Parse(script, "taps.txt")).Message);
    }

    [Fact]
    public void Scripted_fingers_touch_the_picture_from_its_top_left()
    {
        // Parts may be divided by spaces or by commas. No line lifts finger 2, so it stays down to
        // the end.
        TouchScript script = TouchScript.Parse(["2 1 down 10 20", "2, 2, down, 30.5, 100", "3 1 up 10 20"], "two fingers");
        List<string> seen = [];
        for (int frame = 1; frame <= 4; frame++)
        {
            // Played before the tick, so that the fingers are seen in the same frame.
            script.Play(frame, height: 100);
            Tick();
            seen.AddRange(Input.Fingers.ToArray().Select(finger => FormattableString.Invariant($"{frame}: {finger.Number} {finger.Phase} {finger.Position.X} {finger.Position.Y}")));
        }
        // The script measures from the top and Input from the bottom: at a height of 100, 20
        // becomes 80 and 100 becomes 0.
        Assert.Equal(["2: 1 Began 10 80", "2: 2 Began 30.5 0", "3: 1 Ended 10 80", "3: 2 Stationary 30.5 0", "4: 2 Stationary 30.5 0"], seen);
    }
}
