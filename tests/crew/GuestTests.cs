using DezoCrew;
using DezoCrew.Content;
using DezoCrew.Playset;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;
using DezoPlayset.Time;
using Tests.Playset;

namespace Tests.Crew;

/// <summary>Friends whom a child has made, in the meadow among the animals.</summary>
public sealed class GuestTests() : PackedPlayset(friends: [Make("round", "hat-crown"), Make("small", wheelchair: "wheelchair-sun"), Make("tall")])
{
    const string Member = "DezoCrew.Pieces.CrewMember0", Crown = "DezoCrew.Pieces.HatCrown", Wheelchair = "DezoCrew.Pieces.WheelchairManual";

    static CrewCharacterDefinition Make(string build, string? hat = null, string? wheelchair = null)
    {
        CrewCharacterDefinition friend = CrewCharacterDefinitionUtil.CreateEmptyRigDefinition($"body-{build}", build);
        friend.Parts![0].Slots =
        [
            new() { Identifier = "head", Part = new() { Identifier = "head-round-wide" } }, new() { Identifier = "hair-top", Part = new() { Identifier = "hair-curls-top" } },
            new() { Identifier = "hat", Part = new() { Identifier = hat } },
        ];
        CrewCharacterDefinitionUtil.MountPart(friend, friend.Parts![0].Identifier, wheelchair, "seat", null);
        return friend;
    }

    [Fact]
    public void Friends_are_pieces_with_all_that_they_bring_along()
    {
        Rest();
        Assert.Equal("path", HomeOf(Pieces[$"{Member}0"]));
        Assert.True(Pieces[$"{Member}0"].Socket!.Contains(Pieces[Crown]));
        Assert.True(Pieces[Wheelchair].Socket!.Contains(Pieces[$"{Member}1"]));
        Carry(1, 20, At($"{Member}0"), At($"{Member}0") + new Vector2(0, 3));
        Assert.Equal("air", HomeOf(Pieces[$"{Member}0"]));
        Assert.Empty(TakeLog());
    }
}
