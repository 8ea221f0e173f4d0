using System.Text.Json;
using DezoBiz;
using Server;
using Stagehand.UI;

namespace Tests.NativePromoAnalytics;

/// <summary>The page of another title, whose words are written by somebody else.</summary>
public sealed class PromoPageTests : TestSession
{
    readonly TestServer m_Server = TestServer.Start();

    public PromoPageTests() : base(contentFolder: Path.Combine(AppContext.BaseDirectory, "content")) =>
        Assets.Add(Bundle.Open(Path.Combine(Session.Settings.ContentFolder, "app")));

    public override void Dispose()
    {
        base.Dispose();
        m_Server.Dispose();
    }

    [Theory]
    [InlineData(1280, 800), InlineData(2400, 1080), InlineData(800, 360), InlineData(800, 800), InlineData(800, 1280)]
    public void Whatever_it_says_stays_beside_the_picture_and_can_be_read(int width, int height)
    {
        DeviceProfile.Current.Screen.Resize(width, height);
        string[] texts = TextFit.FromElsewhere;
        List<string> wrong = [];
        for (int i = 0; i < texts.Length * 2; i++)
        {
            // Each as a title and as a text, also alone.
            (string title, string text) = (texts[i % texts.Length], i < texts.Length ? texts[^(i + 1)] : "");
            m_Server.Switch("/page", Answer.With(200, JsonSerializer.Serialize(new { title, text })));
            PromoPage.Open($"{m_Server.Address}/page");
            PromoPage page = Scene.FindAnywhere<PromoPage>()!;
            Until("it says something", () => page.Title!.Text != "");
            Tick(2);
            TextFit.Check(page.SceneObject, wrong, canBreakWords: true);
            Rect room = page.Words!.Transform.Rect;
            foreach (Label label in page.Words.FindAllBelow<Label>())
            {
                Rect words = label.Transform.Rect;
                float middle = label.Transform.LocalPosition.Y;
                if (middle + words.Y < room.Y - 1 || middle + words.Max.Y > room.Max.Y + 1)
                    wrong.Add($"'{label.Text}' leaves the card");
                if (label.FontSize < 15)
                    wrong.Add($"'{label.Text}' is too small to read");
            }
            page.SceneObject.Destroy();
            Tick();
        }
        Assert.Equal([], wrong);
    }
}
