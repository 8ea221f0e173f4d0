using DezoApp;
using DezoStore;

namespace Content.Pages;

/// <summary>What the templates of all views have in common.</summary>
static class PageViews
{
    /// <summary>Says how a sheet comes and goes, and what is heard then.</summary>
    public static void Open(SceneObject page, AnimatedViewBase.TransitionType transition)
    {
        Animate(page, transition);
        PassageAudio rustle = Author.Add<PassageAudio>(page);
        (rustle.Comes, rustle.Goes) = (Author.Asset<SoundClip>("content/sounds/grown-ups-page-in-1.ogg"), Author.Asset<SoundClip>("content/sounds/grown-ups-page-out-1.ogg"));
    }

    /// <summary>Says how a view comes; it fades when it goes.</summary>
    public static void Animate(SceneObject page, AnimatedViewBase.TransitionType transition)
    {
        AnimatedViewBase transitions = Author.Add<AnimatedViewBase>(page);
        (transitions.TransitionInType, transitions.TransitionOutType) = (transition, AnimatedViewBase.TransitionType.Fade);
    }

    /// <summary>Adds a part with a place of its own, and another one on screens that are higher than wide; both count from the middle.</summary>
    public static SceneObject Box(SceneObject parent, string name, Vector2 place, Vector2 size, Vector2 uprightPlace, Vector2 uprightSize)
    {
        SceneObject box = Author.Object(name, parent);
        (box.Transform.Size, box.Transform.AnchoredPosition) = (size, place);
        Upright(box, uprightPlace, uprightSize);
        return box;
    }

    public static void Upright(SceneObject part, Vector2 place, Vector2 size = default, float scale = 1)
    {
        UprightPlace upright = Author.Add<UprightPlace>(part);
        upright.Place = place;
        upright.Size = size;
        upright.Scale = scale;
    }
}
