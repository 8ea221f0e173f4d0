using DezoPlayset.Core;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>Draws forces as arrows over what a camera has just drawn, for whoever tunes them.</summary>
public static class RoutedForceGizmoDrawer
{
    const float Width = 2;

    /// <summary>Where on the body the push arrives.</summary>
    public static Vector2 GetContactPoint(ForceRouting routing) => routing.Target switch
    {
        Rotatable body => body.EndPoint,
        RotationSpring { Rotatable: { } body } => body.EndPoint,
        Stretchable body => EndOf(body),
        StretchSpring { Stretchable: { } body } => EndOf(body),
        _ => routing.Transform.Position.AsVector2(),
    };

    /// <param name="size">The greatest length of the arrow's head, in scene units.</param>
    /// <param name="scale">The length of a force of 1.</param>
    public static void DrawForce(Camera camera, Vector2 point, Vector2 force, Color color, float size = 0.1f, float scale = 25)
    {
        float length = force.Length() * scale, head = Math.Min(size, length);
        if (length == 0)
            return;
        Vector2 along = force * scale / length, tip = point + along * length, neck = tip - along * head, side = new Vector2(-along.Y, along.X) * head / 4;
        Line(camera, point, tip, color);
        Line(camera, tip, neck + side, color);
        Line(camera, tip, neck - side, color);
        Line(camera, neck - side, neck + side, color);
    }

    /// <summary>Draws how far the breath goes each way, where it is at the moment, and how it pushes the body.</summary>
    public static void DrawBreath(Camera camera, Breathe breath, Color color, float size = 0.1f, float scale = 25)
    {
        if (breath.MotionTarget is not { } body)
            return;
        Vector2 middle = body.Position, reach = breath.Amplitude * scale, now = breath.Force * scale;
        Color faint = color.WithAlpha(0.35f * color.A);
        Bar(Vector2.UnitX, reach.X, now.X);
        Bar(Vector2.UnitY, reach.Y, now.Y);
        DrawForce(camera, middle, -breath.Force, color, size, scale);

        void Bar(Vector2 way, float length, float at)
        {
            if (length == 0)
                return;
            Line(camera, middle - way * length, middle + way * length, faint);
            Tick(-length, faint);
            Tick(length, faint);
            Tick(at, color);

            void Tick(float place, Color ink)
            {
                Vector2 across = new Vector2(way.Y, way.X) * size / 2;
                Line(camera, middle + way * place - across, middle + way * place + across, ink);
            }
        }
    }

    static Vector2 EndOf(Stretchable body) => body.Transform.Position.AsVector2() + body.StretchAxis * (body.UnstretchedSize + body.StretchDistance);

    static void Line(Camera camera, Vector2 from, Vector2 to, Color color) =>
        Pen.Line(camera.SceneToScreen(from.AsVector3()).AsVector2(), camera.SceneToScreen(to.AsVector3()).AsVector2(), color, Width);
}
