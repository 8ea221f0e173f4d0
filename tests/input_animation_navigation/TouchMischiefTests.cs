/*
 * Throws random finger and mouse input at six touch areas and checks after each frame that the
 * bookkeeping of touches still holds. Each area has a Witness that records the touches it holds
 * and then calls DoMischief, which may switch, move or destroy an area or the dispatcher in the
 * middle of a notification. That can set off further notifications and further mischief, so the
 * calls nest. A seed fixes the random choices of a run.
 */
using DezoTouch;

namespace Tests.Navigation;

/// <summary>
/// Three fingers and a mouse do whatever they like, while those who are touched switch, move and destroy each other and the
/// dispatcher. Whatever happens, each hears of every touch from its beginning to its end, once.
/// </summary>
public sealed class TouchMischiefTests : TestSession
{
    /// <summary>
    /// Areas destroyed in the middle of a frame stay listed until the next one begins, so whoever
    /// picks from here must ask Exists first.
    /// </summary>
    readonly List<TouchArea> m_Areas = [];
    readonly SceneObject m_Stage, m_Pool;
    readonly Camera m_Camera;
    Random m_Chance = new();
    /// <summary>
    /// How many calls of DoMischief are running inside each other.
    /// </summary>
    int m_Depth;

    /// <summary>
    /// The pool is inactive, so an area moved into it is switched off by its parent and comes back
    /// when it is moved to the stage.
    /// </summary>
    public TouchMischiefTests()
    {
        (m_Stage, m_Pool) = (new("stage"), new("pool") { IsActive = false });
        m_Camera = new SceneObject("camera").Add<Camera>();
    }

    static TouchDispatcher Dispatcher => TouchDispatcher.Instance!;

    sealed class Witness : Component, ITouchAreaObserver
    {
        public readonly HashSet<Touch> Held = [];
        public Action? Answer;

        public void OnTouchDown(TouchArea area, Touch touch) => Note(Held.Add(touch));
        public void OnTouchEnter(TouchArea area, Touch touch) => Note(Held.Add(touch));
        /// <summary>
        /// Leaving an area doesn't end a touch: it stays held until it goes up or is cancelled, and
        /// entering again before that counts as an error.
        /// </summary>
        public void OnTouchExit(TouchArea area, Touch touch) => Note(Held.Contains(touch));
        public void OnTouchUp(TouchArea area, Touch touch) => Note(Held.Remove(touch));
        public void OnTouchCancelled(TouchArea area, Touch touch) => Note(Held.Remove(touch));

        void Note(bool isRight)
        {
            if (!isRight)
                Log.Error("a touch was told twice, or out of turn");
            // Comes after the set has changed, because the mischief may bring the next
            // notification before this one returns.
            Answer!();
        }
    }

    void AddArea()
    {
        SceneObject home = new("area", m_Stage);
        home.Transform.Position = new(m_Chance.Next(-6, 7), m_Chance.Next(-3, 4), 10);
        home.Add<Witness>().Answer = DoMischief;
        TouchArea area = home.Add<TouchArea>();
        area.Camera = m_Camera;
        area.Extents = new(2, 2);
        area.Priority = m_Chance.Next(5);
        (area.UseUnboundTouches, area.DetectTouchExit) = (m_Chance.Next(2) == 0, m_Chance.Next(2) == 0);
        m_Areas.Add(area);
    }

    void DoMischief()
    {
        // Three calls in four do nothing, and with four already running a fifth returns at once,
        // which bounds the recursion.
        if (m_Depth > 3 || m_Chance.Next(4) > 0)
            return;
        m_Depth++;
        TouchArea area = m_Areas[m_Chance.Next(m_Areas.Count)];
        Action[] ideas =
        [
            () => Dispatcher.IsEnabled = !Dispatcher.IsEnabled,
            () => Dispatcher.SceneObject.IsActive = !Dispatcher.SceneObject.IsActive,
            () => area.IsEnabled = !area.IsEnabled,
            () => area.SceneObject.IsActive = !area.SceneObject.IsActive,
            () => area.Transform.Parent = m_Pool.Transform,
            () => area.Transform.Parent = m_Stage.Transform,
            () => area.Priority = m_Chance.Next(5),
            () => area.PassTouchesThrough = !area.PassTouchesThrough,
            area.SceneObject.Destroy,
            area.SceneObject.DestroyNow,
        ];
        if (area.Exists())
            ideas[m_Chance.Next(ideas.Length)]();
        // Sometimes it is put right again before anybody can notice.
        if (area.Exists() && m_Chance.Next(3) == 0)
            area.IsEnabled = Dispatcher.IsEnabled = true;
        m_Depth--;
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Nobody_is_left_holding_a_touch(int seed)
    {
        // Must come before the first area is made, whose place and settings are drawn from it too.
        m_Chance = new(seed);
        for (int frame = 0; frame < 10000; frame++)
        {
            m_Areas.RemoveAll(static area => !area.Exists());
            while (m_Areas.Count < 6)
                AddArea();
            // Phases are drawn without regard to the one before, so a finger may end without
            // having begun.
            for (int finger = 0; finger < 3; finger++)
            {
                if (m_Chance.Next(3) == 0)
                    Input.Post(new FingerInput(finger, (FingerPhase)m_Chance.Next(5), new(m_Chance.Next(1280), m_Chance.Next(800))));
            }
            if (m_Chance.Next(6) == 0)
                Input.Post(new MouseInput(new(m_Chance.Next(1280), m_Chance.Next(800)), m_Chance.Next(2) == 0));
            // Otherwise a dispatcher that was switched off could stay so for long, and little
            // would be tested.
            if (m_Chance.Next(30) == 0)
                Dispatcher.IsEnabled = Dispatcher.SceneObject.IsActive = true;
            Tick();
            Assert.False(Dispatcher.SingleTouchHandler.IsLocked);
            Assert.All(m_Areas.Where(static area => area.Exists()), static area => Assert.All(area.Find<Witness>()!.Held, static touch => Assert.Contains(touch, Dispatcher.Touches)));
        }
    }
}
