using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;

namespace Tests.Playset;

public sealed class SpotTests : Playground
{
    readonly List<string> m_Told = [];

    sealed class Receiver : Component, ISpotMessageReceiver
    {
        public List<string> Told { get; set; } = [];

        public void ReceiveMessage(SpotMessage message) => Told.Add($"{Name}: {message.GetType().Name} of {message.Sender!.Name}");
    }

    Piece AddListener(string name, Socket home, params (Type Spot, Type Message)[] rows)
    {
        Piece piece = AddToy(name, default, home);
        foreach ((Type spot, Type message) in rows)
        {
            SpotMessageRouting row = piece.SceneObject.Add<SpotMessageRouting>();
            Receiver receiver = piece.SceneObject.Add<Receiver>();
            receiver.Told = m_Told;
            row.SpotTypeName = spot.FullName!;
            row.MessageTypeName = message.FullName!;
            row.Receiver = receiver;
        }
        piece.SpotMessageRouter = piece.SceneObject.Add<SpotMessageRouter>();
        return piece;
    }

    Socket AddSpot<T>(string name, bool tells) where T : Spot, new()
    {
        SceneObject home = SceneObject.OffStage(name);
        home.Add<T>().NotifyAttachedDetached = tells;
        Socket socket = home.Add<Socket>();
        Stagehand.Scene.Active.Add(home);
        return socket;
    }

    [Fact]
    public void A_spot_tells_a_stack_from_the_bottom_up()
    {
        Socket meadow = AddSpot<Spot>("meadow", tells: true), silent = AddSpot<Spot>("silent", tells: false);
        Piece below = AddListener("below", Air, (typeof(Spot), typeof(AttachedMessage)), (typeof(Spot), typeof(SpotMessage)), (typeof(string), typeof(AttachedMessage)));
        Piece above = AddListener("above", below.SceneObject.Add<Socket>(), (typeof(Spot), typeof(AttachedMessage)), (typeof(Spot), typeof(DetachedMessage)));
        silent.Attach(below);
        Assert.Empty(m_Told);
        meadow.Attach(below);
        silent.Attach(below);
        Assert.Equal(["below: AttachedMessage of meadow", "above: AttachedMessage of meadow", "above: DetachedMessage of meadow"], m_Told);
        Assert.Equal(below, above.Socketable!.Socket!.Owner);
    }

    [Fact]
    public void A_toy_that_has_left_takes_its_socket_along()
    {
        Socket meadow = AddSpot<Spot>("meadow", tells: false), elsewhere = AddSpot<Spot>("elsewhere", tells: false);
        Piece below = AddListener("below", meadow), above = AddListener("above", Air, (typeof(Spot), typeof(AttachedMessage)));
        Socket top = below.SceneObject.Add<Socket>();
        Spot spot = meadow.Find<Spot>()!;
        // It looks for its sockets while the toy stands there.
        spot.IsEnabled = false;
        spot.NotifyAttachedDetached = true;
        spot.IsEnabled = true;
        top.Attach(above);
        Assert.Equal(["above: AttachedMessage of meadow"], m_Told);
        elsewhere.Attach(below);
        top.Detach(above);
        top.Attach(above);
        Assert.Single(m_Told);
    }
}
