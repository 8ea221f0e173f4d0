using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Spots.Vehicles;

/// <summary>
/// Lets a vehicle that nobody pulls roll on, if it hides somebody, to the nearest place where all show their faces. Whoever is behind it,
/// or on it while it stands behind something, would be lost otherwise, and so would be what a machine has made.
/// </summary>
public sealed partial class HideNobody : SpotDriver
{
    /// <summary>How many steps pass until the vehicle looks again whom it hides. Whoever only passes behind it is seen by then.</summary>
    const int Patience = 30;

    /// <summary>The way from the middle of a face to the side of its eyes, and how much more beside it has to be free where the vehicle rolls to.</summary>
    const float HalfFace = 0.15f, Room = 0.1f;

    /// <summary>How far below the middle of a face its mouth is.</summary>
    const float Mouth = 0.2f;

    /// <summary>How far to each side the vehicle looks for a better place, so that a child still sees it there, and in what steps.</summary>
    const float Reach = 6, Stride = 0.2f;

    /// <summary>
    /// How far to each side the vehicle minds faces. It hides none that is farther away, however wide it is and wherever it rolls.
    /// </summary>
    const float Sight = Reach + 3;

    /// <summary>How the vehicle rolls: the part of the way left that it would like to go in a step, the most that it goes in one, and the part of the missing speed that a step adds.</summary>
    const float Response = 0.06f, Speed = 0.05f, Ease = 0.1f;

    /// <summary>How close to its goal the vehicle has arrived, in scene units.</summary>
    const float Near = 0.03f;

    /// <summary>How high above a place the face of somebody would be who comes there.</summary>
    const float Head = 0.6f;

    readonly List<(Vector2 Place, int Rank, bool Rides)> m_Faces = [];

    /// <summary>What stands on a floor and could hide whoever rides.</summary>
    readonly List<(PieceTouchArea Piece, int Rank)> m_Before = [];
    Socket[]? m_Places;
    Outlet[]? m_Outlets;
    int m_Wait = Patience;
    bool m_WasHiding;

    /// <summary>Where it rolls to, seen from the parent.</summary>
    float? m_Goal;

    /// <summary>Whether it also hides no place to which somebody could come.</summary>
    [SceneData] public bool SparesPlaces { get; set; }

    [Find] partial VehicleMover? Mover { get; }
    [Find] partial VehicleDragger? Dragger { get; }
    [Find] partial SocketBlocker? Blocker { get; }

    public override void UpdateDriver()
    {
        if (Mover is not { Moveable: { } body } mover || Blocker is not { } blocker)
            return;
        if (Dragger is { IsGrabbed: true })
        {
            m_Goal = null;
            m_WasHiding = false;
            m_Wait = Patience;
        }
        else if (m_Goal is { } goal && goal - body.LocalPosition.X is var way && Math.Abs(way) > Near)
        {
            mover.Velocity += new Vector2(Ease * (Math.Clamp(way * Response, -Speed, Speed) - mover.Velocity.X), 0);
        }
        else if (--m_Wait <= 0)
        {
            m_Wait = Patience;
            FindFaces(blocker);
            bool isHiding = !IsClear(blocker, 0, HalfFace);
            m_Goal = isHiding && m_WasHiding ? body.LocalPosition.X + FindWay(mover, blocker, body.LocalPosition.X) : null;
            m_WasHiding = isHiding;
        }
    }

    /// <summary>
    /// Notes whose faces the vehicle could hide, and what could hide those on it. Toys have no face and can wait, but for what a child has just
    /// had made.
    /// </summary>
    void FindFaces(SocketBlocker blocker)
    {
        m_Faces.Clear();
        m_Before.Clear();
        for (int i = 0; i < PieceTouchArea.All.Count; i++)
        {
            PieceTouchArea area = PieceTouchArea.All[i];
            if (area.Find<IPiece>() is not { Socketable.Layer.Rank: var rank } piece)
                continue;
            bool rides = area.Transform.IsPartOf(Transform);
            if (!rides && FloorableUtil.IsFloored(piece) && !GrabbableUtil.IsGrabbed(piece))
                m_Before.Add((area, rank));
            if (AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null)
                AddFace(blocker, FaceUtil.GetFace(piece), rank, rides);
        }
        foreach (Outlet outlet in m_Outlets ??= Transform.Root.SceneObject.FindAllBelow<Outlet>())
        {
            if (outlet.Exists() && outlet.Socket is { IsEmpty: false } tray)
                AddPlace(blocker, tray);
        }
        if (!SparesPlaces)
            return;
        foreach (Socket place in m_Places ??= FindPlaces())
        {
            // Some are gone since the first look: those on which somebody rode down a slide.
            if (place.Exists())
                AddPlace(blocker, place);
        }
    }

    /// <summary>All places in which somebody can sit or stand, but those on the vehicle itself and those that a piece carries.</summary>
    Socket[] FindPlaces() =>
    [
        .. Transform.Root.SceneObject.FindAllBelow<SocketProximityPoint>().Select(static point => point.Socket).OfType<Socket>()
            .Where(place => place.Owner is null && !place.Transform.IsPartOf(Transform)),
    ];

    void AddPlace(SocketBlocker blocker, Socket place) =>
        AddFace(blocker, place.Position + new Vector2(0, Head * place.Scale), place.Layer?.Rank ?? 0, rides: false);

    void AddFace(SocketBlocker blocker, Vector2 face, int rank, bool rides)
    {
        // A face that something else hides anyway, such as a closed door, makes no difference.
        if (rides || Math.Abs(face.X - Transform.Position.X) < Sight && rank < (blocker.Layer?.Rank ?? 0) && blocker.Map?.IsHidden(face, rank) != true)
            m_Faces.Add((face, rank, rides));
    }

    /// <summary>The shortest way, to the right or (negative) to the left, after which all are seen; 0 when there is none.</summary>
    float FindWay(VehicleMover mover, SocketBlocker blocker, float from)
    {
        for (float way = Stride; way <= Reach; way += Stride)
        {
            if (from + way <= mover.RightBound && IsClear(blocker, way, HalfFace + Room))
                return way;
            if (from - way >= mover.LeftBound && IsClear(blocker, -way, HalfFace + Room))
                return -way;
        }
        return 0;
    }

    /// <summary>Whether all would be seen if it stood farther along by that way.</summary>
    /// <param name="half">Half the width of a face that has to be seen.</param>
    bool IsClear(SocketBlocker blocker, float way, float half)
    {
        foreach ((Vector2 face, int rank, bool rides) in m_Faces)
        {
            for (int side = -1; side <= 1; side++)
            {
                Vector2 point = face + new Vector2(side * half, 0);
                if (rides ? blocker.Map?.IsHidden(point + new Vector2(way, 0), rank) == true : blocker.IsBlocking(point - new Vector2(way, 0), rank))
                    return false;
            }
            if (rides && IsBehindPiece(face + new Vector2(way, 0), half, rank))
                return false;
        }
        return true;
    }

    /// <summary>Whether a piece on a floor would hide some of the face of somebody who rides, if that were at that point.</summary>
    bool IsBehindPiece(Vector2 face, float half, int rank)
    {
        foreach ((PieceTouchArea piece, int other) in m_Before)
        {
            if (other > rank && (piece.IsDrawnAcross(face, half) || piece.IsDrawnAcross(face - new Vector2(0, Mouth), half)))
                return true;
        }
        return false;
    }
}
