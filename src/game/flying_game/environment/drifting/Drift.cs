namespace Quillory.Environment;

static class Drift
{
    /// <summary>Chooses by chance how fast something drifts, in metres a second.</summary>
    public static float DrawSpeed() => Chance.Range(0.3f, 0.5f);

    /// <summary>Moves something one frame to the right, and round again at the end of the lap.</summary>
    public static void Step(Wrap? wrap, WrapController? controller, float speed)
    {
        if (wrap is null)
            return;
        Vector3 position = wrap.Position + new Vector3(speed * Clock.Delta, 0, 0);
        if (position.X <= Game.WidthInMeters)
        {
            wrap.Position = position;
            return;
        }
        wrap.Position = position with { X = position.X - Game.WidthInMeters };
        controller?.WrapImmediate(wrap);
    }
}
