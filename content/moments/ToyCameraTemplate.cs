using Content.App;
using DezoCrew.Creator.Moments;
using Packer;
using Packer.Art;

namespace Content.Moments;

/// <summary>The camera out of which a photo comes, in front of all that the scene's own camera sees.</summary>
static class ToyCameraTemplate
{
    /// <summary>Where the toy camera is, seen from the scene's own, and how large: together with its card it fills two thirds of the screen.</summary>
    static readonly Vector3 s_Place = new(0, 1.4f, 1);
    const float Size = 1.4f;

    /// <summary>How high the upper edge of what can hide the card is, seen from the origin of the toy camera.</summary>
    const float HiddenCard = 0.85f;

    /// <summary>The size of the mist over a fresh photo, compared to the photo. It covers the soft edge, too.</summary>
    const float MistSize = 1.01f;

    public static ToyCamera AddTo(Workbench bench, Camera eye)
    {
        ArtSheet art = bench.Drawing("crew-home");
        ArtPart drawing = art["toy-camera"];
        SceneObject place = Author.Object("toy camera", eye.SceneObject);
        (place.Transform.LocalPosition, place.Transform.LocalScale) = (s_Place, new(Size, Size, 1));
        SceneObject made = Author.Object("camera", place);
        made.IsActive = false;
        ToyCamera toy = Author.Add<ToyCamera>(made);
        foreach (ArtPart part in drawing.Parts)
            bench.Place(part, made);
        (toy.Button, toy.Glow) = (made.Part("toy-camera-button"), made.Part("toy-camera-flash-glow"));
        toy.Lids = Stack(bench, made.Part("toy-camera-lens"), art.Frames("lens-lid"));

        // It hovers.
        made.Part("toy-camera-shadow").IsActive = false;

        ArtPart card = drawing["photo-card"];
        (toy.Card, toy.HiddenCard) = (made.Part(card.Name), HiddenCard);
        toy.HiddenCardSize = (HiddenCard - card.Position.Y) / card.Mesh!.Bounds.Size.Y;
        SceneObject frame = made.Part("photo-card-picture"), picture = Author.Object("photo", frame);
        float side = card["photo-card-picture"].Mesh!.Bounds.Size.X;
        picture.Transform.LocalScale = new(side, side, 1);
        Author.Add<MeshFilter>(picture).SharedMesh = Author.Asset<Mesh>(Moments.PictureMesh);
        toy.Picture = Author.Add<MeshRenderer>(picture);
        toy.Mists = Stack(bench, frame, art.Frames("photo-mist"));
        foreach (SceneObject mist in toy.Mists)
            mist.Transform.LocalScale = new(MistSize, MistSize, 1);
        (toy.ShutterSounds, toy.SlotSounds) = ([.. StageSet.Takes("camera-shutter")], [.. StageSet.Takes("photo-taken")]);
        return toy;
    }

    /// <summary>Puts drawings one over the other, none of them seen.</summary>
    static SceneObject[] Stack(Workbench bench, SceneObject below, ArtPart[] frames) => [.. frames.Select(frame =>
    {
        SceneObject made = bench.PlaceWhole(frame, below);
        (made.Transform.LocalPosition, made.IsActive) = (default, false);
        return made;
    })];
}
