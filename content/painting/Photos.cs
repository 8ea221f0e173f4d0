using Content.App;
using DezoPhoto;
using Packer;
using Packer.Art;
using PaperTheatre.Painting;

namespace Content.Painting;

/// <summary>The camera, and the line on which its photos hang.</summary>
static class Photos
{
    /// <summary>The empty place first, then from the middle outwards.</summary>
    static readonly int[] s_Order = [3, 4, 2, 5, 1, 7, 6];

    /// <summary>A photo hangs on the line with its upper edge; its picture is that large.</summary>
    static readonly Vector2 s_Picture = new(1.12f, 0.7f);

    /// <summary>Where a photo waits in the camera's head, and how far it comes out.</summary>
    const float Hidden = 0.4f, Slot = 1.02f;

    /// <summary>Before the paper, where everybody sees it.</summary>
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
            PhotoPlace place = places[number] = Author.Add<PhotoPlace>(made);
            foreach (ArtPart inner in part.Parts)
            {
                if (inner.Name.StartsWith("line-peg-", StringComparison.Ordinal))
                    (place.Card, place.Picture) = AddCard(bench, made);
                SceneObject placed = bench.PlaceWhole(inner, made);
                if (inner.Name.StartsWith("line-photo-", StringComparison.Ordinal))
                    place.Example = placed;
            }
            place.Card!.IsActive = false;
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
        PhotoCard card = AddFreshCard(bench, head);
        SceneObject front = bench.Place(drawing["camera-head"]["camera-front"], head);
        Author.Add<Onlooker>(front.Part("camera-look")).Reach = 0.1f;

        SceneObject lamp = bench.PlaceWhole(art["lamp-glow"], front.Part("camera-lamp"));
        lamp.Transform.LocalPosition = default;
        CameraWink wink = Author.Add<CameraWink>(made);
        (wink.Button, wink.Glows, wink.Voices) = (front.Part("camera-button").Transform, [glow.Transform, lamp.Transform], StageSet.Takes("camera-shutter"));
        wink.Lids = [.. art.Frames("camera-lid").Select(lid =>
        {
            SceneObject shut = bench.PlaceWhole(lid, front.Part("camera-lens"));
            shut.Transform.LocalPosition = default;
            return shut;
        })];
        PhotoCorner corner = Author.Add<PhotoCorner>(made);
        (corner.Camera, corner.Card, corner.Line) = (sheet.FindBelow<PhotoCamera>(), card, line);
        DezoTouch.TouchArea area = Author.Add<DezoTouch.TouchArea>(made);
        (area.Camera, area.UseRendererBounds, area.Center, area.Extents) = (camera, false, new(0, 1.4f), new(1, 1.45f));
        Author.Add<DezoApp.TouchAnswer>(made);
    }

    static PhotoCard AddFreshCard(Workbench bench, SceneObject head)
    {
        (SceneObject made, Renderer picture) = AddCard(bench, head);
        PhotoCard card = Author.Add<PhotoCard>(made);
        (card.Picture, card.Slot, card.Eyes) = (picture, Slot, s_Eyes);
        made.Transform.LocalPosition = new(0, Hidden, 0);
        made.IsActive = false;
        SceneObject stamp = bench.Place(bench.Drawing("painting")["stamp"], made);
        (stamp.Transform.LocalPosition, stamp.Transform.LocalScale) = (picture.Transform.LocalPosition + new Vector3(0.42f, -0.29f, 0), new(0.45f, 0.45f, 1));
        (card.Stamp, card.SlotVoices, card.StampVoices) = (stamp.Transform, StageSet.Takes("photo-taken"), StageSet.Takes("land-wood"));
        return card;
    }

    static (SceneObject Card, Renderer Picture) AddCard(Workbench bench, SceneObject below)
    {
        ArtPart drawing = bench.Drawing("painting")["photo"];
        SceneObject card = bench.Place(drawing, below);
        card.Transform.LocalPosition = default;
        SceneObject picture = Author.Object("picture", card);
        (picture.Transform.LocalPosition, picture.Transform.LocalScale) = (new(drawing["photo-picture"].Position, 0), new(s_Picture, 1));
        Author.Add<MeshFilter>(picture).SharedMesh = Author.Asset<Mesh>(Moments.Moments.PictureMesh);
        MeshRenderer renderer = Author.Add<MeshRenderer>(picture);
        renderer.SharedMaterial = Author.Asset<Material>("content/painting/Picture.material");
        return (card, renderer);
    }
}
