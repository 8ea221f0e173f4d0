using System.Runtime.InteropServices;
using PaperTheatre;
using Desktop.Scenes;

namespace Desktop;

/// <summary>Opens what the game is shown in, plays it from beginning to end, and tidies up.</summary>
static class Theatre
{
    /// <summary>How many frames a run takes that nobody can close, unless another number is given: ten seconds.</summary>
    const int UsualFrames = 600;

    /// <summary>How long a start waits for a game that was closed just now and still puts things away.</summary>
    static readonly TimeSpan s_Patience = TimeSpan.FromSeconds(2);

    public static void Play(CommandLine line)
    {
        Font.LookAhead();
        // Before there is a window: a child's second click opens none.
        using FolderClaim? claim = Claim(FindDataFolder(line));
        using SdlWindow window = OpenWindow(ref line);
        using GlGraphicsDevice graphics = new(SdlWindow.GetProcAddress);
        // Whoever ends the program from a terminal, or shuts the machine down, loses nothing either.
        using PosixSignalRegistration interrupted = CloseOn(PosixSignal.SIGINT, window);
        using PosixSignalRegistration terminated = CloseOn(PosixSignal.SIGTERM, window);
        using PosixSignalRegistration hungUp = CloseOn(PosixSignal.SIGHUP, window);
        if (line.Frames is { } frames)
            PlayFrames(frames, line, window, graphics);
        else
            PlayOnScreen(line, window, graphics);
    }

    static void Begin(CommandLine line)
    {
        if (line.Language is not null)
            (DeviceProfile.Current.Locale, DeviceProfile.Current.Languages) = (line.Language, [line.Language]);
        if (line.Scene is not null)
        {
            DeveloperScenes.All[line.Scene]();
            return;
        }
        Beginning.Run(line.Edition);
        if (line.Title is null)
            return;
        try
        {
            Beginning.OpenTitle(line.Title);
        }
        catch (ArgumentException problem)
        {
            throw new CommandLineException($"--title can't be '{line.Title}'. {problem.Message}");
        }
    }

    static void Tick(Session session)
    {
        session.Tick();
        if (session.Failure is { } failure)
            throw new BadDataException(failure);
    }

    static PosixSignalRegistration CloseOn(PosixSignal signal, SdlWindow window) => PosixSignalRegistration.Create(signal, context =>
    {
        // Whoever has to say it twice gets his way at once.
        context.Cancel = !window.IsCloseRequested;
        window.RequestClose();
    });

    static SdlWindow OpenWindow(ref CommandLine line)
    {
        // A display that can't be drawn on is an error: whoever sits before it waits for a game.
        bool hasDisplay = line.Offscreen || SdlWindow.HasDisplay();
        if (!hasDisplay)
            line = line with { Offscreen = true, Screenshot = line.Screenshot ?? FindPicturePlace(line.Edition) };
        if (line.Offscreen)
            line = line with { Frames = line.Frames ?? UsualFrames };
        SdlWindow window = SdlWindow.Open(new(line.Edition.Title, line.Width, line.Height, line.Offscreen, ReadIcon(line.Edition)));
        string picture = line.Screenshot is null ? "" : $", and its last picture will be in {line.Screenshot}";
        if (!hasDisplay)
            Console.WriteLine($"There is no display. The game plays offscreen{picture}.");
        return window;
    }

    /// <summary>Reads the icon of an edition. Null, and nothing is wrong with the game, where the file is missing.</summary>
    static Texture? ReadIcon(Edition edition)
    {
        string file = Path.Combine(new SessionSettings().ContentFolder, edition.Icon);
        return File.Exists(file) ? ImageFile.Read(File.ReadAllBytes(file)) : null;
    }

    /// <summary>
    /// Plays so many frames, in a run that can be repeated: time passes with the frames, and the device has fixed facts. Nothing is left of
    /// earlier runs unless they had the same data folder.
    /// </summary>
    static void PlayFrames(int frames, CommandLine line, SdlWindow window, GraphicsDevice graphics)
    {
        string? folder = line.DataFolder ?? MakeTemporaryFolder();
        if (folder is null)
            TellThatNothingIsKept(Path.GetTempPath());
        try
        {
            DeviceProfile device = new() { SharedFolder = Path.GetDirectoryName(line.DataFolder) };
            using Session session = new(new SessionSettings
            {
                Time = new SteppedTimeSource(),
                Seed = line.Seed ?? 1,
                DataFolder = folder,
                Device = device,
                Graphics = graphics,
            });
            DeviceWindow screen = new(window, device.Screen);
            window.SetVerticalSync(false);
            Begin(line);
            for (int frame = 1; frame <= frames && !window.IsCloseRequested; frame++)
            {
                // Offscreen, only the picture that someone keeps is worth drawing.
                session.Picture.DrawsScreen = !line.Offscreen || (frame == frames && line.Screenshot is not null);
                screen.Follow();
                line.Touches.Play(frame, device.Screen.Height);
                Tick(session);
                if (!line.Offscreen)
                    screen.Show(session.Picture);
            }
            KeepPicture(line.Screenshot, session.Picture);
            // As when somebody closes the window.
            session.Pause(true);
        }
        finally
        {
            if (line.DataFolder is null && folder is not null)
                Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Finds a file for the last picture, in a folder of the game's own: the temporary one belongs to everybody, and what another user has left there would be in the way.</summary>
    static string? FindPicturePlace(Edition edition) =>
        (MakeDataFolder(edition) ?? MakeTemporaryFolder()) is { } folder ? Path.Combine(folder, "last-picture.png") : null;

    /// <param name="path">Null when nobody wants to see it.</param>
    static void KeepPicture(string? path, Picture picture)
    {
        try
        {
            if (path is not null)
                SafeFile.WriteBytes(path, ImageFile.ToPng(picture.Capture()));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new CommandLineException($"The picture can't be kept in '{path}': {exception.Message}");
        }
    }

    static FolderClaim? Claim(string? folder)
    {
        try
        {
            return folder is null ? null : FolderClaim.Take(folder, s_Patience);
        }
        catch (EngineException problem)
        {
            // Whoever has started it twice sees the first one, and needs no message over it.
            throw new CommandLineException(problem.Message);
        }
    }

    /// <summary>Null for a run of which nothing is kept.</summary>
    static string? FindDataFolder(CommandLine line) => line.DataFolder ?? (line.Frames is null && !line.Offscreen ? MakeDataFolder(line.Edition) : null);

    static string DataHome => Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);

    static string? MakeDataFolder(Edition edition) => MakeFolder(() => Directory.CreateDirectory(Path.Combine(DataHome, edition.DataFolder)));

    static string? MakeTemporaryFolder() => MakeFolder(static () => Directory.CreateTempSubdirectory("paper-theatre-"));

    /// <summary>Null on a disk that is full or can only be read: then the game plays all the same, and keeps nothing.</summary>
    static string? MakeFolder(Func<DirectoryInfo> make)
    {
        try
        {
            return make().FullName;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    static void TellThatNothingIsKept(string place) => Log.Warning($"Nothing will be kept of this game: there can't be a new folder in '{place}'.");

    /// <summary>A folder of the game's own among the user's pictures; null where there are none.</summary>
    static string? FindPictureFolder(Edition edition) =>
        Environment.GetFolderPath(Environment.SpecialFolder.MyPictures) is { Length: > 0 } pictures ? Path.Combine(pictures, edition.Title) : null;

    /// <summary>The folder for the key to the game's secrets, among the settings. These lie apart from the data on every system, though .NET has one folder for both on macOS.</summary>
    static string? FindKeyFolder(Edition edition)
    {
        string home = OperatingSystem.IsMacOS()
            ? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), "Library", "Preferences")
            : Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return home.Length > 0 ? Path.Combine(home, edition.DataFolder) : null;
    }

    /// <summary>Plays until someone closes the window: a child is never left by a game that can't read a part of itself.</summary>
    static void PlayOnScreen(CommandLine line, SdlWindow window, GraphicsDevice graphics)
    {
        if (line.DataFolder is null && MakeDataFolder(line.Edition) is null)
            TellThatNothingIsKept(DataHome);
        bool isBroken = false;
        while (!window.IsCloseRequested)
        {
            try
            {
                PlaySession(line, window, graphics, isBroken);
                isBroken = false;
            }
            catch (BadDataException problem) when (!isBroken && line.Scene is null && HasTold(problem))
            {
                Console.Error.WriteLine($"The game can't go on: {problem.Message.TrimEnd('.')}. It may help to install it again.");
                isBroken = true;
            }
        }
    }

    /// <summary>Lets the game itself say what has happened to it, and is always true. A catch asks this before anything is taken down.</summary>
    internal static bool HasTold(Exception problem)
    {
        if (Session.IsRunning)
            Session.Current.TellCrash(problem);
        return true;
    }

    /// <summary>The game as it is played, in step with the screen.</summary>
    /// <param name="isBroken">Whether the game is broken. Then only that is shown, until somebody wants to try again.</param>
    static void PlaySession(CommandLine line, SdlWindow window, GraphicsDevice graphics, bool isBroken)
    {
        string? folder = line.DataFolder ?? MakeDataFolder(line.Edition);
        DeviceProfile device = new DesktopProfile(window, folder)
        {
            SharedFolder = Path.GetDirectoryName(folder),
            PictureFolder = line.DataFolder is null ? FindPictureFolder(line.Edition) : null,
        };
        SystemTimeSource time = new();
        using Session session = new(new SessionSettings
        {
            Time = time,
            Seed = line.Seed ?? Environment.TickCount,
            DataFolder = folder,
            KeyFolder = line.DataFolder is null ? FindKeyFolder(line.Edition) : null,
            Device = device,
            Graphics = graphics,
        });
        using SdlSound? sound = SdlSound.Open();
        DeviceWindow screen = new(window, device.Screen);
        window.SetVerticalSync(true);
        BrokenGame? broken = isBroken ? BrokenGame.Show() : null;
        if (!isBroken)
            Begin(line);

        FramePacer pacer = new();
        bool hadFocus = true;
        for (int frame = 1; !window.IsCloseRequested && broken is not { IsOver: true };)
        {
            if (window.HasFocus != hadFocus)
                session.ChangeFocus(hadFocus = window.HasFocus);
            if (window.IsMinimized)
            {
                session.Pause(true);
                window.Rest();
                if (window.IsCloseRequested)
                {
                    KeepPicture(line.Screenshot, session.Picture);
                    return;
                }
                session.Pause(false);
                pacer.Reset();
                continue;
            }

            pacer.RefreshRate = window.RefreshRate;
            SdlWindow.Sleep(pacer.SecondsToWait(time.Seconds));
            int steps = pacer.Advance(time.Seconds, 1 / Clock.FrameLength);
            session.Picture.HasSmoothEdges &= !pacer.IsBehind;
            // The first step sends for the film, which is read while the first picture is drawn.
            for (steps += frame == 1 ? 1 : 0; steps > 0; steps--)
            {
                // Steps that catch up are played, not drawn: on a slow machine they would only cost more time.
                session.Picture.DrawsScreen = steps == 1;
                screen.Follow(steps);
                line.Touches.Play(frame++, device.Screen.Height);
                Tick(session);
                screen.TakeKeys();
            }
            screen.Show(session.Picture);
        }
        KeepPicture(line.Screenshot, session.Picture);
        session.Pause(true);
    }
}
