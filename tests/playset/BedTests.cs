using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Common;
using DezoPlayset.Time;
using DezoTouch;
using Tests.Crew;

namespace Tests.Playset;

/// <summary>The bed behind the house's door, and everybody whom a finger can bring there.</summary>
public sealed class BedTests() : PackedPlayset(friends:
[
    GuestTests.Make("round", "hat-crown"), GuestTests.Make("tall", wheelchair: "wheelchair-sun"), GuestTests.Make("small"), GuestTests.Make("tall"),
    GuestTests.Make("small", wheelchair: "wheelchair-motor"),
])
{
    static Socket Bed => Scene.FindAnywhere<Bed>()!.Socket!;

    /// <summary>The middle of the doorway.</summary>
    static Vector2 Doorway => Bed.Position + new Vector2(0, 0.6f);

    [Theory]
    [InlineData(TimeState.Night)]
    [InlineData(TimeState.Day)]
    public void Whoever_is_brought_to_bed_sleeps_there_behind_the_closed_door(TimeState time)
    {
        Projector.ParallaxPosition = new(HalfWidth - 19.2f, 0);
        Rest();
        TimeStateManager.Instance!.SetTime(time);
        Tick(200);
        List<string> wrong = [];
        foreach ((string name, Piece who) in Pieces.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece.Value) is not null))
        {
            // Some sit in their wheelchairs, and bring them along.
            Piece lowest = who.Socketable!.Socket?.Socketable?.Find<Piece>() is { } below && below.SKU.Contains("Wheelchair") ? below : who;
            SocketManager.Instance!.AirSocket!.Attach(lowest);
            lowest.Floorable!.ClearFloor();
            Arrange((Pieces.First(piece => piece.Value == lowest).Key, 7.2f));
            Carry(1, 20, TouchOf(lowest, height: lowest == who ? 0.5f : 0.1f), Doorway, Doorway);
            Tick(20);
            if (HomeOf(lowest) != Bed.Name)
            {
                wrong.Add($"The {name} goes to {HomeOf(lowest)}.");
                continue;
            }

            RigBehaviourDriver mind = who.FindBelow<RigBehaviourDriver>()!;
            bool sleeps = who.Find<TimeStateSleeper>()!.SleepTime == time;
            if (sleeps)
                Until($"the {name} sleeps", () => mind.Behaviour is Component { Name: "sleeping" }, limit: 12);
            Tick(60);
            if (AlignableUtil.GetAnchor<FaceAnchor>(who)!.Position.Y - Bed.Position.Y is < 0.5f or > 0.6f)
                wrong.Add($"The {name} isn't tucked in.");

            foreach (float progress in (float[])[1, 0])
            {
                SceneObject handle = HandleOf("hut-door");
                Vector2 place = handle.Transform.Position.AsVector2();
                Carry(1, 2, place, place);
                Until($"the door is at {progress}", () => handle.Find<SlidingPanel>()!.Progress == progress);
            }
            if (sleeps && mind.Behaviour is not Component { Name: "sleeping" })
                wrong.Add($"The {name} was woken by the door.");

            // Without its rider, a wheelchair has to be seen, too.
            foreach (Piece guest in (Piece[])[who, lowest])
            {
                if (Bed.IsEmpty)
                    break;
                if (FindCover(guest, drawn => drawn.FindAbove<IPiece>() is null) is { } cover)
                    wrong.Add($"'{cover}' hides the {guest.SKU}.");
                Carry(1, 20, TouchOf(guest), Doorway + new Vector2(4, 1));
                Rest();
            }
            if (!Bed.IsEmpty)
                wrong.Add($"No finger gets the {name} out again.");
            // Its hat stays.
            if (who.Socket!.GetFirstContent() is { } hat)
                SocketManager.Instance.AirSocket.Attach(hat);
            if (!who.SKU.StartsWith(nameof(DezoCrew), StringComparison.Ordinal))
                PieceManager.Instance!.StashPiece(who);
            else
                who.SceneObject.Destroy();
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <param name="height">0 is the lower end of what a finger finds, 1 the upper one.</param>
    static Vector2 TouchOf(Piece piece, float height = 0.5f)
    {
        Bounds area = piece.Find<TouchArea>()!.Bounds;
        return new(area.Center.X, float.Lerp(area.Min.Y, area.Max.Y, height));
    }
}
