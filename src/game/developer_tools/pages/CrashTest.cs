using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace DezoDebug;

/// <summary>
/// Raises faults of every kind, to see what becomes of them in the log. All of them can be caught: nobody loses a game over it.
/// </summary>
public sealed class CrashTest : Component
{
    const float ButtonWidth = 300;

    static readonly PerSession<OrderedDictionary<string, CrashTestItem>> s_CustomCrashes = new(static () => []);

    public readonly record struct CrashTestItem(string Name, Action CrashMethod);

    public static OrderedDictionary<string, CrashTestItem> CustomCrashes => s_CustomCrashes.Value;

    /// <summary>A number that nobody can read: whoever tries runs out of stack.</summary>
    public int OverflowStack
    {
        get
        {
            // A stack that is really full takes the whole program with it.
            RuntimeHelpers.EnsureSufficientExecutionStack();
            // Each call takes some room, so that a few thousand do. To follow hundreds of thousands back would stop the game for seconds.
            Span<byte> room = stackalloc byte[4 << 10];
            room[^1] = 1;
            return OverflowStack + room[^1];
        }
    }

    public static void Create()
    {
        SceneObject home = new(nameof(CrashTest));
        home.KeepAcrossLoads();
        home.Add<CrashTest>();
    }

    /// <summary>Adds a fault of one's own to the page.</summary>
    public static void AddCrashTestItem(string name, Action? crashMethod)
    {
        if (!string.IsNullOrEmpty(name) && crashMethod is not null)
            CustomCrashes[name] = new(name, crashMethod);
    }

    public void OnDrawDevUIPage(DevUI.DevUIPage page)
    {
        if (Gui.Button("Application Exception", ButtonWidth))
#pragma warning disable CA2201 // It is what the button promises.
            throw new ApplicationException();
#pragma warning restore CA2201
        if (Gui.Button("Null Reference", ButtonWidth))
            ReadNothing();
        if (Gui.Button("Float Divide By Zero", ButtonWidth))
        {
            float zero = 0;
            Log.Info(FormattableString.Invariant($"{1 / zero}"));
            throw new DivideByZeroException();
        }
        if (Gui.Button("Integer Divide By Zero", ButtonWidth))
        {
            int zero = 0;
            Log.Info($"{1 / zero}");
        }
        if (Gui.Button("Stack Overflow", ButtonWidth))
            Log.Info($"{OverflowStack}");
        if (Gui.Button("Duplicates in Dictionary", ButtonWidth))
            _ = new Dictionary<string, string> { { "key1", "value1" }, { "key1", "value1" } };
        if (Gui.Button("Out of Range in Array", ButtonWidth))
        {
            string[] texts = new string[3];
            Log.Info(texts[10]);
        }
        if (Gui.Button("Null Reference in Thread", ButtonWidth))
            new Thread(static () => Log.Guard(ReadNothing)) { IsBackground = true }.Start();
        if (Gui.Button("Native Crash", ButtonWidth))
            NativeLibrary.GetExport(NativeLibrary.GetMainProgramHandle(), "invalidMethod");
        foreach (CrashTestItem item in CustomCrashes.Values.ToArray())
        {
            if (Gui.Button(item.Name, ButtonWidth))
                item.CrashMethod();
        }
    }

    protected override void Start() => DevUI.AddPage("Crash Test", this, OnDrawDevUIPage);

    static void ReadNothing()
    {
        string? nothing = null;
        Log.Info($"{nothing!.Length}");
    }
}

/// <summary>Adds the page of the <see cref="CrashTest"/> to the panel.</summary>
public static class CrashLogger
{
    public static void Initialize() => CrashTest.Create();
}
