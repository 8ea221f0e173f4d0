using System.Collections;

namespace DezoDebug;

/// <summary>How much memory the game takes. What nobody uses can be given back, and some can be taken on trial.</summary>
public sealed class MemoryStatsWindow : ClientWindow
{
    const float LabelWidth = 160;
    const int TestSide = 1024, TestBytes = TestSide * TestSide;

    IWaitable? m_Unload;

    /// <summary>The memory that was taken on trial.</summary>
    public List<Texture>? MemoryTestBuffer { get; set; }

    protected override string ClientName => "Memory Stats";
    protected override string Title => "Memory";

    static long TotalAllocated => TotalReserved - TotalUnreserved;
    static long TotalReserved => Environment.WorkingSet;

    /// <summary>The bytes that were taken from the system and are empty.</summary>
    static long TotalUnreserved => Math.Max(GC.GetGCMemoryInfo().TotalCommittedBytes - GC.GetTotalMemory(false), 0);

    public static void DrawStat(string label, string text)
    {
        using (Gui.Row())
        {
            Gui.Label(label, LabelWidth);
            Gui.Label(text);
        }
    }

    public static void DrawStat(string label, long numBytes) => DrawStat(label, DebugUtils.ByteFormat(numBytes));

    public IEnumerator UnloadUnusedAssets()
    {
        Log.Info($"UnloadUnusedAssets: start: {DebugUtils.ByteFormat(TotalAllocated)}");
        yield return m_Unload = Assets.ReleaseUnused();
        m_Unload = null;
        Log.Info($"UnloadUnusedAssets: complete: {DebugUtils.ByteFormat(TotalAllocated)}");
    }

    protected override void Start()
    {
        base.Start();
        WindowRect = new(0, 0, 300, 200);
    }

    protected override void Disabled()
    {
        base.Disabled();
        // The routine that waits for it ends with the window.
        m_Unload = null;
    }

    protected override void DrawContents()
    {
        DrawStat("Total Allocated", TotalAllocated);
        DrawStat("Total Reserved", TotalReserved);
        DrawStat("Total Unreserved", TotalUnreserved);
        DrawStat("Used Heap Size", GC.GetGCMemoryInfo().HeapSizeBytes);
        DrawStat("Managed Heap Size", GC.GetGCMemoryInfo().TotalCommittedBytes);
        DrawStat("Managed Heap Used", GC.GetTotalMemory(false));
        using (Gui.Enabled(m_Unload is null))
        {
            if (Gui.Button("UnloadUnusedAssets"))
                StartRoutine(UnloadUnusedAssets());
        }
        using (Gui.Box())
        {
            DrawStat("Test Memory (approx)", (MemoryTestBuffer?.Count ?? 0) * (long)TestBytes);
            using (Gui.Row())
            {
                if (Gui.Button("Allocate"))
                    (MemoryTestBuffer ??= []).Add(new Texture(TestSide, TestSide, "memory test"));
                // They go with all else that nobody uses.
                if (Gui.Button("Release"))
                    MemoryTestBuffer = null;
            }
        }
    }
}

/// <summary>Room on the panel for a warning that the disk is full. The game itself tells the child's parents.</summary>
public sealed class LowDiskSpaceWindow : Component;

/// <summary>The settings for a curve of the frame rate. Nothing draws one.</summary>
public sealed partial class FramesPerSecond : Component
{
    [SceneData] public Color Color { get; set; } = Color.White;
    [SceneData] public List<float> Samples { get; set; } = [];
    [SceneData] public int Interval { get; set; }
    [SceneData] public string Label { get; set; } = "";
    [SceneData] public GuiStyle Style { get; set; } = new();
}
