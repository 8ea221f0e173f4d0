namespace Quillory.Players;

public enum PlayerBlockingDirection { Left = -1, Forward = 0, Right = 1 }

/// <summary>Where an action takes the flyer in and where it lets it out; the children "PlayerIn" and "PlayerOut" mark both.</summary>
public sealed partial class PlayerBlocking : Component
{
    Cached<Transform> m_In, m_Out;

    /// <summary>The side to which the flyer has to look before it is taken in.</summary>
    [SceneData] public PlayerBlockingDirection EnterDirection { get; set; }
    [SceneData] public PlayerBlockingDirection ExitDirection { get; set; }

    /// <summary>The picture of the action's animation that lets the flyer out; -1 is the end.</summary>
    [SceneData] public int ExitFrame { get; set; }

    /// <summary>The first picture at which a finger can pull the flyer out.</summary>
    [SceneData] public int EarlyExitFrame { get; set; }

    /// <summary>
    /// Where the action shows the flyer in each of its pictures, in the space of this object. The way out goes along, and stays at the last
    /// of these points, so that a finger finds the flyer where it is seen. Without any it stays where it is marked.
    /// </summary>
    [SceneData] public Vector2[] Way { get; set; } = [];

    public Transform InTransform => m_In.Get(this, static self => self.Marker("PlayerIn"))!;
    public Transform OutTransform => m_Out.Get(this, static self => self.Marker("PlayerOut"))!;
    public Vector3 InPosition => InTransform.Position with { Z = 0 };
    public Vector3 OutPosition => OutTransform.Position with { Z = 0 };

    internal void GoAlong(int picture)
    {
        if (Way.Length > 0)
            OutTransform.LocalPosition = new(Way[Math.Clamp(picture, 0, Way.Length - 1)], 0);
    }

    protected override void Wake() => _ = (InTransform, OutTransform);
    protected override void Reset() => ExitFrame = -1;

    Transform Marker(string name) => (SceneObject.FindChild(name) ?? new SceneObject(name, SceneObject)).Transform;
}
