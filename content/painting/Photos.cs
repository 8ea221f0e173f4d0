using Content.App;
using DezoPhoto;
using DezoTouch;
using Packer;
using Packer.Art;
using PaperTheatre.Painting;

namespace Content.Painting;

/// <summary>The camera, and the line on which its photos hang.</summary>
static class Photos
{
    /// <summary>The places for photos: the empty one first, then from the middle outwards. Only wide screens show the others, which keep their drawings.</summary>
    static readonly int[] s_Order = [3, 4, 2, 5, 1];

    /// <summary>The size of the picture on a card. It is a little smaller than its place there, so that white paper has an edge, too.</summary>
    static readonly Vector2 s_Picture = new(1.088f, 0.68f);
    static readonly Vector3 s_Shadow = new(0.03f, -0.045f, 0);
    const float StampScale = 0.5f;

    /// <summary>How much room a picture needs to swing, and how far the home button reaches from the edge of the screen, in scene units.</summary>
    const float Swing = 0.06f, Corner = 1.25f;

    /// <summary>Where a photo waits in the camera's head, and how far it comes out.</summary>
    const float Hidden = 0.4f, Slot = 1.02f;

    /// <summary>Where a new photo stops before everybody's eyes: in front of the paper.</summary>
    static readonly Vector2 s_Eyes = new(0, 1.1f);

    public static void AddLine(Workbench bench, ArtPart drawing, SceneObject sheet, Camera camera, PhotoLine line)
    {
        Dictionary<int, PhotoPlace> places = [];
        foreach (ArtPart part in drawing.Parts)
        {
            if (!part.Name.StartsWith("line-place-", StringComparison.Ordinal))
            {
                bench.PlaceWhole(part, sheet);
                continue;
            }
            int number = part.Name[^1] - '0';
            SceneObject made = bench.PlaceMesh(part, sheet).Sway(3, 3 + number * 0.23f, phase: number * 0.17f).Bounces();
            PhotoPlace? place = s_Order.Contains(number) ? places[number] = Author.Add<PhotoPlace>(made) : null;
            foreach (ArtPart inner in part.Parts)
            {
                if (place is not null && inner.Name.StartsWith("line-peg-", StringComparison.Ordinal))
                    (place.Card, place.Picture) = AddCard(bench, made);
                SceneObject placed = bench.PlaceWhole(inner, made);
                if (inner.Name.StartsWith("line-photo-", StringComparison.Ordinal))
                    place?.Example = placed;
            }
            place?.Card!.IsActive = false;
            if (place is null)
                StageSet.ShowWhole(part, made, camera, part.Position.X < 0 ? Swing + Corner : Swing);
            made.Answers(camera, "page");
        }
        line.Places = [.. s_Order.Select(number => places[number])];
    }

    public static void AddCamera(Workbench bench, ArtPart drawing, SceneObject sheet, Camera camera, PhotoLine line)
    {
        ArtSheet art = bench.Drawing("painting");
        SceneObject made = bench.PlaceMesh(drawing, sheet);
        SceneObject glow = bench.PlaceWhole(art["camera-glow"], made);
        glow.Transform.LocalPosition = new(drawing["camera-head"].Position, 0);
        bench.PlaceWhole(drawing["camera-legs"], made);
        SceneObject head = bench.PlaceMesh(drawing["camera-head"], made).Bounces(8);
        bench.PlaceWhole(drawing["camera-head"]["camera-back"], head);
        PhotoCard card = AddFreshCard(bench, head, camera);
        SceneObject front = bench.Place(drawing["camera-head"]["camera-front"], head);
        Author.Add<Onlooker>(front.Part("camera-look")).Reach = 0.1f;

        SceneObject lamp = bench.PlaceWhole(art["lamp-glow"], front.Part("camera-lamp"));
        lamp.Transform.LocalPosition = default;
        CameraWink wink = Author.Add<CameraWink>(made);
        wink.Button = front.Part("camera-button").Transform;
        wink.Glows = [glow.Transform, lamp.Transform];
        wink.Voices = StageSet.Takes("camera-shutter");
        wink.Lids = [.. art.Frames("camera-lid").Select(lid =>
        {
            SceneObject shut = bench.PlaceWhole(lid, front.Part("camera-lens"));
            shut.Transform.LocalPosition = default;
            return shut;
        })];
        PhotoCorner corner = Author.Add<PhotoCorner>(made);
        corner.Camera = sheet.FindBelow<PhotoCamera>();
        corner.Card = card;
        corner.Line = line;
        DezoTouch.TouchArea area = Author.Add<DezoTouch.TouchArea>(made);
        area.Camera = camera;
        area.UseRendererBounds = false;
        area.Center = new(0, 1.4f);
        area.Extents = new(1, 1.45f);
        Author.Add<DezoApp.TouchAnswer>(made);
    }

    static PhotoCard AddFreshCard(Workbench bench, SceneObject head, Camera camera)
    {
        ArtSheet art = bench.Drawing("painting");
        (SceneObject made, Renderer picture) = AddCard(bench, head);
        PhotoCard card = Author.Add<PhotoCard>(made);
        card.Picture = picture;
        card.Slot = Slot;
        card.Eyes = s_Eyes;
        made.Transform.LocalPosition = new(0, Hidden, 0);
        made.IsActive = false;
        // A finger on the photo means the photo, not the paper behind it, until it is pulled: then it paints. Whatever else is there comes first.
        TouchArea area = Author.Add<TouchArea>(made);
        Bounds shape = art["photo"].Mesh!.Bounds;
        (area.Camera, area.Priority, area.UseRendererBounds) = (camera, -5, false);
        (area.Center, area.Extents) = (shape.Center.AsVector2(), shape.Extents.AsVector2());
        Author.Add<LineStart>(made);

        Mesh logo = Author.Asset<Mesh>(Paper.Logo);
        Vector2 logoSize = logo.Bounds.Size.AsVector2(), size = logoSize * (PhotoCorner.StampSize * s_Picture.X / logoSize.X);
        Vector2 place = (s_Picture * (Vector2.One - 2 * PhotoCorner.StampPadding) - size) / 2 * new Vector2(1, -1);
        SceneObject mark = card.Mark = Author.Object("mark", made);
        mark.Transform.LocalPosition = picture.Transform.LocalPosition + new Vector3(place, 0);
        mark.Transform.LocalScale = new(size / logoSize, 1);
        Author.Add<MeshFilter>(mark).SharedMesh = logo;
        Author.Add<MeshRenderer>(mark).SharedMaterial = bench.Paper;

        SceneObject stamp = bench.Place(art["stamp"], made);
        (stamp.Transform.LocalPosition, stamp.Transform.LocalScale) = (mark.Transform.LocalPosition - new Vector3(0, size.Y / 2, 0), new(StampScale, StampScale, 1));
        card.Stamp = stamp.Transform;
        card.SlotVoices = StageSet.Takes("photo-taken");
        card.StampVoices = StageSet.Takes("land-wood");
        return card;
    }

    static (SceneObject Card, Renderer Picture) AddCard(Workbench bench, SceneObject below)
    {
        ArtPart drawing = bench.Drawing("painting")["photo"];
        SceneObject card = Author.Object("photo", below), shadow = Author.Object("shadow", card);
        shadow.Transform.LocalPosition = s_Shadow;
        Author.Add<MeshFilter>(shadow).SharedMesh = drawing.Mesh;
        Author.Add<MeshRenderer>(shadow).SharedMaterial = Author.Asset<Material>(Paper.Shadow);
        bench.Place(drawing, card).Transform.LocalPosition = default;
        SceneObject picture = Author.Object("picture", card);
        (picture.Transform.LocalPosition, picture.Transform.LocalScale) = (new(drawing["photo-picture"].Position, 0), new(s_Picture, 1));
        Author.Add<MeshFilter>(picture).SharedMesh = Author.Asset<Mesh>(Moments.Moments.PictureMesh);
        MeshRenderer renderer = Author.Add<MeshRenderer>(picture);
        renderer.SharedMaterial = Author.Asset<Material>(Paper.Picture);
        return (card, renderer);
    }
}
