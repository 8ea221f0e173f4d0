using DezoApp;
using DezoApp.Project;
using DezoNavigation;
using PaperTheatre;
using PaperTheatre.Painting;

namespace Tests.PaintingTable;

/// <summary>A child at the table with the paper, drawn for real.</summary>
public abstract class TableSession : TestSession
{
    protected TableSession() : base(TestWindow.Take(), Path.Combine(AppContext.BaseDirectory, "content"), Directory.CreateTempSubdirectory("painting").FullName)
    {
        Data = Session.Settings.DataFolder!;
        Begin();
    }

    public override void Dispose()
    {
        Assert.All(TakeLog(), text => Assert.Contains("AssetBundleReference.Dispose()", text));
        base.Dispose();
        Directory.Delete(Data, recursive: true);
    }

    protected string Data { get; }

    protected static Easel Easel => Scene.FindAnywhere<Easel>()!;

    protected string[] Photos => Directory.Exists(Path.Combine(Data, "Pictures")) ? Directory.GetFiles(Path.Combine(Data, "Pictures"), "*.png") : [];

    /// <summary>The photos that hang on the line, from left to right.</summary>
    protected static Texture[] HangingPhotos =>
    [
        .. Scene.FindAnywhere<PhotoLine>()!.Places.Where(static place => place.Card!.IsActive).OrderBy(static place => place.Transform.Position.X).Select(static place =>
        {
            PropertyBlock look = new();
            place.Picture!.GetProperties(look);
            return look.GetTexture(ShaderProperty.MainTexture)!;
        }),
    ];

    /// <param name="width">Of a screen that has the shape of 1280 by 800.</param>
    protected void Begin(int width = 640)
    {
        DeviceProfile.Current.Screen.Resize(width, width * 5 / 8);
        Session.Picture.DrawsScreen = false;
        Beginning.Run();
        Enter();
    }

    protected void GoHome()
    {
        ProjectNavigator.Instance!.NavigateToProject();
        Until("the title is there", static () => SceneNavigator.Instance?.CurrentSceneController is HubSceneController && ProjectNavigator.Instance.IsReady);
    }

    protected void Enter()
    {
        Beginning.OpenTitle("painting");
        Until("the paper lies there", static () => Scene.FindAnywhere<Easel>() is { Surface.RenderTexture: not null } && ProjectNavigator.Instance!.IsReady);
    }

    /// <summary>Waits until all photos hang on the line and are on the disk.</summary>
    protected void Settle()
    {
        Until("nothing is on its way to the line", static () => !Scene.FindAnywhere<PhotoCorner>()!.IsBusy);
        // Whoever sleeps has written all.
        Session.Pause(true);
        Session.Pause(false);
        Tick(2);
    }

    /// <summary>Puts a finger on the table, moves it or lifts it, in pixels of a screen of 1280 by 800, from the upper left.</summary>
    protected void Touch(int finger, FingerPhase phase, float x, float y) =>
        Input.Post(new FingerInput(finger, phase, new Vector2(x, 800 - y) * DeviceProfile.Current.Screen.Width / 1280));

    protected void Tap(float x, float y, int frames = 3)
    {
        Touch(9, FingerPhase.Began, x, y);
        Tick(frames);
        Touch(9, FingerPhase.Ended, x, y);
        Tick();
    }

    /// <summary>Where something in the scene is seen, in pixels of a screen of 1280 by 800, from the upper left.</summary>
    protected static Vector2 Seen(Vector3 place)
    {
        Vector2 at = Camera.Main!.SceneToScreen(place).AsVector2() * 1280 / DeviceProfile.Current.Screen.Width;
        return new(at.X, 800 - at.Y);
    }

    protected void Stroke(int finger, Vector2 from, Vector2 to, int frames = 12)
    {
        for (int i = 0; i <= frames; i++)
        {
            Vector2 at = Vector2.Lerp(from, to, (float)i / frames);
            Touch(finger, i == 0 ? FingerPhase.Began : i == frames ? FingerPhase.Ended : FingerPhase.Moved, at.X, at.Y);
            Tick();
        }
    }

    /// <summary>Lets the sponge wipe the paper by itself, from top to bottom.</summary>
    protected void Wipe()
    {
        Tap(1120, 735);
        Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
    }

    /// <summary>Wipes with the sponge in a hand, which fetches it for each row, from top to bottom.</summary>
    /// <param name="isHeld">Whether the hand still holds it after the last one.</param>
    protected void WipeByHand(int rows, bool isHeld = false)
    {
        for (int row = 0; row < rows; row++)
        {
            Touch(2, FingerPhase.Began, 1120, 735);
            for (int x = 1030; x >= 280; x -= 25)
            {
                Touch(2, FingerPhase.Moved, x, 190 + 55 * row);
                Tick();
            }
            if (isHeld && row == rows - 1)
                return;
            Touch(2, FingerPhase.Ended, 280, 190 + 55 * row);
            Tick();
            Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);
        }
    }

    /// <summary>Paints with two fingers at once, one in the upper and one in the lower half of the paper. They stay there.</summary>
    protected void PaintWithTwo()
    {
        for (int i = 0; i <= 80; i++)
        {
            FingerPhase phase = i == 0 ? FingerPhase.Began : FingerPhase.Moved;
            Touch(1, phase, 350 + i * 6, 300);
            Touch(2, phase, 350 + i * 6, 450);
            Tick();
        }
    }

    /// <summary>The colour at a place of a picture, in parts of the picture from the upper left.</summary>
    protected static Color32 ColorAt(Texture picture, float x, float y) => picture.GetPixels()[(int)((1 - y) * picture.Height) * picture.Width + (int)(x * picture.Width)];

    protected static bool IsLike(Color32 a, Color32 b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B) < 6;

    protected static bool IsPaper(Color32 color) => color is { R: > 250, G: > 240, B: > 220 };
}
