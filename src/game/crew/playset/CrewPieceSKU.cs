using System.Collections.Frozen;
using DezoPlayset.Pieces;

namespace DezoCrew.Pieces;

/// <summary>A kind of piece that a friend is, or brings along. The kind is called like its class.</summary>
public abstract class CrewPieceSKU : PieceSKU
{
    static readonly FrozenSet<string> s_All = FindAll();

    /// <summary>Whether a name is that of a piece from the crew. No name from a scene or a file can lead to another class.</summary>
    public static bool IsCrewSKU(string? sku) => sku is not null && s_All.Contains(sku);

    static FrozenSet<string> FindAll() =>
        typeof(CrewPieceSKU).Assembly.GetTypes().Where(static type => type.IsAssignableTo(typeof(CrewPieceSKU))).Select(static type => type.FullName!).ToFrozenSet();
}

// The child's friends, by their places at home.
public sealed class CrewMember00 : CrewPieceSKU;
public sealed class CrewMember01 : CrewPieceSKU;
public sealed class CrewMember02 : CrewPieceSKU;
public sealed class CrewMember03 : CrewPieceSKU;
public sealed class CrewMember04 : CrewPieceSKU;

public sealed class WheelchairSport : CrewPieceSKU;
public sealed class WheelchairManual : CrewPieceSKU;
public sealed class WheelchairPowered : CrewPieceSKU;

public sealed class HatGardening : CrewPieceSKU;
public sealed class HatBeanie : CrewPieceSKU;
public sealed class HatCat : CrewPieceSKU;
public sealed class HatCrown : CrewPieceSKU;
public sealed class HatDrink : CrewPieceSKU;
public sealed class HatElf : CrewPieceSKU;
public sealed class HatFishing : CrewPieceSKU;
public sealed class HatFlower : CrewPieceSKU;
public sealed class HatHard : CrewPieceSKU;
public sealed class HatHelmet : CrewPieceSKU;
public sealed class HatKippah : CrewPieceSKU;
public sealed class HatPirate : CrewPieceSKU;
public sealed class HatSailor : CrewPieceSKU;
public sealed class HatSanta : CrewPieceSKU;
public sealed class HatSports : CrewPieceSKU;
public sealed class HatSun : CrewPieceSKU;
public sealed class HatTiger : CrewPieceSKU;
public sealed class HatToque : CrewPieceSKU;
public sealed class HatUmbrella : CrewPieceSKU;
public sealed class HatWitch : CrewPieceSKU;
public sealed class HatBee : CrewPieceSKU;
public sealed class HatEgg : CrewPieceSKU;
public sealed class HatLeprechaun : CrewPieceSKU;
public sealed class HatEasterBunny : CrewPieceSKU;
public sealed class HatRanger : CrewPieceSKU;
public sealed class HatZookeeper : CrewPieceSKU;
