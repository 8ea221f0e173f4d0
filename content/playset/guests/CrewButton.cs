/*
 * Builds a corner button in one call, as nested objects: the outermost holds the button and its
 * sounds, the body inside the corner place holds the spring and the touch, and the look below that
 * holds the drawings.
 */
using Content.App;
using Content.Creator;
using DezoCrew.UI;
using DezoLayout;
using DezoPlayset.Core;
using Packer;

namespace Content.Playset;

/// <summary>The button that leads to the friends' home. One of them looks out of it.</summary>
static class CrewButton
{
    public static BouncyScalingButton AddTo(Workbench bench, SceneObject playset)
    {
        SceneObject made = Author.Object("crew button", playset);
        made.Transform.LocalPosition = new(0, 80, 0);
        (SceneObject place, Camera camera) = CornerButton.AddPlace(made, Anchor.Alignments.TopRight);
        SceneObject body = Author.Object("body", place), look = Author.Object("look", body);
        // The size is set here and not on the body, so that it stays apart from the scale
        // components there. Whatever lies below is measured in button sizes.
        look.Transform.LocalScale = new(CornerButton.Size, CornerButton.Size, 1);
        bench.PlaceWhole(bench.Drawing("interface")["button-play"]["button-play-base"], look).Transform.LocalPosition = default;
        // With the base at zero, -0.34 puts the head about a third of the button's size below the
        // middle, and -0.1 keeps the two apart in depth.
        SceneObject friend = bench.PlaceWhole(bench.Drawing("crew-people")["lina"]["lina-upper"]["lina-head"], look);
        (friend.Transform.LocalPosition, friend.Transform.LocalScale) = (new(0, -0.34f, -0.1f), new(0.42f, 0.42f, 1));

        Author.Add<Scaleable>(body);
        ScaleSpring spring = Author.Add<ScaleSpring>(body);
        (spring.Stiffness, spring.Damping) = (0.06f, 0.2f);
        BouncyScalingButton button = Author.Add<BouncyScalingButton>(made);
        button.Spring = spring;
        button.TouchHandler = CornerButton.AddTouch(body, camera);
        made.AddSound("Show", ["pop-1"]);
        button.AudioSet = made.AddSound("Tap", ["button-1"]);
        (button.BounceStrength, button.RequireTap) = (0.08f, true);
        return button;
    }
}
