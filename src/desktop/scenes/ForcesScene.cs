using DezoPlayset.Core;
using DezoPlayset.Rigs.Behaviours;

namespace Desktop.Scenes;

/// <summary>The animals with arrows for all that pushes them from within: their breath, and what shakes them when they are touched.</summary>
public sealed class ForcesScene : Component
{
    /// <summary>How many seconds the arrow of a push is shown: the push itself is over at once.</summary>
    const float Shown = 0.5f;

    static readonly Color s_Breath = Color.Parse("#33384A"), s_Push = Color.Parse("#D9583B");

    public static ForcesScene Open()
    {
        DeveloperScenes.OpenScene("workshop", "Animals");
        SceneObject viewer = new("Forces");
        viewer.KeepAcrossLoads();
        return viewer.Add<ForcesScene>();
    }

    protected override void AfterRender(Camera camera)
    {
        foreach (Breathe breath in Scene.FindAllAnywhere<Breathe>())
        {
            // Each mood has its own, and only that of the present one moves.
            if (breath.Force != Vector2.Zero)
                RoutedForceGizmoDrawer.DrawBreath(camera, breath, s_Breath);
        }
        foreach (Impulse push in Scene.FindAllAnywhere<Impulse>())
        {
            // Much stronger than a breath.
            if (push.TimeSinceActivated < Shown)
                DrawPush(camera, push, push.Force, scale: 1);
        }
        foreach (LerpingForce push in Scene.FindAllAnywhere<LerpingForce>())
        {
            if (push.Progress is > 0 and < 1)
                DrawPush(camera, push, push.Force, scale: 25);
        }
    }

    static void DrawPush(Camera camera, PushBehaviour push, Vector2 force, float scale)
    {
        foreach (ForceRouting routing in push.FindAll<ForceRouting>())
            RoutedForceGizmoDrawer.DrawForce(camera, RoutedForceGizmoDrawer.GetContactPoint(routing), force, s_Push, scale: scale);
    }
}
