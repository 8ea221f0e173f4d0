namespace Stagehand;

/// <summary>A range from which a number is drawn anew each time. A plain number is always itself.</summary>
[SceneData]
public readonly partial record struct Between(float Least, float Most)
{
    public float Draw() => Least == Most ? Least : Chance.Range(Least, Most);

    public static implicit operator Between(float only) => new(only, only);
}
