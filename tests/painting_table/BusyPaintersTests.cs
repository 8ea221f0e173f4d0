using PaperTheatre.Painting;

namespace Tests.PaintingTable;

/// <summary>Painters who do everything at the table, in any order and at any speed. Afterwards, their family looks at the line and among the pictures.</summary>
public sealed class BusyPaintersTests : TableSession
{
    const int Columns = 10, Rows = 7;

    /// <summary>How much larger a photo shows the painting: the edge of the paper isn't on it.</summary>
    const float Zoom = 2.4f / 2.34f;

    /// <summary>What somebody has painted or corrected and left so, until something was wiped.</summary>
    readonly HashSet<string> m_Finished = [];

    /// <summary>What the camera was pressed for.</summary>
    readonly HashSet<string> m_Wanted = [];

    Random m_Random = new(0);

    /// <summary>The number of the painting, and of the crayon with which all of it is painted.</summary>
    int m_Painting;

    [Theory]
    [InlineData(3)]
    [InlineData(14)]
    [InlineData(16)]
    [InlineData(35)]
    public void All_that_was_finished_is_kept_and_each_painting_hangs_there_once_and_whole(int seed)
    {
        m_Random = new(seed);
        for (int act = 0; act < 14; act++)
        {
            Action next = Easel.IsBlank ? Paint : Pick<Action>(Paint, Correct, Correct, WipeAll, WipeInStrokes, StopSponge, Photograph, Leave);
            next();
            Tick(Pick(0, 5, 30, 120));
        }
        UntilHome();
        WipeAll();
        Leave();
        Settle();
        Tick(60);

        Assert.Empty(m_Finished.Except(Photos.Select(static file => Read(ImageFile.Read(File.ReadAllBytes(file), halvings: 2)!, Zoom))));
        string[] hanging = [.. HangingPhotos.Select(static photo => Read(photo, Zoom))];
        Assert.Empty(hanging.Except(m_Finished));
        Assert.Distinct(hanging);
        Assert.Distinct(hanging.Except(m_Wanted).Select(static picture => picture.First(char.IsDigit)));
    }

    T Pick<T>(params ReadOnlySpan<T> any) => any[m_Random.Next(any.Length)];

    void Paint()
    {
        for (int line = Pick(2, 3); line > 0; line--)
        {
            int begin = m_Random.Next(4), end = begin + m_Random.Next(3, 6), row = m_Random.Next(Rows - 1);
            // Otherwise the same picture would hang there twice for its family, who look from afar.
            if (Paper[(row * Columns + begin)..(row * Columns + end)].Contains('.', StringComparison.Ordinal))
                PaintLine(begin, end, row);
        }
    }

    void PaintLine(int begin, int end, int row)
    {
        Easel.Choose(Easel.Crayons[m_Painting]);
        Easel.Choose(Easel.Brushes[2]);
        Vector2 corner = new(256, 152), size = new(768, 480);
        Stroke(1, corner + PlaceOf(begin - 0.5f, row) * size, corner + PlaceOf(end - 0.5f, row) * size, Pick(4, 12));
    }

    /// <summary>Paints a mistake in the lower right corner, and wipes it by hand.</summary>
    void Correct()
    {
        PaintLine(Columns - 1, Columns, Rows - 1);
        Wipe(() => Stroke(2, new(1120, 735), new(860, 585), Pick(10, 30)));
    }

    void WipeAll() => Wipe(() =>
    {
        Tap(1120, 735, Pick(3, 15, 30, 60));
        if (Pick(true, false, false))
        {
            Tick(Pick(20, 60, 150));
            Leave();
        }
        UntilHome();
    });

    /// <summary>The sponge does the rest.</summary>
    void WipeInStrokes()
    {
        UntilHome();
        // Whoever has just corrected something would only wipe on.
        Tick(330);
        Wipe(() =>
        {
            WipeByHand(rows: 8);
            Wipe();
        });
    }

    /// <summary>Stops the sponge when it has begun or half is wiped, and then lets it wipe the rest, which is no picture.</summary>
    void StopSponge()
    {
        UntilHome();
        Wipe(() =>
        {
            Tap(1120, 735);
            Sponge sponge = Scene.FindAnywhere<Sponge>()!;
            Until("it begins", () => sponge.Transform.Position.Y > Easel.Paper.Center.Y);
            float end = Easel.Paper.Center.Y + Pick(0, 1.2f);
            Until("enough is wiped", () => sponge.Transform.Position.Y < end);
            Vector2 at = Seen(sponge.Transform.Position);
            Tap(at.X, at.Y, frames: 40);
            UntilHome();
            Tap(1120, 735);
            UntilHome();
        });
    }

    void UntilHome() => Until("the sponge is home", static () => !Scene.FindAnywhere<Sponge>()!.IsWandering);

    /// <summary>Wipes what somebody has finished. A sponge that was still on its way did nothing.</summary>
    void Wipe(Action wipe)
    {
        string before = Paper;
        wipe();
        if (Paper == before)
            return;
        m_Finished.Add(before);
        if (Easel.IsBlank)
            m_Painting++;
    }

    /// <summary>Presses the camera, and again when nothing has changed. Each picture is wanted once: who paints something and wipes it off again gets another photo.</summary>
    void Photograph()
    {
        if (!m_Wanted.Add(Paper))
            return;
        m_Finished.Add(Paper);
        Tap(1140, 370);
        Pick(UntilHome, Leave)();
        Tap(1140, 370);
    }

    void Leave()
    {
        if (Pick(true, false))
        {
            GoHome();
            Enter();
        }
        else
        {
            BeginAgain();
            Begin();
        }
    }

    static string Paper => Read(Easel.Surface!.SaveToTexture2D()!, zoom: 1);

    /// <summary>Tells for each place of a painting which crayon has been there: a digit, or a dot for paper.</summary>
    static string Read(Texture picture, float zoom)
    {
        Color32[] colors = [.. Easel.Crayons.Select(static crayon => (Color32)crayon.Color), (Color32)Easel.Surface!.Color];
        return string.Concat(Enumerable.Range(0, Columns * Rows).Select(number =>
        {
            Vector2 place = new Vector2(0.5f) + (PlaceOf(number % Columns, number / Columns) - new Vector2(0.5f)) * zoom;
            Color32 shown = ColorAt(picture, place.X, place.Y);
            return "0123456789."[Array.IndexOf(colors, colors.MinBy(color => Math.Abs(color.R - shown.R) + Math.Abs(color.G - shown.G) + Math.Abs(color.B - shown.B)))];
        }));
    }

    /// <summary>Where a place of a painting is, in parts of the paper from the upper left. The stamp finds room beside all of them.</summary>
    static Vector2 PlaceOf(float column, float row) => new(0.2f + 0.067f * column, 0.1f + 0.125f * row);
}
