using System.Collections;
using Quillory.Cameras;
using Quillory.Players;

namespace Quillory;

/// <summary>
/// Makes the land endless. Things have a place in every lap, and a few of them in each frame go to the one that is nearest to the camera.
/// When the camera has left the lap, it goes back by a whole one, together with the flyer and all that moves with the view.
/// </summary>
public sealed partial class WrapController : Component
{
    const float SecondsToSettle = 1;

    readonly List<Wrap> m_Items = [];
    readonly List<IHardWrapObserver> m_Observers = [];
    readonly List<ParticleSystem> m_ParticleSystems = [];

    [FindAbove] public partial GameController? GameController { get; }

    CameraController? CameraController => GameController?.CameraController;
    PlayerController? PlayerController => GameController?.PlayerController;

    public void Add(Wrap item)
    {
        if (!m_Items.Contains(item))
            m_Items.Add(item);
    }

    public void Remove(Wrap item) => m_Items.Remove(item);

    public void Add(IHardWrapObserver observer)
    {
        if (!m_Observers.Contains(observer))
            m_Observers.Add(observer);
    }

    public void Remove(IHardWrapObserver observer) => m_Observers.Remove(observer);

    /// <summary>Draws the item at once at whichever of its places is nearest to the camera: it has one in every lap.</summary>
    public void WrapImmediate(Wrap item)
    {
        float lap = item.UseZ ? Game.WidthInMetersAtZ(item.Position.Z) : Game.WidthInMeters;
        float laps = lap > 0 && CameraController is { } camera ? MathF.Round((camera.Transform.Position.X - item.Position.X) / lap) : 0;
        item.DisplayPosition = item.Position with { X = item.Position.X + laps * lap };
    }

    protected override void Enabled() => StartRoutine(WrapAll());
    protected override void Disabled() => StopAllRoutines();

    IEnumerator WrapAll()
    {
        // Once the camera has its place: nobody should see the end of the land.
        yield return null;
        foreach (Wrap item in m_Items)
            WrapImmediate(item);
        yield return Wait.Seconds(SecondsToSettle);
        if (m_Items.Count == 0)
            yield break;
        for (int index = 0; ; index++)
        {
            if (index >= m_Items.Count)
                index = 0;
            if (m_Items.Count == 0)
            {
                yield return null;
                continue;
            }
            if (HardWrap())
            {
                index = 0;
                yield return null;
                continue;
            }
            WrapImmediate(m_Items[index]);
            // About a tenth of them in each frame.
            int share = m_Items.Count / 10;
            if (share == 0 || index % share == 0)
                yield return null;
        }
    }

    bool HardWrap()
    {
        if (CameraController is not { } camera || PlayerController is not { } player)
            return false;
        if (player is { State: not (PlayerState.Idle or PlayerState.Move), IsInSubway: false })
            return false;
        Vector3 place = camera.Transform.Position;
        int dx = Laps(place.X, Game.WidthInMeters), dy = Laps(place.Y, Game.HeightInMeters);
        if (dx == 0 && dy == 0)
            return false;
        Vector3 shift = camera.CalculateWrappedPosition(dx, dy) - place;
        foreach (Wrap item in m_Items)
        {
            if (item.UseZ)
                item.Position += shift;
        }
        camera.Wrap(dx, dy);
        player.Wrap(dx, dy);
        foreach (Wrap item in m_Items)
            WrapImmediate(item);
        for (int i = 0; i < m_Observers.Count; i++)
            m_Observers[i].OnHardWrap(dx, dy);
        m_ParticleSystems.Clear();
        SceneObject.FindAllBelow(m_ParticleSystems);
        foreach (ParticleSystem system in m_ParticleSystems)
            Game.WrapParticleSystem(system, dx, dy);
        return true;

        static int Laps(float at, float length) => at > length ? -1 : at < 0 ? 1 : 0;
    }
}
