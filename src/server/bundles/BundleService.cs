using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace Server;

/// <summary>Titles that don't come with the game: bundles out of a folder, as a content server and as a cloud gives them.</summary>
public sealed class BundleService
{
    /// <summary>Where the bundles are. The build puts them beside the server.</summary>
    public string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "bundles");

    internal void Map(WebApplication app)
    {
        app.MapGet("/config/hab", static (HttpRequest request) => new { status = 200, hab = new { host = $"{request.Scheme}://{request.Host}/hosted" } });
        app.MapGet("/hosted/{**path}", (string path) => Give(path));
        app.MapGet("/client_api/v1/buckets/{bucket}/entry_by_path/content/", (string path) => Give(path));
    }

    IResult Give(string path)
    {
        string file = Path.Combine(Folder, Path.GetFileName(path));
        return File.Exists(file) ? Results.File(file, "application/octet-stream") : Results.NotFound();
    }
}
