using Content.App;
using Quillory.Environment;

namespace Content.Sky;

/// <summary>Butterflies that flutter wherever they like.</summary>
static class Butterflies
{
    public static void AddTo(Land land)
    {
        for (int i = 1; i <= 5; i++)
        {
            SceneObject butterfly = land.Jointed($"butterfly-{i}"), body = butterfly.Transform.Children[0].SceneObject;
            // It is drawn looking up, and flies to where its x points.
            body.Transform.LocalAngles = new(0, 0, -90);
            foreach (Transform wing in body.Transform.Children.Where(static part => part.Name.Contains("-wing-")))
                wing.SceneObject.Sway(wing.Name.Contains("left") ? 24 : -24, 0.4f, phase: i * 0.23f);
            Author.Add<ButterflyController>(butterfly);
        }
    }
}
