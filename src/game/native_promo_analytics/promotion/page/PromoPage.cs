using System.Collections;
using System.Text;
using System.Text.Json;
using DezoEasing;
using DezoLocalization;
using DezoUtils;
using Stagehand.UI;

namespace DezoBiz;

/// <summary>
/// The page of another title, over the game: its picture, a few words and a way back. It lies on a canvas, so its button works while no
/// touch reaches the scenes. It opens at once with the tile's picture; the rest comes when it comes.
/// </summary>
[FrameOrder(400)]
public sealed partial class PromoPage : Component
{
    const string ResourceName = "DezoBiz/PromoPage";
    const float Coming = 0.3f, Going = 0.15f, Patience = 20;
    const long LongestReply = 16 << 10, LongestPicture = 2 << 20;
    const int LongestTitle = 60, LongestText = 300, LongestSide = 1024;

    /// <summary>The largest part of the room for words that the title may fill, and the smallest part of their size to which letters shrink.</summary>
    const float MostForTitle = 0.4f, SmallestLetters = 0.6f;

    bool m_IsOpen, m_IsClosing;
    Texture? m_OwnPicture;

    [SceneData] internal partial Image? Picture { get; set; }
    [SceneData] internal partial Label? Title { get; set; }
    [SceneData] internal partial Label? Text { get; set; }

    /// <summary>The column in which the title stands above the text.</summary>
    [SceneData] internal partial VerticalGroup? Words { get; set; }
    [SceneData] internal partial Stagehand.UI.Button? CloseButton { get; set; }
    [SceneData] internal partial CanvasGroup? Group { get; set; }

    /// <summary>Grows and shrinks when the page comes and goes.</summary>
    [SceneData] internal partial Transform? Card { get; set; }

    /// <summary>Seen until the words have come.</summary>
    [SceneData] internal SceneObject? Waiting { get => field.OrNull(); set; }

    internal static PromoPage? Template => NamedResources.Load<PromoPage>(ResourceName);

    /// <param name="address">Where the words of the page are. The address has been checked.</param>
    /// <exception cref="BadDataException">The build has no such page.</exception>
    public static void Open(string address)
    {
        PromoPage page = Template?.CopyOffStage() ?? throw new BadDataException($"there is no '{ResourceName}' to open");
        Scene.Kept.Add(page.SceneObject);
        page.StartRoutine(page.Show(address));
    }

    public void Close() => Close("");

    protected override void Update()
    {
        if (Input.WentDown(KeyCode.Escape) && Input.Take(KeyCode.Escape))
            Close();
    }

    /// <summary>Tells the controller that the page has gone, so that the game goes on, however that came about.</summary>
    protected override void Destroyed()
    {
        m_OwnPicture?.Destroy();
        Report("");
    }

    IEnumerator Show(string address)
    {
        m_IsOpen = true;
        CloseButton?.Clicked = Close;
        Show(Controller.Instance?.Promo?.Image);
        Controller.Instance?.InvokeOnWebViewWillAppear("");
        StartRoutine(Fill(address));
        return Move(0, 1, Coming, Back.EaseOut);
    }

    IEnumerator Fill(string address)
    {
        using Download download = new(address, LongestReply, Patience);
        yield return download;
        if (Read(download.Bytes, address) is not { } words)
        {
            Close("error");
            yield break;
        }
        Vector2 room = Words?.Transform.Size ?? new(float.PositiveInfinity);
        float taken = Say(Title, words.Title, LongestTitle, room with { Y = room.Y * MostForTitle });
        Say(Text, words.Text, LongestText, room with { Y = room.Y - taken - (Words?.Spacing ?? 0) });
        Waiting?.IsActive = false;
        if (words.ImageUrl is null)
            yield break;
        using Download picture = new(words.ImageUrl, LongestPicture, Patience);
        yield return picture;
        if (picture.Bytes is not { } file)
            yield break;
        PictureReading reading = new(file, LongestSide);
        yield return reading;
        if (reading.Picture is { } own)
            Show(m_OwnPicture = own);
    }

    /// <summary>Writes words onto a label, in letters as large as the room allows. What is too long for the smallest ends with dots.</summary>
    /// <returns>The height of the words; 0 when there are none.</returns>
    static float Say(Label? label, string? words, int longest, Vector2 room)
    {
        label?.SceneObject.IsActive = !string.IsNullOrWhiteSpace(words);
        if (label is not { SceneObject.IsActive: true })
            return 0;
        float size = label.FontSize;
        TextSettings fitting = label.Settings with { HasBestFit = true, MinSize = (int)(size * SmallestLetters), MaxSize = (int)size };
        string shown = words!.Length <= longest ? words : Excerpt.Of(words, longest);
        TextLayout layout = TextLayout.Of(shown, fitting, room);
        for (; layout.Size.Y > room.Y && longest > 0; longest -= 10)
            layout.Arrange(shown = Excerpt.Of(words, longest), fitting, room);
        (label.Text, label.FontSize) = (shown, layout.FontSize);
        return layout.Size.Y;
    }

    void Show(Texture? picture)
    {
        if (Picture is not { } frame || picture is null)
            return;
        frame.Texture = picture;
        frame.Uv = Sprite.Fill(new(picture.Width, picture.Height), frame.Transform.Size);
        frame.Color = Color.White;
    }

    /// <param name="reason">"error" when there was nothing to show.</param>
    void Close(string reason)
    {
        if (m_IsClosing)
            return;
        m_IsClosing = true;
        StopAllRoutines();
        StartRoutine(Go(reason));
    }

    IEnumerator Go(string reason)
    {
        // The page may still be on its way in.
        yield return Move(Group?.Alpha ?? 1, 0, Going, Cubic.EaseIn);
        Report(reason);
        SceneObject.Destroy();
    }

    void Report(string reason)
    {
        if (!m_IsOpen)
            return;
        m_IsOpen = false;
        Controller.Instance?.InvokeOnWebViewDidDisappear(reason);
    }

    IEnumerator Move(float from, float to, float seconds, Func<float, float, float, float> ease)
    {
        for (float progress = 0; ; progress = Math.Min(1, progress + Clock.Delta / seconds))
        {
            Group?.Alpha = from + (to - from) * progress;
            Card?.LocalScale = new(ease(0.8f + 0.2f * from, 0.8f + 0.2f * to, progress));
            if (progress >= 1)
                yield break;
            yield return null;
        }
    }

    /// <summary>Reads the words of a page; null when they can't be read, have no title, or name a picture where the game doesn't go.</summary>
    static PromoPageWords? Read(byte[]? reply, string from)
    {
        try
        {
            PromoPageWords? words = reply is null ? null : JsonConvert.DeserializeObject<PromoPageWords>(Encoding.UTF8.GetString(reply), JsonConvert.Settings.JsonToCSharp);
            if (string.IsNullOrWhiteSpace(words?.Title))
                return null;
            if (words.ImageUrl is not null)
                words.ImageUrl = ReplyAddress.Resolve(words.ImageUrl, from, "image_url");
            return words;
        }
        catch (Exception exception) when (exception is JsonException or BadDataException)
        {
            return null;
        }
    }
}
