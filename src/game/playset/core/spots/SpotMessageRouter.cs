using DezoPlayset.Sockets;
using DezoPlayset.Utils.PropertyAttributes;
using DezoUtils;

namespace DezoPlayset.Spots;

/// <summary>
/// One row of a router: which messages of which kind of spot go to whom. Both are named by their exact class, so a row for
/// every spot receives nothing from the special ones.
/// </summary>
public sealed partial class SpotMessageRouting : Component
{
    /// <summary>The full name of the class: "DezoPlayset.Spots.Air.AirSpot".</summary>
    [SceneData, Subclass(typeof(Spot))] public string SpotTypeName { get; set; } = "";
    [SceneData, Subclass(typeof(SpotMessage))] public string MessageTypeName { get; set; } = "";
    [SceneData] public partial ISpotMessageReceiver? Receiver { get; set; }

    public Type? SpotType => TypeUtil.GetType(SpotTypeName);
    public Type? MessageType => TypeUtil.GetType(MessageTypeName);
}

/// <summary>Passes what spots tell a piece on to the parts of the piece that want to know.</summary>
public sealed class SpotMessageRouter : Component
{
    Dictionary<Type, List<SpotMessageRouting>>? m_Routings;

    /// <summary>
    /// The rows on this object and below it by the class of the spot, as they were at the first look. Those of a piece that stands on this
    /// one are its own.
    /// </summary>
    public IReadOnlyDictionary<Type, List<SpotMessageRouting>> Routings => m_Routings ??= FindAllBelow<SpotMessageRouting>()
        .Where(row => row.FindAbove<SpotMessageRouter>() == this)
        .Where(static row => row.SpotType is not null && row.MessageType is not null && row.Receiver.Exists())
        .GroupBy(static row => row.SpotType!)
        .ToDictionary(static rows => rows.Key, static rows => rows.ToList());

    public void RouteMessage(SpotMessage? message)
    {
        if (message?.Sender.OrNull() is not { } sender || !Routings.TryGetValue(sender.GetType(), out List<SpotMessageRouting>? rows))
            return;
        foreach (SpotMessageRouting row in rows)
        {
            if (row.MessageType == message.GetType())
                row.Receiver.OrNull()?.ReceiveMessage(message);
        }
    }
}

public static class SpotMessageRouterUtil
{
    public static SpotMessageRouter? GetRouter(object? item) => (item.OrNull() as ISpotMessageRouter)?.SpotMessageRouter.OrNull();

    /// <summary>Returns the router of an object, then those of everything that stands on it, from the bottom up.</summary>
    public static List<SpotMessageRouter> GetNestedRouters(object? root)
    {
        List<SpotMessageRouter> routers = [];
        AddNestedRouters(root, routers);
        return routers;
    }

    static void AddNestedRouters(object? item, List<SpotMessageRouter> routers)
    {
        if (GetRouter(item) is { } router)
            routers.Add(router);
        foreach (ISocketable content in SocketUtil.GetSocket(item)?.Contents ?? [])
            AddNestedRouters(content, routers);
    }
}
