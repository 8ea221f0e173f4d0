using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace Server;

/// <summary>
/// The maker's other titles: which there are, and the one that the title scene shows, with its picture and its page. Screens get a
/// picture as fine as they need.
/// </summary>
public sealed class TitleService
{
    /// <summary>What the page says, by language.</summary>
    static readonly Dictionary<string, (string Title, string Text)> s_Words = new()
    {
        ["en"] = ("The Little Boat", "Set sail with a little star, and see what the waves and the gulls are up to."),
        ["de"] = ("Das kleine Boot", "Mit dem kleinen Stern in See stechen und schauen, was Wellen und Möwen so treiben."),
        ["fr"] = ("Le petit bateau", "Prenez la mer avec une petite étoile, et regardez vivre les vagues et les mouettes."),
        ["es"] = ("El barquito", "Zarpa con una estrellita y mira qué hacen las olas y las gaviotas."),
        ["pt"] = ("O barquinho", "Zarpe com uma estrelinha e veja o que fazem as ondas e as gaivotas."),
        ["ru"] = ("Кораблик", "Отправьтесь в море с маленькой звёздочкой и посмотрите, чем заняты волны и чайки."),
        ["ja"] = ("ちいさなふね", "ちいさな星といっしょに海へ出て、波やカモメに会いにいこう。"),
        ["zh"] = ("海边的小船", "和小星星一起出海，看看海浪和海鸥。"),
    };

    static readonly int[] s_Sizes = [200, 400, 800];

    internal void Map(WebApplication app)
    {
        foreach (string path in (string[])["/appList", "/api/appList"])
            app.MapPost(path, static () => Results.Json(new { apps = new[] { new { bundle_id = "game.littleboat", name = "The Little Boat", url_scheme = "littleboat" } }, web_service_version = 3 }));
        app.MapPost("/api/titleTile", async (HttpRequest request) => Choose(await JsonNode.ParseAsync(request.Body), $"{request.Scheme}://{request.Host}/titles"));
        app.MapGet("/titles/{picture}.png", (string picture) => typeof(TitleService).Assembly.GetManifestResourceStream($"{picture}.png") is { } file
            ? Results.Stream(file, "image/png")
            : Results.NotFound());
        app.MapGet("/titles/page/boat", static (HttpRequest request, string language) =>
        {
            (string title, string text) = s_Words.GetValueOrDefault(language, s_Words["en"]);
            return Results.Json(new { title, text, image_url = $"{request.Scheme}://{request.Host}/titles/boat-800.png" });
        });
    }

    static IResult Choose(JsonNode? device, string site)
    {
        int height = (int?)device?["screen_height"] ?? 0;
        // The picture takes about a seventh of the screen's height, and is wider than high.
        int size = Array.Find(s_Sizes, size => size >= height / 5);
        return Results.Json(new
        {
            image_url = $"{site}/boat-{(size == 0 ? s_Sizes[^1] : size)}.png",
            page_url = $"{site}/page/boat?language={Uri.EscapeDataString((string?)device?["language"] ?? "en")}",
            campaign_id = "7",
            campaign_name = "little boat",
            promo_id = "boat-1",
        });
    }
}
