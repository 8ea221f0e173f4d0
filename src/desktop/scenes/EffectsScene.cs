using DezoCore.Depth;

namespace Desktop.Scenes;

/// <summary>Leaves, snow and rain take turns. A finger raises dust from the ground and strikes stars from the sky.</summary>
public sealed class EffectsScene : Component
{
    const float Horizon = -1.6f;
    const int SecondsOfEach = 8;

    static readonly string[] s_Weathers = ["Leaves", "Snow", "Rain"];
    ParticleSystem? m_Weather;
    int m_Next;

    public static EffectsScene Open()
    {
        DeveloperScenes.OpenContent();
        DeveloperScenes.AddCamera("#BFE3E6");
        new PaperCutter().Hill(Horizon + 0.5f, 0.5f, 1, Color.Parse("#A9CBA4")).PutOnStage("Far hill", new(0, 0, 4));
        new PaperCutter().Hill(Horizon, 0.2f, 3, Color.Parse("#7FB069")).PutOnStage("Meadow", new(0, 0, 2));
        SceneObject air = new("Effects");
        air.Add<Layer>();
        return air.Add<EffectsScene>();
    }

    protected override void Update()
    {
        if (Clock.Now >= m_Next * SecondsOfEach)
            ChangeWeather(s_Weathers[m_Next++ % s_Weathers.Length]);
        foreach (Finger finger in Input.Fingers)
        {
            if (finger.Phase == FingerPhase.Began)
                Strike(finger.Position);
        }
        if (Input.Mouse.WentDown)
            Strike(Input.Mouse.Position);
    }

    void ChangeWeather(string name)
    {
        if (m_Weather is { } old)
        {
            old.Stopped += old.SceneObject.Destroy;
            old.Stop();
        }
        m_Weather = Add(name, new(0, Camera.Main!.OrthographicSize + 0.8f));
    }

    void Strike(Vector2 pixel)
    {
        Vector3 place = Camera.Main!.ScreenToScene(new(pixel, 0));
        ParticleSystem puff = Add(place.Y < Horizon ? "Dust" : "Stars", new(place.X, place.Y));
        puff.Stopped += puff.SceneObject.Destroy;
        puff.Play();
    }

    ParticleSystem Add(string name, Vector2 place)
    {
        ParticleSystem effect = Assets.Load<SceneObject>(PathOf(name))!.CopyOffStage().Find<ParticleSystem>()!;
        // Weather that comes later comes from above.
        effect.BeginsFull &= Clock.Frame == 1;
        effect.Transform.LocalPosition = new(place, 0);
        effect.Transform.SetParent(Transform, keepScenePosition: false);
        return effect;
    }

    static string PathOf(string effect) => $"content/effects/{effect}.template";
}
