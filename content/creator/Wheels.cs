using Content.App;
using DezoCore.Depth;
using DezoCrew.Creator.Views.Controls;
using DezoTouch;
using Packer;
using Packer.Art;

namespace Content.Creator;

/// <summary>The two wheels of the dressing room, empty. Both have their pointer on the left.</summary>
static class Wheels
{
    const int PointerOnTheLeft = 180;

    /// <summary>How far the places for the steps are from the middle of the big wheel, in scene units.</summary>
    const float PlaceDistance = 2.84f;

    /// <summary>
    /// Adds a wheel with twelve places for the steps; those that stay empty have a flower. The layer in front of them turns with the wheel.
    /// </summary>
    public static (WheelView Wheel, Layer InFront) AddHubWheel(Workbench bench, SceneObject page, Camera camera)
    {
        ArtSheet art = bench.Drawing("dressing-room");
        (WheelView wheel, SceneObject disc) = AddWheel(bench, page, camera, "hub wheel", 12, radius: 3.8f, art["hub-wheel-shadow"], art["hub-wheel-turn"]);
        wheel.ElementOffset = PlaceDistance - 1;
        wheel.Friction = 0.025f;
        wheel.TapForceDegrees = 3;
        for (int i = 0; i < wheel.DetentCount; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / wheel.DetentCount);
            bench.PlaceWhole(art["hub-place-flower"], disc).At(new Vector2(cos, sin) * PlaceDistance, 1);
        }
        // It swells: the wheel has the same star below it.
        bench.PlaceWhole(art["hub-wheel-turn"]["hub-wheel-middle"], disc).Bounces(-9).AnswersInPassing(camera, "chime-star", 1);
        AddPointer(bench, page, wheel, art["hub-pointer"], new(-4.46f, 0));
        SceneObject above = Author.Object("in front", disc);
        above.Transform.LocalPosition = new(0, 0, InFront);
        return (wheel, Author.Add<Layer>(above));
    }

    /// <summary>Adds a wheel with twelve notches for paint, and a knob that shows the chosen one.</summary>
    public static WheelView AddColourWheel(Workbench bench, SceneObject page, Camera camera)
    {
        ArtSheet art = bench.Drawing("dressing-room");
        (WheelView wheel, _) = AddWheel(bench, page, camera, "colour wheel", 12, radius: 2.9f, null, art["colour-ring"]);
        (wheel.Friction, wheel.TapForceDegrees) = (0.035f, 1.5f);
        SceneObject knob = bench.PlaceMesh(art["colour-knob"], page);
        knob.Transform.LocalPosition = new(0, 0, InFront);
        AddSample(bench, "colour-knob-paint", knob);
        knob.AddSound("Drop", ControlSounds.TakesOf("colour-drop"));
        Author.Add<ChosenColor>(knob).Wheel = wheel;
        knob.Bounces(8).AnswersInPassing(camera, "colour-drop", 0.8f);
        bench.PlaceWhole(art["colour-pointer"], page).Transform.LocalPosition = new(-2.9f, 0, InFront);
        return wheel;
    }

    /// <summary>Adds paint for a notch of the colour wheel.</summary>
    public static ColorSample AddPaint(Workbench bench, SceneObject? below) => AddSample(bench, "colour-wedge", below);

    /// <summary>The depth of what is in front of everything that lies on a wheel.</summary>
    const float InFront = -4;

    static ColorSample AddSample(Workbench bench, string name, SceneObject? below)
    {
        SceneObject paint = bench.Place(Paint.Unpainted(bench, name), below);
        paint.Transform.LocalPosition = default;
        return Author.Add<ColorSample>(paint);
    }

    static (WheelView Wheel, SceneObject Disc) AddWheel(Workbench bench, SceneObject page, Camera camera, string name, int notches, float radius, ArtPart? shadow, ArtPart disc)
    {
        SceneObject wheel = Author.Object(name, page);
        Author.Add<WheelController>(wheel).Camera = camera;
        if (shadow is not null)
            bench.PlaceWhole(shadow, wheel);
        SceneObject content = Author.Object("content", wheel);
        Author.Add<Layer>(content);
        // It lies as it was drawn while the wheel stands at its first notch.
        SceneObject drawn = Author.Object("disc", content);
        drawn.Transform.LocalAngles = new(0, 0, -PointerOnTheLeft);
        bench.PlaceWhole(disc, drawn).Transform.LocalPosition = default;

        Author.Add<Signal>(wheel);
        wheel.AddSound("WheelTickAudio", ControlSounds.TakesOf("wheel-tick"), volume: 0.7f);
        CircleCollider2D shape = Author.Add<CircleCollider2D>(wheel);
        (shape.Radius, shape.IsEnabled) = (radius, false);
        ColliderTouchArea area = Author.Add<ColliderTouchArea>(wheel);
        area.Camera = camera;
        area.UseRendererBounds = false;
        area.Extents = new(radius);
        Author.Add<TouchAreaObserver>(wheel);
        WheelView view = Author.Add<WheelView>(wheel);
        view.ContentTransform = content.Transform;
        view.DetentCount = notches;
        view.OffsetDegrees = PointerOnTheLeft;
        return (view, drawn);
    }

    static void AddPointer(Workbench bench, SceneObject page, WheelView wheel, ArtPart drawn, Vector2 place)
    {
        SceneObject pointer = bench.PlaceWhole(drawn, page);
        pointer.Transform.LocalPosition = new(place, InFront);
        Author.Add<WheelPointer>(pointer).Wheel = wheel;
    }
}
