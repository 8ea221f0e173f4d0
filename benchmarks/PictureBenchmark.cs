/*
 * Lays out 600 drifting blobs and times them in one offscreen window, first through a
 * HandWrittenBatch and then as scene objects that a session ticks and presents. Run works in two
 * processes: without GALLIUM_NOOP in its environment it starts a second one that has it, waits for
 * that, and only then measures. Blob gives the shapes, Fill makes scene objects of them, and
 * Drifting moves each one to where Place puts it. RunFirstPicture times a single picture instead,
 * counted from the start of the process.
 */
using System.Diagnostics;

namespace Benchmarks;

/// <summary>
/// What a picture of 600 moving pieces costs the program, beside the same picture as one batch written by hand. The driver
/// first leaves out the drawing itself, which no graphics card would do on the processor.
/// </summary>
static class PictureBenchmark
{
    /// <summary>
    /// A fan over the 102 corners of the rim has 102 - 2 = 100 triangles.
    /// </summary>
    public const int Width = 1280, Height = 800, Pieces = 600, Rim = 102;

    sealed class Drifting : Component
    {
        public int Index;
        public int Frame;

        protected override void Update()
        {
            (Vector2 at, float angle) = Place(Index, Frame++);
            // Spreads the pieces over eight depths, from 0 to -0.875, towards the camera at -10.
            // The rotation below is a quaternion about z, hence the half angle.
            Transform.LocalPosition = new(at, -0.125f * (Index % 8));
            Transform.LocalRotation = new(0, 0, MathF.Sin(angle / 2), MathF.Cos(angle / 2));
        }
    }

    public static void Run()
    {
        // The second process finds the variable set, so it starts no further one.
        bool draws = Environment.GetEnvironmentVariable("GALLIUM_NOOP") is null;
        // The driver reads its settings from the real environment, which only a new process can be given.
        if (draws)
            Measure.InNewProcess("picture", ("GALLIUM_NOOP", "1"));
        int rounds = draws ? 40 : 400;
        string how = draws ? "drawn by the software renderer" : "not drawn";

        using SdlWindow window = SdlWindow.Open(new("benchmark", Width, Height, Offscreen: true));
        double byHand, ours;
        // The batch is disposed before the session's device is made for the same window.
        using (HandWrittenBatch batch = new())
        {
            byHand = Measure.Milliseconds($"600 pieces by hand, {how}", () =>
            {
                batch.DrawFrame();
                window.Swap();
            }, rounds: rounds);
        }
        using (GlGraphicsDevice device = new(SdlWindow.GetProcAddress))
        using (Session session = new(new SessionSettings { Graphics = device, Time = new SteppedTimeSource() }))
        {
            Fill();
            // Only the process that doesn't draw is held to a goal.
            ours = Measure.Milliseconds($"600 pieces on the stage, {how}", () =>
            {
                session.Tick();
                session.Picture.Present(Width, Height);
                window.Swap();
            }, goal: draws ? null : 0.65, rounds);
        }
        Console.WriteLine($"{"",-60} {ours / byHand,9:0.00} times the batch by hand");
        double meadow = MeadowBenchmark.RunWithPicture(window, how, rounds);
        Console.WriteLine($"{"",-60} {meadow / ours,9:0.00} times the 600 pieces");
    }

    /// <summary>
    /// Sets the pieces in 30 columns and 20 rows, each circling its place at a radius of 0.2 by
    /// 0.01 radians a frame. Piece 31 is in column 31 % 30 = 1 and row 31 / 30 = 1, so its centre
    /// is (1 - 14.5) * 0.5 = -6.75 across and (1 - 9.5) * 0.45 = -3.825 up.
    /// </summary>
    public static (Vector2 At, float Angle) Place(int piece, int frame)
    {
        float angle = piece + frame * 0.01f;
        (float sin, float cos) = MathF.SinCos(angle);
        return (new((piece % 30 - 14.5f) * 0.5f + cos * 0.2f, (piece / 30 - 9.5f) * 0.45f + sin * 0.2f), angle);
    }

    /// <summary>A soft shape of 100 triangles.</summary>
    public static (Vector3[] Vertices, Color32[] Colors, int[] Indices) Blob(int piece)
    {
        Vector3[] vertices = new Vector3[Rim];
        Color32[] colors = new Color32[Rim];
        List<int> indices = [];
        for (int i = 0; i < Rim; i++)
        {
            float angle = i * MathF.Tau / Rim, radius = 0.4f + 0.05f * MathF.Sin(angle * 3 + piece);
            vertices[i] = new(MathF.Cos(angle) * radius, MathF.Sin(angle) * radius, 0);
            // The casts wrap round, which varies the colours: piece 7 gets a red of 259 - 256 = 3.
            // Blue rises along the rim from 160 to 210 and never wraps.
            colors[i] = new((byte)(piece * 37), (byte)(piece * 71), (byte)(160 + i / 2), 200);
            if (i >= 2)
                indices.AddRange([0, i - 1, i]);
        }
        return (vertices, colors, [.. indices]);
    }

    static void Fill()
    {
        SceneObject eye = new("camera");
        eye.Transform.Position = new(0, 0, -10);
        eye.Add<Camera>().Background = Color.Parse("#FFF6E4");
        Material material = new(Shaders.VertexColor);
        for (int i = 0; i < Pieces; i++)
        {
            (Vector3[] vertices, Color32[] colors, int[] indices) = Blob(i);
            Mesh mesh = new();
            mesh.SetVertices(vertices);
            mesh.SetColors(colors);
            mesh.SetIndices(indices);
            SceneObject piece = new($"piece {i}");
            piece.Add<MeshFilter>().SharedMesh = mesh;
            piece.Add<MeshRenderer>().SharedMaterial = material;
            piece.Add<Drifting>().Index = i;
        }
    }

    /// <summary>Times the picture of 600 pieces from the start of the process until it can be seen.</summary>
    public static void RunFirstPicture()
    {
        using SdlWindow window = SdlWindow.Open(new("benchmark", Width, Height, Offscreen: true));
        using GlGraphicsDevice device = new(SdlWindow.GetProcAddress);
        using Session session = new(new SessionSettings { Graphics = device });
        Fill();
        session.Tick();
        session.Picture.Present(Width, Height);
        window.Swap();
        session.Picture.Capture();
        // StartTime is local time, as DateTime.Now is. The difference includes the start of the
        // runtime and whatever ran before this method, so the number only means something in a
        // fresh process.
        double passed = (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds;
        Console.WriteLine($"{"from start to the first picture",-60} {passed,9:0} ms  (goal 1000 ms{(passed > 1000 ? ", MISSED" : "")})");
    }
}
