using PaperTheatre;

namespace Tests.AppShell;

/// <summary>
/// Hands that can't wait: in every frame, a tap ends where the next way begins, from before it can be seen until it has led on. Whatever could
/// be taken up too early is taken up here.
/// </summary>
public abstract class ImpatientHands(Edition edition) : PackedGame(edition)
{
    /// <summary>In frames. The home button takes faster taps for a mistake, and the one that leads to the friends has a voice for each.</summary>
    const int Slowly = 15;

    static readonly Vector2 s_Middle = new(640, 312), s_LeftCorner = new(75, 725), s_RightCorner = new(1205, 725), s_Retry = new(620, 316), s_Close = new(776, 316);

    /// <param name="way">What is touched and the place to which that leads, in turns.</param>
    protected void Hurry(params ReadOnlySpan<string> way)
    {
        for (int i = 0; i < way.Length; i += 2)
        {
            (string door, string place) = (way[i], way[i + 1]);
            bool mayFail = place == "error" || Current?.Name == "error";
            int frame = 0;
            Until($"'{door}' has led to '{place}'", () =>
            {
                Try(door, frame++);
                Assert.True(mayFail || Current?.Name != "error", $"Instead of '{place}', '{door}' has led to the error scene.");
                return Current?.Name == place;
            }, limit: 20);
        }
        Until("all is quiet", static () => Navigator.IsReady);
    }

    void Try(string door, int frame)
    {
        if (door == "back key")
        {
            Input.Post(new KeyInput(KeyCode.Escape, true));
            Input.Post(new KeyInput(KeyCode.Escape, false));
            return;
        }
        Vector2? place = door switch
        {
            "home button" or "done" => s_LeftCorner,
            "friends" => s_RightCorner,
            "retry" => s_Retry,
            "close" => s_Close,
            "play" => s_Middle,
            _ => Current?.FindAllBelow<Transform>().Any(part => part.Name == door) == true ? PlaceOf(door) : null,
        };
        if (place is not { } at)
            return;
        // A finger stays for a frame, so there are two in turns.
        Input.Post(new FingerInput(1 + frame % 2, FingerPhase.Ended, at));
        if (frame % (door is "home button" or "friends" ? Slowly : 1) == 0)
            Input.Post(new FingerInput(2 - frame % 2, FingerPhase.Began, at));
    }
}

public sealed class ImpatientHandsTests() : ImpatientHands(Edition.Theatre)
{
    [Theory]
    [InlineData("hub-crew", "home", "cabin-star", "dressing room", "done", "home", "home button", "title")]
    [InlineData("hub-meadow", "meadow", "friends", "home", "home button", "meadow", "home button", "title")]
    [InlineData("hub-flight", "sky", "menu-spring", "Spring", "home button", "sky", "menu-winter", "Winter", "home button", "sky", "home button", "title")]
    [InlineData("hub-painting", "painting", "home button", "title", "hub-painting", "painting", "back key", "title", "hub-flight", "sky", "back key", "title")]
    [InlineData("hub-flight", "sky", "menu-spring", "Spring", "back key", "title", "hub-meadow", "meadow", "back key", "title")]
    [InlineData("hub-crew", "home", "back key", "title", "hub-crew", "home", "cabin-star", "dressing room", "back key", "title")]
    public void Each_way_leads_on_and_none_breaks(params string[] way) => Hurry(["play", "title", .. way]);

    /// <summary>The bundles of this one are nowhere.</summary>
    [Fact]
    public void What_is_broken_can_be_tried_again_and_left()
    {
        Beginning.OpenTitle("broken");
        Hurry("retry", "error", "close", "title", "hub-painting", "painting");
        Assert.All(TakeLog(), static text => Assert.Contains("broken", text));
    }
}

public sealed class MeadowEditionHandsTests() : ImpatientHands(Edition.Meadow)
{
    [Fact]
    public void Each_way_leads_on_and_none_breaks() => Hurry("play", "meadow", "home button", "title", "play", "meadow", "back key", "title", "play", "meadow");
}
