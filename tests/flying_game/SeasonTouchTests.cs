using DezoEngine;
using DezoUtils;
using Quillory;
using Quillory.Actions.Portals;
using Quillory.Actions.Sensors;
using Quillory.Actions.Traps;
using Quillory.Actions.Traps.Concrete;
using Quillory.Environment;
using Quillory.Flows;
using Quillory.Triggers;

namespace Tests.FlyingGame;

/// <summary>What a child touches is what it means.</summary>
public sealed class SeasonTouchTests : PackedSeason
{
    /// <summary>How far beside a face the flyer can wait, in metres.</summary>
    static readonly float[] s_Sides = [0, -1.2f, 1.2f, -1.8f, 1.8f];

    /// <summary>The places that call the flyer when they are touched, one of each action. Where several are open at once, it has to come by itself.</summary>
    static FlowElement[] Entries() =>
    [
        .. Season.FindAllBelow<TrapController>().Select(static trap => trap.Flow!).Concat(Season.FindAllBelow<PortalController>().Select(static portal => portal.DisappearFlow!))
            .Where(static flow => flow is not ConcurrentFlow).Select(static flow => flow.Elements[0]),
    ];

    static bool IsReady(FlowElement entry) => entry.FindAbove<Flow>()!.Next is { IsLoaded: true } && (entry.FindAbove<TrapController>() is { } trap
        ? trap.State == TrapState.Idle : entry.FindAbove<PortalController>() is { State: PortalState.Idle, OtherPortalController.State: PortalState.Idle });

    /// <summary>What notices the flyer next. Where places take turns, all of them have theirs.</summary>
    static Bounds Opening(FlowElement entry) => (entry.FindAbove<Flow>()!.Next ?? entry).PlayerTrigger!.Find<BoxCollider>()!.Bounds;

    static bool HoldsPlayer(FlowElement entry) => entry.FindAbove<TrapController>()?.HoldsPlayer ?? entry.FindAbove<PortalController>()!.HoldsPlayer;

    /// <summary>
    /// Where the flyer goes in, and the left and the right end, the top and the foot of what can be touched besides, as far as they are seen.
    /// They call the flyer even from what it does by itself.
    /// </summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Whatever_part_of_an_action_is_touched_the_flyer_goes_there_at_once(string season)
    {
        Open(season);
        UntilOut();
        foreach (FlowElement entry in Entries())
        {
            string name = entry.FindAbove<Wrap>()!.Name;
            foreach (Vector2 side in (Vector2[])[new(-1, 0), new(1, 0), new(0, 1), new(0, -1)])
            {
                UntilAt($"it is above {name}", () => Above(entry), () => IsReady(entry));
                Until("it does something by itself", static () => Flyer.FindAllBelow<MeshAnimator>().Any(static book => book.Name.StartsWith("Timeout") && book.MeshRenderer.IsOn), limit: 10);
                Vector2 finger = PointsOn(entry).OrderByDescending(place => Vector2.Dot(place, side)).FirstOrDefault(place => IsAlone(entry, place));
                Assert.True(finger != default, $"{name} isn't seen.");
                Vector3 from = Flyer.Transform.Position;
                Point(FingerPhase.Began, finger);
                Tick(6);
                Point(FingerPhase.Ended, finger);
                Until($"{name}, touched at {finger}, calls it", () => HoldsPlayer(entry), limit: 0.1f);
                Until($"it leaves for {name}", () => Vector3.Distance(Flyer.Transform.Position, from) > 0.3f, limit: 0.8f);
                Until("it is free again", static () => IsFree || CalledOut(), limit: 20);
            }
        }
    }

    /// <summary>"Again!"</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Whoever_is_sent_back_as_soon_as_it_is_out_is_taken_in_again(string season)
    {
        Open(season);
        UntilOut();
        // Who was startled calms down when the flyer is far away.
        foreach (FlowElement entry in Entries().Where(static entry => entry.FindAbove<ScaredController>() is null))
        {
            string name = entry.FindAbove<Wrap>()!.Name;
            UntilAt($"it is above {name}", () => Above(entry), () => IsReady(entry));
            for (int round = 1; round <= 2; round++)
            {
                Vector3 opening = Opening(entry).Center;
                if (entry.FindAbove<PortalController>() is { } portal && round == 2)
                    opening = portal.OtherPortalController!.DisappearFlow!.Elements[0].PlayerTrigger!.Find<BoxCollider>()!.Bounds.Center;
                Vector2 finger = Eye.SceneToScreen(opening).AsVector2();
                Point(FingerPhase.Began, finger);
                Tick(4);
                Point(FingerPhase.Ended, finger);
                Until($"{name} has it for the {round}. time", static () => !IsFree, limit: 10);
                Until($"it is free for the {round}. time", static () => IsFree || CalledOut(), limit: 20);
            }
        }
    }

    /// <summary>It hovers before something that would call it.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void A_finger_on_the_flyer_means_the_flyer(string season)
    {
        Open(season);
        UntilOut();
        foreach (FlowElement entry in Entries())
        {
            string name = entry.FindAbove<Wrap>()!.Name;
            UntilAt($"it is above {name}", () => Above(entry), () => IsReady(entry));
            Bounds own = Opening(entry);
            Vector3 before = PointsOn(entry).Select(static place => Eye.ScreenToScene(new(place, -Eye.Transform.Position.Z)))
                .FirstOrDefault(place => place.X < own.Min.X - 0.7f || place.X > own.Max.X + 0.7f || place.Y > own.Max.Y + 0.8f);
            if (before == default)
                continue;
            UntilAt($"it is before {name}", () => before, () => IsReady(entry));
            Vector2 finger = Eye.SceneToScreen(Flyer.Transform.Position).AsVector2();
            Point(FingerPhase.Began, finger);
            Tick(6);
            Assert.True(Flyer.IsDragging, name);
            Point(FingerPhase.Ended, finger);
            Tick(60);
            Assert.True(IsFree, $"{name} has called it.");
        }
    }

    /// <summary>If it came at once, it would hide whom the child has found.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Whoever_lives_in_the_land_answers_a_finger_and_only_one_that_is_held_there_calls_the_flyer(string season)
    {
        Open(season);
        UntilOut();
        TouchReply[] faces = [.. Season.FindAllBelow<TouchReply>().Where(static face => face.FindAbove<TrackingEyesContainer>() is null)];
        FlowElement[] places = [.. Season.FindAllBelow<FlowElement>().Where(static place => place.PlayerBlocking is not null)];
        BoxCollider[] clouds = [.. Season.FindAllBelow<TouchTrigger>().Where(static trigger => trigger.Delegate is CloudController or CloudMonsterController)
            .Select(static trigger => trigger.Find<BoxCollider>()!)];
        Assert.NotEmpty(faces);
        foreach (TouchReply face in faces)
        {
            MeshRenderer drawn = face.Answer!.FindAllBelow<MeshRenderer>()[0];
            UntilAt($"it is beside {face.Name}", () => Beside(drawn.Bounds.Center), () => !IsBehindCloud(drawn.Bounds.Center));
            Vector3 before = Flyer.Transform.Position;
            Vector2 finger = default;
            // "Again!" Whoever plays moves away under the finger.
            for (int tap = face.Answer.FindAbove<SensorController>() is null ? 0 : 3; tap < 4; tap++)
            {
                finger = Eye.SceneToScreen(drawn.Bounds.Center).AsVector2();
                Point(FingerPhase.Began, finger);
                Tick(6);
                bool plays = face.Answer.FindAbove<SensorController>() is { State: SensorState.Hit };
                Assert.True(plays || face.Answer.Find<BounceScaleBehaviour>()!.IsEnabled, $"{face.Name} doesn't answer tap {tap}.");
                Point(FingerPhase.Ended, finger);
                Tick(30);
            }
            Tick(30);
            Assert.True(Vector3.Distance(Flyer.Transform.Position, before) < 0.2f, $"It comes to {face.Name}.");
            Point(FingerPhase.Began, finger);
            Tick(90);
            Assert.True(!IsFree || Vector3.Distance(Flyer.Transform.Position, before) > 0.3f, $"It doesn't come to {face.Name}.");
            Point(FingerPhase.Ended, finger);
            Until("it is free again", static () => IsFree || CalledOut(), limit: 20);
        }

        // A cloud that drifts past takes the finger.
        bool IsBehindCloud(Vector3 face) => Array.Exists(clouds, cloud => cloud.Bounds is var box
            && MathF.Abs(box.Center.X - face.X) < box.Extents.X + 1 && MathF.Abs(box.Center.Y - face.Y) < box.Extents.Y + 0.2f);

        // Where nothing else would catch it on its way down.
        Vector3 Beside(Vector3 face) => s_Sides.Select(side => new Vector3(face.X + side, MathF.Min(face.Y + 1.2f, 12), 0)).First(place =>
        {
            Bounds way = Bounds.FromMinMax(place - new Vector3(0.9f, 0.7f, 1), new(place.X + 0.9f, 11, 1));
            return !Array.Exists(places, other => other.PlayerTrigger!.Find<BoxCollider>()!.Bounds.Overlaps(way));
        });
    }

    /// <summary>The land brings one face after another under the hand, which means none of them.</summary>
    [Theory]
    [InlineData("menu-spring", 250, 200)]
    [InlineData("menu-spring", 1050, 560)]
    [InlineData("menu-spring", 1220, 200)]
    [InlineData("menu-winter", 60, 200)]
    [InlineData("menu-winter", 450, 320)]
    [InlineData("menu-winter", 850, 100)]
    public void Whoever_taps_on_and_on_at_one_place_flies_on(string season, float x, float y)
    {
        Open(season);
        Vector3 before = default;
        int still = 0;
        for (int frame = 0; frame < 5400; frame++)
        {
            if (frame % 70 is 0 or 6)
                Point(frame % 70 == 0 ? FingerPhase.Began : FingerPhase.Ended, new(x, y));
            Tick();
            still = IsFree && Vector3.Distance(Flyer.Transform.Position, before) < 0.004f ? still + 1 : 0;
            Assert.True(still < 300, $"After {frame / 60} s, it stays at {before}.");
            before = Flyer.Transform.Position;
        }
    }

    /// <summary>Whoever has steered the flyer by holding a finger there, or has tapped beside it, means the face that is there now.</summary>
    [Theory]
    [InlineData(6, 20, true)]
    [InlineData(6, 90, false)]
    [InlineData(60, 20, false)]
    public void Only_taps_at_one_place_lead_the_flyer_on_past_a_face(int frames, float aside, bool isLedOn)
    {
        Open("menu-spring");
        UntilOut();
        Vector2 finger = new(900, 500);
        Point(FingerPhase.Began, finger);
        Tick(frames);
        Point(FingerPhase.Ended, finger);
        Tick(30);
        Assert.Equal(isLedOn, Flyer.IsLedOnBy(new() { Position = finger with { X = finger.X + aside } }));
    }

    /// <summary>They fill half the sky.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void A_cloud_answers_a_finger_and_one_that_is_held_there_calls_the_flyer(string season)
    {
        Open(season);
        UntilOut();
        TouchTrigger[] clouds = [.. Season.FindAllBelow<TouchTrigger>().Where(static trigger => trigger.Delegate is CloudController or CloudMonsterController)];
        Assert.NotEmpty(clouds);
        foreach (TouchTrigger cloud in clouds)
        {
            Bounds Box() => cloud.Box!.Bounds;
            // The flyer would never quite catch up with it.
            UntilAt($"it is at the left end of {cloud.Name}", () => new(MathF.Round(Box().Min.X), MathF.Min(Box().Center.Y, 12), 0), static () => true);
            Vector3 before = Flyer.Transform.Position;
            Point(FingerPhase.Began, Eye.SceneToScreen(Box().Center).AsVector2());
            Tick(30);
            Assert.True(cloud.IsTouching && Vector3.Distance(Flyer.Transform.Position, before) < 0.2f, $"{cloud.Name} doesn't have the finger.");
            Tick(60);
            Assert.True(Vector3.Distance(Flyer.Transform.Position, before) > 0.3f, $"It doesn't come to {cloud.Name}.");
            Point(FingerPhase.Ended, Eye.SceneToScreen(Box().Center).AsVector2());
            Tick(2);
        }
    }

    /// <summary>Such as a snowman, who greets.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void A_finger_that_is_held_on_somebody_who_plays_calls_the_flyer(string season)
    {
        Open(season);
        UntilOut();
        int tried = 0;
        foreach (SensorController sensor in Season.FindAllBelow<SensorController>())
        {
            if (sensor.Flow?.Next is not { TouchTrigger: { } trigger } || (trigger.Box?.Bounds ?? trigger.Sphere?.Bounds) is not { } box)
                continue;
            string name = sensor.FindAbove<Wrap>()!.Name;
            Vector3 Middle() => (trigger.Box?.Bounds ?? trigger.Sphere!.Bounds).Center;
            UntilAt($"it is beside {name}", () => Middle() with { X = Middle().X - box.Extents.X - 2, Y = MathF.Min(Middle().Y + 1, 12) }, () => sensor.State == SensorState.Idle);
            Vector3 before = Flyer.Transform.Position;
            Point(FingerPhase.Began, Eye.SceneToScreen(Middle()).AsVector2());
            Tick(6);
            tried += trigger.IsTouching ? 1 : 0;
            Tick(90);
            Assert.True(!IsFree || Vector3.Distance(Flyer.Transform.Position, before) > 0.3f, $"It doesn't come to {name}.");
            Point(FingerPhase.Ended, Eye.SceneToScreen(Middle()).AsVector2());
            Until("it is free again", static () => IsFree || CalledOut(), limit: 20);
        }
        Assert.True(tried > 0);
    }

    /// <summary>They sleep until a finger sends the flyer to them, and look out while it is near.</summary>
    [Fact]
    public void Whoever_looks_out_of_a_den_answers_a_finger_and_the_flyer_stays_where_it_is()
    {
        Open("menu-winter");
        UntilOut();
        TrackingEyesContainer[] dens = Season.FindAllBelow<TrackingEyesContainer>();
        Assert.NotEmpty(dens);
        foreach (TrackingEyesContainer den in dens)
        {
            string name = den.FindAbove<Wrap>()!.Name;
            BounceScaleBehaviour[] faces = den.FindAllBelow<BounceScaleBehaviour>();
            FlowElement entry = Entries().First(entry => entry.FindAbove<Wrap>() == den.FindAbove<Wrap>());
            UntilAt($"it is above {name}", () => Above(entry), () => IsReady(entry));
            Tap(faces[0]);
            Until($"{name} calls it", () => HoldsPlayer(entry), limit: 1);
            Until("it is free again", static () => IsFree, limit: 20);
            Tick(60);
            Assert.NotEmpty(faces);
            foreach (BounceScaleBehaviour face in faces)
            {
                Until($"{face.Name} is still", () => !face.IsEnabled, limit: 3);
                Vector3 before = Flyer.Transform.Position;
                Tap(face);
                Assert.True(face.IsEnabled, $"{face.Name} doesn't answer.");
                Tick(60);
                Assert.True(Vector3.Distance(Flyer.Transform.Position, before) < 0.2f, $"It comes to {face.Name}.");
            }
        }

        void Tap(BounceScaleBehaviour face)
        {
            Vector2 finger = Eye.SceneToScreen(face.Find<MeshRenderer>()!.Bounds.Center).AsVector2();
            Point(FingerPhase.Began, finger);
            Tick(6);
            Point(FingerPhase.Ended, finger);
        }
    }

    static Vector3 Above(FlowElement entry)
    {
        Bounds own = Opening(entry);
        return own.Center with { Y = own.Max.Y + 0.9f };
    }

    static bool CalledOut()
    {
        CallOut();
        return false;
    }

    /// <summary>High above all others, which would have it first.</summary>
    void UntilAt(string sentence, Func<Vector3> where, Func<bool> isReady)
    {
        Until(sentence, () =>
        {
            CallOut();
            Vector3 goal = where(), way = goal - Flyer.Transform.Position;
            if (!IsFree)
                return false;
            if (MathF.Abs(way.X) > 0.5f && Flyer.Transform.Position.Y < 9)
                Flyer.Move(Flyer.Transform.Position with { Y = 11 });
            else
                Flyer.Move(MathF.Abs(way.X) > 0.5f ? goal with { Y = 11 } : goal);
            return way.AsVector2().Length() < 0.1f && isReady();
        }, limit: 60);
        // The camera arrives a little later.
        Tick(60);
    }

    /// <summary>Whether nobody else can be meant at a point of the screen.</summary>
    static bool IsAlone(FlowElement entry, Vector2 place) => !Array.Exists(Season.FindAllBelow<TouchTrigger>(), other => other.Drawing != entry.TouchTrigger!.Drawing
        && (Game.HitTest(other.Box, Eye, place.X, place.Y) || Game.HitTest(other.Sphere, Eye, place.X, place.Y) || other.IsDrawnAt(place)));

    /// <summary>Where the flyer goes in, and where the screen shows something else that calls it, but neither the flyer nor the way home.</summary>
    static IEnumerable<Vector2> PointsOn(FlowElement entry)
    {
        yield return Eye.SceneToScreen(Opening(entry).Center).AsVector2();
        foreach (MeshRenderer part in entry.TouchTrigger!.Drawing!.FindAllBelow<MeshRenderer>())
        {
            if (!part.IsOn || part.SharedMaterial is null || part.Find<MeshFilter>()?.SharedMesh is not { } mesh)
                continue;
            for (int i = 0; i < mesh.Indices.Length; i += 3)
            {
                Vector3 a = At(0), b = At(1), c = At(2);
                // Of a splinter nothing is seen.
                if (Vector3.Cross(b - a, c - a).Length() < 0.001f)
                    continue;
                Vector2 place = Eye.SceneToScreen((a + b + c) / 3).AsVector2();
                if (place is { X: > 10 and < 1270, Y: > 10 and < 650 } && Vector2.Distance(place, Eye.SceneToScreen(Flyer.Transform.Position).AsVector2()) > 130)
                    yield return place;

                Vector3 At(int corner) => part.Transform.ToScenePoint(mesh.Vertices[mesh.Indices[i + corner]]);
            }
        }
    }
}
