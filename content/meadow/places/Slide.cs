using Content.Playset;
using DezoPlayset.Sockets;
using Packer.Art;

namespace Content.Meadow;

/// <summary>A tower with a slide. Whatever is let go there rides down.</summary>
static class Slide
{
    const float Size = 0.85f;

    /// <summary>The curve along which riders go down, seen from the slide.</summary>
    static readonly Vector2[] s_Way = [new(-0.96f, 2.62f), new(0.42f, 2.66f), new(0.33f, -0.04f), new(2.14f, 0.32f)];

    /// <returns>The ride, which still needs a place for those who have reached the end.</returns>
    public static SocketSlide AddTo(MeadowKit kit)
    {
        Site site = new(kit, "slide");
        SceneObject slide = site.AddLayer("slide", 1279, 666);
        slide.Transform.LocalScale = new(Size, Size, 1);
        ArtPart drawn = kit.Life("slide");
        site.Draw(slide, drawn, "slide-shadow", "slide-back", "slide-roof", "slide-floor");
        SceneObject riders = PlaysetStage.AddLayer("riders", slide);
        site.Draw(slide, drawn, "slide-ladder", "slide-front");
        SocketSlide ride = Slides.Add(riders, s_Way, Size);
        Springs.Give(Springs.AddJoint(slide, "feet", default), 3.7f);
        ride.SlideEnterSound = kit.Sounds.Takes("slide-down");
        return ride;
    }
}
