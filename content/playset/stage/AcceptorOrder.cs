namespace Content.Playset;

/// <summary>Who offers the next place to a piece that has lost its own, from the first that is asked to the last.</summary>
enum AcceptorOrder
{
    Hand = 6,
    Mouth = 5,
    SmallOpening = 4,
    PlaceMeant = 3,
    NearestPlace = 2,
    Floor = 1,
    Air = 0,
}
