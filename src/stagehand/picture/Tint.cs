namespace Stagehand;

/// <summary>
/// Multiplies the colours of everything that shows on its object and below it, whatever that is made of. Where several stand
/// above each other, the nearest counts: a white one keeps what glows in a dark room. What has no alpha left isn't drawn.
/// </summary>
public sealed partial class Tint : Component
{
    [SceneData] public Color Color { get; set; } = Color.White;

    protected override void Enabled() => Session.Current.Picture.ForgetTints();
    protected override void Disabled() => Session.Current.Picture.ForgetTints();
}
