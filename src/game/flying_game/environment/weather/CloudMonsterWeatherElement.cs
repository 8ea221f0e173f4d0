namespace Quillory.Environment.Weather;

/// <summary>Takes the grumpy cloud out of the sky: it can neither be seen nor touched while it rains.</summary>
public sealed partial class CloudMonsterWeatherElement : WeatherElement
{
    [Find] public partial MeshRenderer? MeshRenderer { get; }
    [Find] public partial BoxCollider? BoxCollider { get; }

    public override WeatherElementType Type => WeatherElementType.CloudMonster;

    protected override void Begin() => Show(false);
    protected override void End() => Show(true);

    void Show(bool isShown)
    {
        BoxCollider?.IsEnabled = isShown;
        MeshRenderer?.IsEnabled = isShown;
    }
}
