using DezoPlayset.Sockets;

namespace Content.Meadow;

/// <summary>The bush before the path. A rabbit behind it looks over the top, and whoever is smaller isn't seen. Nobody there gets a hat or a meal by mistake.</summary>
static class Bush
{
    public static void AddTo(MeadowKit kit) => Author.Add<SocketBlocker>(new Site(kit, "bush").Draw("bush-5", 1780, 815));
}
