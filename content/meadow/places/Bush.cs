using DezoPlayset.Sockets;

namespace Content.Meadow;

/// <summary>A rabbit behind it looks over the top, and everything smaller is gone. Nobody there gets a hat or a meal by mistake.</summary>
static class Bush
{
    public static void AddTo(MeadowKit kit) => Author.Add<SocketBlocker>(new Site(kit, "bush").Draw("bush-5", 1780, 815));
}
