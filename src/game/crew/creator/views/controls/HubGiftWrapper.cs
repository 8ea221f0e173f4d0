using DezoUtils;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>Gives each gift a look of its own, until all have been given and it begins again.</summary>
public sealed partial class HubGiftWrapper : Component
{
    RandomArrayIndex? m_GiftIndices;

    [SceneData] public GiftConfiguration[] GiftColours { get; set; } = [];

    public void WrapGift(HubIconGift gift)
    {
        if (GiftColours.Length == 0)
            return;
        GiftConfiguration look = GiftColours[(m_GiftIndices ??= new(GiftColours.Length)).Advance()];
        gift.SetupGift(look.GiftMesh, look.BowMesh, look.ParticleGradient);
    }

    [SceneData]
    public readonly partial record struct GiftConfiguration(Mesh? GiftMesh, Mesh? BowMesh, ColorGradient ParticleGradient);
}
