using Content.App;
using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Spots.Common;
using Packer.Art;

namespace Content.Meadow;

/// <summary>The picnic basket. Under its lid there is food without end, and whatever was swallowed somewhere.</summary>
static class Basket
{
    /// <summary>How large things are in the basket, as a part of their own size.</summary>
    const float Size = 0.67f;

    /// <summary>How far the handle of the lid slides to either side, in scene units: it can't be seen, and stays on the basket.</summary>
    const float Way = 0.2f;

    static readonly string[] s_Food = ["cookie", "pear", "sandwich", "berry", "fish-bun", "carrot", "cake-slice", "apple"];

    /// <param name="drawing">With its handle, body and lid.</param>
    public static void AddTo(MeadowKit kit, SceneObject basket, ArtPart drawing)
    {
        SceneObject handle = Author.Object("lid's handle", PlaysetStage.AddLayer("back", basket));
        // The lid stands in the basket when it is open.
        SceneObject whole = PlaysetStage.AddLayer("basket", basket), back = PlaysetStage.AddLayer("back", whole), lid = PlaysetStage.AddLayer("lid", whole);
        SceneObject contents = PlaysetStage.AddLayer("contents", whole), front = PlaysetStage.AddLayer("front", whole);
        foreach (ArtPart part in drawing.Parts)
        {
            bool isLid = part.Name == "picnic-basket-lid";
            SceneObject placed = kit.Bench.PlaceWhole(part, isLid ? lid : part.Name == "picnic-basket-body" ? front : back);
            if (!isLid)
                continue;
            lid.Transform.LocalPosition += placed.Transform.LocalPosition;
            placed.Transform.LocalPosition = default;
        }
        Fill(kit, contents);

        // What lies in the basket is grabbed before it.
        handle.Transform.LocalPosition = new(Way, 0.3f, 0);
        SlidingPanel panel = Doors.AddPanel(kit, handle, -Way, Way, new(1.2f, 0.8f), "basket");
        Author.Add<SlidingPanelDriver>(basket).SlidingPanel = panel;
        PushOnTouch push = Author.Add<PushOnTouch>(handle);
        push.Target = Springs.Squash(whole, 0.6f);
        push.Force = new(0, -1);
        push.Audio = kit.Sounds.Takes("basket");
        PanelLid hinge = Author.Add<PanelLid>(lid);
        hinge.Panel = panel;
        hinge.Angle = 110;
        hinge.Contents = contents;

        // Behind the wicker, food can't be seen: a finger there means the basket.
        SceneObject wicker = front.Part("picnic-basket-body");
        Bounds shape = wicker.Find<MeshFilter>()!.SharedMesh!.Bounds;
        kit.Stage.AddHandle(Author.Object("handle", wicker), shape.Center.AsVector2(), shape.Extents.AsVector2(), handle.Find<Grabbable>());
    }

    static void Fill(MeadowKit kit, SceneObject contents)
    {
        contents.Transform.LocalPosition += new Vector3(0, 0.2f, 0);
        kit.Bench.PlaceWhole(kit.Life("basket-inside"), contents).Transform.LocalPosition = new(0, -0.2f, 0);
        SceneObject food = PlaysetStage.AddLayer("food", contents);
        food.Transform.LocalScale = new(Size, Size, 1);
        ListPieceSpawner lost = Author.Add<ListPieceSpawner>(Author.Object("what was lost", food));
        lost.SKUList = kit.Stage.Supply.Lost;
        // Food and what was lost come in turn, as long as anything is missing.
        Growth.Choose(food, Kinds.AddSpawner(food, s_Food), lost, 1);
        foreach (string kind in s_Food)
            kit.Toys.Stock(kind, 3);
        for (int side = -1; side <= 1; side += 2)
            Growth.AddPlace(PlaysetStage.AddLayer("place", food, new(0.31f * side, 0.26f)), kit.Sounds, typeof(FootAnchor), delay: 0.5f);
    }
}
