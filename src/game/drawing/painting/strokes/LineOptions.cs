namespace DezoDrawing;

/// <summary>How a line looks. All lengths are in the space in which it is drawn.</summary>
/// <param name="Overdraw">How far the edge of a line fades, so that it looks smooth.</param>
/// <param name="VelocityMax">The speed from which on a line is as thick as can be. It is above <paramref name="VelocityMin"/>.</param>
/// <param name="VelocitySmoothing">How much the latest speed counts, from 0 to 1, against those before it.</param>
/// <param name="WeightMax">Half the width of a fast line.</param>
/// <param name="WeightMin">Half the width of a slow one.</param>
/// <param name="Corner">
/// The cosine of the turn from which on a bend gets a round corner: 0 for a right angle. The nearer to 1, the smoother are the quick
/// turns of broad lines, and the more there is to draw.
/// </param>
[SceneData]
public partial record struct LineOptions(float Overdraw, float VelocityMax, float VelocityMin, float VelocitySmoothing, float WeightMax, float WeightMin, float Corner = 0)
{
    public void Reset() => this = new(0.01f, 150, 10, 0.2f, 0.2f, 0.1f);

    public readonly float WeightAt(in LineVelocity velocity) => float.Lerp(WeightMin, WeightMax, velocity.Factor);
}
