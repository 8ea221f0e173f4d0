/*
 * Holds a hundred moving components, each with a waiting routine, against a hundred frames of
 * finger and mouse input and demands that those frames allocate no memory. The objects, the
 * routines and the first touch are made before the measured call.
 */
using System.Collections;

namespace Tests.Engine;

public sealed class SteadyFrameTests : TestSession
{
    sealed class Busy : Component
    {
        protected override void Update() => Transform.LocalPosition += Vector3.UnitX * Clock.Delta;

        public IEnumerator Blink()
        {
            // One Wait serves all rounds, as making one in the loop could allocate within a
            // measured frame.
            Wait half = Wait.Seconds(0.5f);
            while (true)
            {
                yield return half;
                yield return null;
            }
        }
    }

    void Drag(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            Input.Post(new FingerInput(1, FingerPhase.Moved, new Vector2(i, 0)));
            Input.Post(new MouseInput(new Vector2(i, 0), IsHeld: false));
            Tick();
        }
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        SceneObject parent = new("parent");
        for (int i = 0; i < 100; i++)
        {
            Busy busy = new SceneObject($"{i}", parent).Add<Busy>();
            busy.StartRoutine(busy.Blink());
        }
        // Finger 1 is already down when measuring starts, so Drag only has to move it.
        Input.Post(new FingerInput(1, FingerPhase.Began, default));
        AssertCostsNoMemory(() => Drag(100));
        Assert.Equal(FingerPhase.Moved, Input.Fingers[0].Phase);
    }
}
