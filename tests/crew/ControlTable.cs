
namespace Tests.Crew;

/// <summary>An empty table for one control, and fingers. The screen shows 12.8 by 8 units around the origin.</summary>
public abstract class ControlTable : TestSession
{
    protected ControlTable()
    {
        DeviceProfile.Current.Screen.Resize(1280, 800);
        SceneObject eye = new("camera") { Tag = "MainCamera" };
        eye.Transform.Position = new(0, 0, -10);
        Camera = eye.Add<Camera>();
        Camera.OrthographicSize = 4;
    }

    protected Camera Camera { get; }

    protected static SceneObject Add(string name, SceneObject? parent = null, Vector2 place = default)
    {
        SceneObject added = new(name, parent);
        added.Transform.LocalPosition = new(place, 0);
        return added;
    }

    /// <summary>Adds a square of that size.</summary>
    protected static SceneObject AddCard(string name, float size = 1)
    {
        SceneObject card = new(name);
        Mesh mesh = Primitives.Create(Primitive.Quad);
        mesh.SetVertices([.. mesh.Vertices.ToArray().Select(corner => corner * size)]);
        card.Add<MeshFilter>().SharedMesh = mesh;
        card.Add<MeshRenderer>();
        return card;
    }

    protected void Finger(FingerPhase phase, Vector2 place, int finger = 1)
    {
        Input.Post(new FingerInput(finger, phase, Camera.SceneToScreen(place.AsVector3()).AsVector2()));
        Tick();
    }

    protected void Tap(Vector2 place, int finger = 1)
    {
        Finger(FingerPhase.Began, place, finger);
        Finger(FingerPhase.Ended, place, finger);
    }

    /// <summary>Moves a finger from one place to another in so many frames; it stays down.</summary>
    protected void Pull(Vector2 from, Vector2 to, int frames, int finger = 1)
    {
        Finger(FingerPhase.Began, from, finger);
        for (int i = 1; i <= frames; i++)
            Finger(FingerPhase.Moved, Vector2.Lerp(from, to, (float)i / frames), finger);
    }
}
