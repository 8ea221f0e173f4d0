using Content.Playset;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Effects;
using DezoPlayset.Flooring;
using DezoPlayset.Pooping;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Vehicles;
using Packer.Art;

namespace Content.Meadow;

/// <summary>A cart full of hay. Whoever stands at its shaft can pull it, and whoever sits in the hay rides under the apples.</summary>
static class Cart
{
    /// <returns>The hay.</returns>
    public static Socket AddTo(MeadowKit kit)
    {
        Site site = new(kit, "cart");
        SceneObject cart = site.AddLayer("cart", 3270, 668);
        ArtPart drawn = kit.Standing("cart");
        VehicleDriver vehicle = Vehicles.Add(cart, (-4.4f, 2.8f));
        site.Draw(cart, drawn, "cart-shadow");
        SceneObject body = Vehicles.AddBody(kit.Stage, cart, new(-1.1f, 0, 3.1f, 0.8f));
        site.Draw(body, drawn, "cart-inside", "cart-hay");
        // The hay is what most is seen of, and higher than the cart. Whoever sits there comes first.
        kit.Stage.AddHandle(Author.Object("hay handle", body), new(0, 1), new(0.9f, 0.25f), cart.Find<Grabbable>());
        DrawNest("hay-nest-back");
        Socket hay = kit.Stage.AddFloor("hay", body, new(-0.75f, 0.92f), new(0.75f, 0.92f));
        FloorPath floor = hay.FindBelow<FloorPath>()!;
        // Whoever is put before the cart climbs in.
        floor.Thickness = 0.9f;
        floor.IsNarrow = true;
        MakeRoom room = hay.Find<MakeRoom>()!;
        (room.Width, room.Distance) = (2, 1.1f);
        LetLayEggs(kit, hay);
        Stir(kit, hay);
        DrawNest("hay-nest-front");
        site.Draw(body, drawn, "cart-shaft", "cart-body");
        foreach (string name in (string[])["cart-wheel-1", "cart-wheel-2"])
            Vehicles.AddWheel(vehicle, site.Draw(cart, drawn[name]), 0.33f);
        Socket shaft = Vehicles.AddPlace(cart, new(2.2f, -0.15f), isSeat: false);
        shaft.Find<SocketSnapper>()!.IsOnGround = true;
        Author.Add<NoToys>(shaft.SceneObject);
        Springs.Give(cart, 1.2f);
        kit.Sounds.Rolling("cart-roll", cart.Find<Moveable>()!);
        return hay;

        // As wide as the hay, so that an egg lies in it wherever the bird sits.
        void DrawNest(string side) => site.Draw(body, kit.Life(side), new Vector2(0, 0.86f)).Transform.LocalScale = new(1.3f, 1.1f, 1);
    }

    /// <summary>Lets some hay fly up, and rustle, when anything comes or goes.</summary>
    static void Stir(MeadowKit kit, Socket hay)
    {
        ParticlesOnAttach straw = Author.Add<ParticlesOnAttach>(hay.SceneObject);
        (straw.OnAttach, straw.OnDetach) = (ParticlesOnAttach.TriggerType.Play, ParticlesOnAttach.TriggerType.Play);
        straw.ParallaxParticles = Bursts.Add(kit.Bench, kit.Stage, hay.SceneObject, "Splinters", new(0, 0.97f));
        SocketAudio rustle = Author.Add<SocketAudio>(hay.SceneObject);
        rustle.AttachAudio = rustle.DetachAudio = kit.Sounds.Takes("hay");
    }

    /// <summary>Lets the bird lay an egg when it is fed in the hay.</summary>
    static void LetLayEggs(MeadowKit kit, Socket hay)
    {
        PoopDriver driver = Leavings.Add(hay.SceneObject, hay, hay.FindBelow<FloorSegment>()!, "bird");
        (driver.PoopSKU, driver.Audio) = ("hay-egg", kit.Sounds.Takes("pop"));
        kit.Toys.Stock("hay-egg", 12);
    }
}
