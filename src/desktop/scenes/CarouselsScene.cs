using DezoStore;

namespace Desktop.Scenes;

/// <summary>Pages to leaf through with a finger, a tap, the dots or patience, and a strip of signs that never ends.</summary>
public sealed class CarouselsScene : Component
{
    public InteractiveCarousel? Carousel { get; private set; }

    public static CarouselsScene Open()
    {
        FormsScene.OpenPage("Carousels");
        SceneObject clerk = new("clerk");
        clerk.KeepAcrossLoads();
        return clerk.Add<CarouselsScene>();
    }

    protected override void Update()
    {
        if (Carousel is not null || Scene.FindAnywhere<View>() is not { } view || view.FindBelow<InteractiveCarousel>() is not { } carousel)
            return;
        Carousel = carousel;
        SceneObject stock = carousel.SceneObject.Parent!.FindChild("stock")!;
        carousel.AddPages([.. stock.Transform.Children], shuffleNewPages: false);
        carousel.Initialize();
        view.Repaint();
        ButtonLongPress held = view.FindBelow<ButtonLongPress>()!;
        held.LongPressAction = () => carousel.GoToPage(0, true);
    }
}
