using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoTouch;

namespace DezoPlayset.Core;

/// <summary>
/// Where a finger finds a piece. Few pieces fill their box: beside what is drawn of them, a finger on something else that can be taken
/// means that, such as the cart behind a pony. The box of a hat also reaches over the face of whoever wears it: there, below the hat, a
/// finger means the wearer.
/// </summary>
public sealed class PieceTouchArea : TouchArea
{
    /// <summary>How far beside the drawing of a piece a finger still means that, whatever is seen there, in scene units.</summary>
    const float Fingertip = 0.1f;

    static readonly PerSession<List<PieceTouchArea>> s_On = new(static () => []);

    /// <summary>The touch areas of all pieces that are on stage.</summary>
    public static IReadOnlyList<PieceTouchArea> All => s_On.Value;

    public override bool HitTest(Vector3 screenPoint)
    {
        if (!base.HitTest(screenPoint))
            return false;
        if (TouchAnywhere)
            return true;
        if (IsBelowBrim(screenPoint))
            return false;
        Vector2 point = ToScene(screenPoint);
        if (IsDrawnNear(point))
            return true;
        if (IsOnOther(screenPoint, point))
            return false;
        // Nothing is drawn there, so it means the piece whose middle is near.
        if (IsOnMiddle(screenPoint))
            return true;
        foreach (PieceTouchArea other in s_On.Value)
        {
            if (other != this && other.IsOnMiddle(screenPoint) && !other.IsBelowBrim(screenPoint))
                return false;
        }
        return true;
    }

    /// <summary>
    /// Whether any of the piece, without others that it carries, is drawn on a level line in the scene. Much of its box is empty: whoever is
    /// behind a pony looks out over its back.
    /// </summary>
    /// <param name="half">Half the length of the line.</param>
    public bool IsDrawnAcross(Vector2 middle, float half) =>
        DrawnShape.IsAcross(Bounds, middle, half)
        && this.FindOwn<MeshRenderer, (Vector2 Middle, float Half)>((middle, half), static (part, line) => DrawnShape.IsAcross(part, line.Middle, line.Half)) is not null;

    protected override void Enabled()
    {
        s_On.Value.Add(this);
        base.Enabled();
    }

    protected override void Disabled()
    {
        s_On.Value.Remove(this);
        base.Disabled();
    }

    /// <summary>Whether a point of the screen lies within the ellipse that fills the box of the piece.</summary>
    bool IsOnMiddle(Vector3 screenPoint)
    {
        Bounds bounds = Bounds;
        return ((ToScene(screenPoint) - bounds.Center.AsVector2()) / bounds.Extents.AsVector2()).LengthSquared() <= 1;
    }

    /// <summary>Whether a point of the screen lies on somebody who wears the piece, and below all that is drawn of that there.</summary>
    bool IsBelowBrim(Vector3 screenPoint)
    {
        if (FindWearer() is not { } wearer || !wearer.IsInBox(screenPoint))
            return false;
        float least = Bounds.Min.Y;
        Vector2 point = ToScene(screenPoint);
        foreach (MeshFilter part in this.FindAllOwn<MeshFilter>())
        {
            // Its shadow lies on the ground.
            if (part.SharedMesh is { } mesh && DrawnShape.FindLowest(mesh, part.Transform, point.X, least) <= point.Y)
                return false;
        }
        return true;
    }

    bool IsDrawnNear(Vector2 point) => IsDrawnAcross(point, Fingertip) || IsDrawnAcross(point - new Vector2(0, Fingertip), 0) || IsDrawnAcross(point + new Vector2(0, Fingertip), 0);

    /// <summary>
    /// Whether something else that can be taken is drawn at a point. Whoever flies is hard to hit, and comes before all that. The handles of doors have no
    /// drawing of their own, and leave the finger to whoever stands before them.
    /// </summary>
    bool IsOnOther(Vector3 screenPoint, Vector2 point)
    {
        if (SocketManager.Instance?.AirSocket is { } air && Find<Socketable>()?.Socket == air)
            return false;
        foreach (PieceTouchArea other in s_On.Value)
        {
            if (other != this && other.IsInBox(screenPoint) && other.IsDrawnAcross(point, 0))
                return true;
        }
        foreach (SingleTouchBinding binding in TouchDispatcher.Instance?.SingleTouchHandler.Bindings ?? [])
        {
            if (binding.Observer is TouchArea and not PieceTouchArea and var area && area.HitTest(screenPoint) && area.Find<TouchAreaGrabber>()?.Grabbable is { } thing
                && Array.Exists(thing.FindAllBelow<MeshRenderer>(), part => DrawnShape.IsAcross(part, point, 0) && part.FindAbove<IPiece>() is null))
            {
                return true;
            }
        }
        return false;
    }

    bool IsInBox(Vector3 screenPoint) => base.HitTest(screenPoint);

    /// <summary>The point of the piece's plane that is seen at a point of the screen. Without a camera, nothing hits the piece.</summary>
    Vector2 ToScene(Vector3 screenPoint) => Camera is { } camera ? camera.ScreenToScene(screenPoint with { Z = Bounds.Center.Z - camera.Transform.Position.Z }).AsVector2() : default;

    /// <summary>Finds who has the piece on the head, be it on top of other hats.</summary>
    PieceTouchArea? FindWearer()
    {
        Socketable? below = Find<Socketable>()?.Socket?.Socketable;
        while (below is not null && AlignableUtil.GetAnchor<FaceAnchor>(below.Find<IPiece>()) is null)
            below = below.Socket?.Socketable;
        return below?.Find<PieceTouchArea>();
    }
}
