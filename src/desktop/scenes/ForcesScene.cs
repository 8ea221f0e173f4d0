using DezoPlayset.Core;
using DezoPlayset.Rigs.Behaviours;

namespace Desktop.Scenes;

/// <summary>The animals with arrows for all that pushes them from within: their breath, and what shakes them when they are touched.</summary>
public sealed class ForcesScene : Component
{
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
        foreach (LerpingForce push in Scene.FindAllAnywhere<LerpingForce>())
        {
            if (push.Progress is <= 0 or >= 1)
                continue;
            foreach (ForceRouting routing in push.FindAll<ForceRouting>())
                RoutedForceGizmoDrawer.DrawForce(camera, RoutedForceGizmoDrawer.GetContactPoint(routing), push.Force, s_Push);
        }
    }
}
