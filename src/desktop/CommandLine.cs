using System.Globalization;
using Desktop.Scenes;
using DezoLocalization;
using PaperTheatre;

namespace Desktop;

/// <summary>What was typed can't be played. The message names the part that is wrong.</summary>
public sealed class CommandLineException(string message) : Exception(message);

/// <summary>How the program was asked to run.</summary>
public sealed record CommandLine
{
    public static readonly string Help = $"""
        ./play [options]
          --offscreen          play without a display
          --frames N           stop after N frames, played as fast as they run
          --screenshot FILE    keep the last frame as a PNG picture
          --size WxH           size of the picture in pixels, such as 1280x800
          --edition NAME       which game to play: {string.Join(" or ", Edition.All.Keys)}
          --title NAME         open a content at once, such as meadow, friends, sky or painting
          --scene NAME         open a developer's scene in place of the game:
                               {string.Join(", ", DeveloperScenes.All.Keys)}
          --language CODE      the language of the device, such as de or zh-Hant
          --data FOLDER        what the game remembers is there, and stays there
          --seed N             where chance begins; the same seed and touches give the same run
          --touches FILE       scripted fingers, a line each: frame, finger, down, move or up, x, y
                               (in pixels from the top left), such as: 30 1 down 640 400
                               or keys and words: 60 key Tab, 61 type Anna
          --help               show this

        While it plays:
          F11 or Alt+Enter     fill the whole screen, and leave it again
          Escape               back to the title; on the title, out of the full screen
        """;

    public bool Offscreen { get; init; }
    public int? Frames { get; init; }
    public string? Screenshot { get; init; }
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 800;
    public int? Seed { get; init; }
    public Edition Edition { get; init; } = Edition.Theatre;
    public string? Title { get; init; }
    public string? Scene { get; init; }
    public string? Language { get; init; }
    public string? DataFolder { get; init; }
    public TouchScript Touches { get; init; } = TouchScript.Empty;
    public bool WantsHelp { get; init; }

    /// <exception cref="CommandLineException">
    /// An option is unknown, lacks its value, has one that can't be used or makes no sense beside another.
    /// </exception>
    public static CommandLine Parse(ReadOnlySpan<string> arguments)
    {
        CommandLine line = new();
        HashSet<string> given = [];
        for (int i = 0; i < arguments.Length; i++)
        {
            string option = arguments[i];
            if (!given.Add(option))
                throw new CommandLineException($"{option} is there twice.");
            if (option is "--offscreen" or "--help")
            {
                line = option == "--help" ? line with { WantsHelp = true } : line with { Offscreen = true };
                continue;
            }
            if (option is not ("--frames" or "--screenshot" or "--size" or "--edition" or "--title" or "--scene" or "--language" or "--data" or "--seed" or "--touches"))
                throw new CommandLineException($"Unknown option '{option}'. ./play --help lists them.");
            if (i + 1 == arguments.Length || arguments[i + 1].StartsWith("--", StringComparison.Ordinal))
                throw new CommandLineException($"{option} needs a value after it. ./play --help shows which.");

            string value = arguments[++i];
            line = option switch
            {
                "--frames" => line with { Frames = ParseNumber(option, value, least: 1) },
                "--seed" => line with { Seed = ParseNumber(option, value, least: int.MinValue) },
                "--size" => line.WithSize(value),
                "--edition" => line with { Edition = FindEdition(value) },
                "--title" => line with { Title = value },
                "--scene" => line with { Scene = CheckScene(value) },
                "--language" => line with { Language = CheckLanguage(value) },
                "--data" => line with { DataFolder = CheckFolder(value) },
                "--screenshot" => line with { Screenshot = CheckPicture(value) },
                _ => line with { Touches = TouchScript.Load(value) },
            };
        }
        foreach (string option in (ReadOnlySpan<string>)["--edition", "--title"])
        {
            if (given.Contains(option) && line.Scene is not null)
                throw new CommandLineException($"{option} can't stand beside --scene, which opens a developer's scene in place of the game.");
        }
        return line;
    }

    CommandLine WithSize(string value)
    {
        string[] sides = value.Split('x');
        if (sides.Length != 2 || !TryParse(sides[0], out int width) || !TryParse(sides[1], out int height)
            || width is < 16 or > 8192 || height is < 16 or > 8192)
            throw new CommandLineException($"--size can't be '{value}'. It is a width and a height from 16 to 8192, such as 1280x800.");
        return this with { Width = width, Height = height };
    }

    static int ParseNumber(string option, string value, int least) => TryParse(value, out int number) && number >= least
        ? number
        : throw new CommandLineException($"{option} can't be '{value}'. It is a whole number{(least > 0 ? $" from {least} on" : "")}.");

    static Edition FindEdition(string name) => Edition.All.GetValueOrDefault(name)
        ?? throw new CommandLineException($"--edition can't be '{name}'. There are: {string.Join(", ", Edition.All.Keys)}.");

    static string CheckScene(string name) => DeveloperScenes.All.ContainsKey(name)
        ? name
        : throw new CommandLineException($"--scene can't be '{name}'. There are: {string.Join(", ", DeveloperScenes.All.Keys)}.");

    static string CheckLanguage(string code) => Data.IsValid(code) && IsLanguage(new Data(code).LanguageCode)
        ? code
        : throw new CommandLineException($"--language can't be '{code}'. "
            + $"The game is written in {string.Join(", ", DezoLocalization.Language.DefaultLanguages)}; in any other language it shows English.");

    static bool IsLanguage(string code)
    {
        try
        {
            return CultureInfo.GetCultureInfo(code, predefinedOnly: true).Name != "";
        }
        catch (CultureNotFoundException)
        {
            return false;
        }
    }

    static string CheckFolder(string path)
    {
        try
        {
            return Path.TrimEndingDirectorySeparator(Directory.CreateDirectory(path).FullName);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ArgumentException)
        {
            throw new CommandLineException($"--data can't be '{path}': {exception.Message}");
        }
    }

    static string CheckPicture(string path)
    {
        if (!path.EndsWith(".png", StringComparison.OrdinalIgnoreCase))
            throw new CommandLineException($"--screenshot can't be '{path}'. Its name has to end in .png.");
        string folder = Path.GetDirectoryName(Path.GetFullPath(path)) ?? "/";
        return Directory.Exists(folder) ? path : throw new CommandLineException($"--screenshot can't be '{path}': there is no folder '{folder}'.");
    }

    static bool TryParse(string text, out int number) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);
}
