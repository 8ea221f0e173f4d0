using DezoPlayset.Audio;

namespace DezoPlayset.Eating;

/// <summary>Lets each meal end in crumbs.</summary>
public sealed partial class SplattingEatObserver : Component, IEatObserver
{
    [FindBelow] public partial FoodSplatDriver? SplatLayer { get; }

    public void OnDidEat(IEater eater, IEdible edible) => SplatLayer?.CreateBurst(eater, edible);
}

/// <summary>Lets each meal be heard.</summary>
public sealed partial class EatAudio : Component, IEatObserver
{
    [SceneData] public partial SceneObject? Audio { get; set; }

    public void OnDidEat(IEater eater, IEdible edible) => AudioUtil.PlayAudio(Audio);
}
