using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Spots.Vehicles;
using Packer.Art;

namespace Content.Meadow;

/// <summary>A cart full of hay. Whoever stands at its shaft can pull it, and whoever sits in the hay rides under the apples.</summary>
static class Cart
{
    public static void AddTo(Materials materials)
    {
        Site site = new(materials, "cart");
        SceneObject cart = site.AddLayer("cart", 3270, 668);
        ArtPart drawn = materials.Standing("cart");
        VehicleDriver vehicle = Vehicles.Add(materials.Stage, cart, (-4.4f, 3.4f), new(-1.1f, 0, 3.1f, 0.8f));
        site.Draw(cart, drawn, "cart-shadow");
        SceneObject body = Vehicles.AddBody(cart);
        site.Draw(body, drawn, "cart-inside", "cart-hay");
        materials.Stage.AddFloor("hay", body, new(-0.9f, 0.8f), new(0.9f, 0.8f));
        site.Draw(body, drawn, "cart-shaft", "cart-body");
        foreach (string name in (string[])["cart-wheel-1", "cart-wheel-2"])
            Vehicles.AddWheel(vehicle, site.Draw(cart, drawn.Parts.Single(part => part.Name == name)), 0.33f);
        Vehicles.AddPlace(cart, new(2.2f, -0.15f), isSeat: false);
        materials.Sounds.Rolling("cart-roll", cart.Find<Moveable>()!);
    }
}
