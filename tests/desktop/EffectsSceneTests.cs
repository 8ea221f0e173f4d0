using Desktop.Scenes;

namespace Tests.Desktop;

public sealed class EffectsSceneTests : TestSession
{
    [Fact]
    public void Every_finger_gets_its_puff_and_nothing_is_left_of_it()
    {
        EffectsScene scene = EffectsScene.Open();
        ParticleSystem[] Effects() => scene.FindAllBelow<ParticleSystem>();
        Tick();
        Assert.Equal("Leaves", Assert.Single(Effects()).Name);
        Input.Post(new FingerInput(1, FingerPhase.Began, new(300, 50)));
        Input.Post(new FingerInput(2, FingerPhase.Began, new(800, 700)));
        Tick();
        Assert.Equal([("Dust", 7), ("Stars", 12)], Effects()[1..].Select(static effect => (effect.Name, effect.Count)));
        Until("only the leaves are left", () => Effects().Length == 1, limit: 2);
        Until("it snows and the last leaf has fallen", () => Effects() is [{ Name: "Snow" }, ..], limit: 21);
    }
}
