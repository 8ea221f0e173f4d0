/*
 * Plays the packed meadow with simulated fingers and checks that what is touched moves, sounds or
 * can be grabbed. The first tests act out single scenes with Carry, while the later ones sweep
 * meshes or grids of points, collect failures as text and report them together at the end. Each
 * sweep moves the view, lets the scene run, and then lists what is drawn, because scene positions
 * shift with the view. IsSeen and Covers, with the order by depth, tell what lies in front at a
 * point, and Answers compares movement before and after a touch.
 */
using DezoPlayset.Core;
using DezoPlayset.Effects.Rain;
using DezoPlayset.Gestures;
using DezoPlayset.Parallax;
using DezoPlayset.Pieces;
using DezoPlayset.Spots.Common;
using DezoPlayset.Spots.Vehicles;
using DezoPlayset.Time;
using DezoTouch;

namespace Tests.Playset;

/// <summary>Whatever a child touches in the meadow gives way, and is heard.</summary>
public sealed class AnswerTests : PackedPlayset
{
    [Fact]
    public void Whatever_is_touched_answers_in_the_same_frame()
    {
        Rest();
        using SoundRecording recording = new(Session);
        Stretchable ball = Pieces["ball"].FindBelow<Stretchable>()!;
        SceneObject handle = HandleOf("hut-door");
        Stretchable door = handle.Parent!.FindBelow<Stretchable>()!;
        Finger(1, FingerPhase.Began, At("ball"));
        Finger(2, FingerPhase.Began, handle.Transform.Position.AsVector2());
        Tick();
        // One frame after the touch both are already squeezed below their resting scale of 1.
        Assert.InRange(ball.StretchScale, 0.9f, 0.97f);
        Assert.InRange(door.StretchScale, 0.9f, 0.99f);
        Finger(1, FingerPhase.Ended, At("ball"));
        Finger(2, FingerPhase.Ended, door.Position);
        Tick(60);
        // The two deviations are added and must stay below 0.002 together: 1.0005 and 0.999 give
        // 0.0015 and pass.
        Assert.Equal((1, 1), (ball.StretchScale, door.StretchScale), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.002f);
        string[] heard = [.. recording.Heard.Select(sound => sound.Clip)];
        Assert.Contains(heard, name => name.Contains("door-latch"));

        // Grabbed again and again it never sounds the same twice.
        for (int i = 0; i < 8; i++)
            Carry(1, 30, At("ball"), At("ball"));
        heard = [.. recording.Heard.Select(sound => sound.Clip).Where(name => name.Contains("grab"))];
        // The first touch above and the eight carries make nine. Zipped with itself shifted by
        // one, the list gives eight pairs of neighbours, and none may be equal.
        Assert.Equal(9, heard.Length);
        Assert.DoesNotContain(heard.Zip(heard[1..]), pair => pair.First == pair.Second);
    }

    [Fact]
    public void Toys_speak_in_their_own_way()
    {
        Rest();
        Arrange(("drum", 10), ("rabbit", 11.2f), ("kite", 12.4f), ("bear", 4.2f), ("cushion", 5.4f));
        List<string> heard = [];
        Session.Sound.Began += source => heard.Add(source.Clip!.Name);
        // The list is emptied first, so only clips that begin while play runs are judged. It is
        // enough that one of them starts with the given word, so "drum" accepts any voice of the
        // drum.
        bool Hears(string sound, Action play)
        {
            heard.Clear();
            play();
            return heard.Exists(name => name.StartsWith(sound, StringComparison.Ordinal));
        }

        // A drum has three voices, and plays one for whatever falls on it.
        Vector2 drum = At("drum");
        Assert.True(Hears("drum-low", () => Carry(1, 20, drum, drum)));
        Assert.True(Hears("drum-high", () => Carry(1, 20, drum + new Vector2(0.45f, 0), drum + new Vector2(0.45f, 0))));
        Assert.True(Hears("drum", () => Carry(1, 20, At("ball"), drum + new Vector2(0, 2), drum + new Vector2(0, 0.9f), drum + new Vector2(0, 0.9f))));
        Assert.True(Pieces["drum"].Socket!.Contains(Pieces["ball"]));

        // Thrown, a ball is round until it comes down.
        Stretchable ball = Pieces["ball"].FindBelow<Stretchable>()!;
        // Six frames for this way give the ball its speed. The loop below checks its shape while
        // it is in the air, moving down and above -2, and ends as soon as one of these no longer
        // holds.
        Carry(1, 6, At("ball"), At("ball") + new Vector2(0.5f, 2.5f));
        Tick(12);
        for (int frame = 0; HomeOf(Pieces["ball"]) == "air" && Pieces["ball"].Moveable!.Velocity.Y < 0 && At("ball").Y > -2; frame++, Tick())
            Assert.Equal(1, ball.StretchScale, 0.03f);

        // The lid of a teapot rattles on a head, too, when whoever wears it is shaken; held still, it pours.
        // At the side of the screen the view would follow.
        Projector.ParallaxPosition = new(View + 2.4f, 0);
        Rest();
        // These places are read after the view has moved and come to rest, since older ones would
        // miss the pieces.
        Vector2 pot = At("teapot") + new Vector2(0, -0.3f), head = At("rabbit") + new Vector2(0, 1.2f);
        Assert.True(Hears("teapot-pour", () => Carry(1, 40, pot, pot + new Vector2(0, 2), head + new Vector2(0, 1), head, head)));
        Assert.True(Pieces["rabbit"].Socket!.Contains(Pieces["teapot"]));
        Tick(60);
        Vector2 rabbit = At("rabbit") - new Vector2(0, 0.4f);
        Assert.True(Hears("teapot-lid", () => Carry(1, 5, rabbit, rabbit + new Vector2(0.8f, 1), rabbit + new Vector2(-0.8f, 1), rabbit + new Vector2(0.8f, 1))));
    }

    [Fact]
    public void An_umbrella_stays_open_above_whoever_carries_it_on_the_head()
    {
        Rest();
        Arrange(("umbrella", 10), ("rabbit", 11.2f));
        Projector.ParallaxPosition = new(View + 2.4f, 0);
        Rest();
        SceneObject open = Pieces["umbrella"].FindBelow<Unfold>()!.Gesture!;
        Assert.False(open.IsActive);
        // The piece is lifted by 2 first, then brought in from above. The last place is given
        // twice, so that the finger is still when it lets go.
        void Put(string piece, float x, float y) => Carry(1, 20, At(piece), At(piece) + new Vector2(0, 2), new(x, y + 1), new(x, y), new(x, y));

        Put("umbrella", At("rabbit").X, At("rabbit").Y + 2);
        Tick(200);
        Assert.True(Pieces["rabbit"].Socket!.Contains(Pieces["umbrella"]) && open.IsActive);
        Put("umbrella", At("rabbit").X + 2, At("rabbit").Y);
        Tick(200);
        Assert.False(open.IsActive);
    }

    /// <summary>Each thing is touched where nothing lies over it: at once something there gives way in one piece, or flies up, and is heard.</summary>
    [Fact]
    public void Nothing_in_the_meadow_is_deaf_or_comes_apart()
    {
        int sounds = 0;
        Session.Sound.Began += _ => sounds++;
        // Things that were tried are skipped in later views. One without an open place is not
        // added, so another view can still reach it.
        HashSet<Component> tried = [];
        List<string> deaf = [], torn = [];
        for (float view = -12.8f; view <= 12.8f; view += 5.12f)
        {
            Projector.ParallaxPosition = new(view, 0);
            Rest();
            // The viewer looks along growing Z, so sorting by falling Z puts the farthest first.
            // Whatever follows a thing in the array lies before it, which is what FindOpenPlace
            // needs.
            MeshFilter[] drawn = [.. Projector.FindAllBelow<MeshFilter>().Where(IsSeen).OrderBy(static thing => -thing.Transform.Position.Z)];
            Seam[] seams = FindSeams(drawn);
            for (int i = 0; i < drawn.Length; i++)
            {
                if (tried.Contains(drawn[i]) || FindOpenPlace(drawn[i], drawn[(i + 1)..]) is not { } place)
                    continue;
                tried.Add(drawn[i]);
                int before = sounds;
                // The widths are taken anew before each touch, so that a shift left by an earlier
                // one isn't blamed on this thing. A seam is torn when it grows by more than 0.1
                // from here.
                float[] widths = [.. seams.Select(static seam => seam.Width)];
                // A neighbour within reach may answer for the thing, so everything near the place
                // is watched, not just what was touched.
                bool gives = Answers([.. Projector.FindAllBelow<MeshFilter>().Where(thing => IsNear(thing, place))], () => Finger(1, FingerPhase.Began, place));
                if (sounds == before)
                    deaf.Add($"{drawn[i].Name} is silent at {place + new Vector2(View, 0)}");
                if (!gives)
                    deaf.Add($"{drawn[i].Name} keeps still at {place + new Vector2(View, 0)}");
                torn.AddRange(seams.Where((seam, at) => seam.Width - widths[at] > 0.1f).Select(seam => $"{seam.One.Name} comes off {seam.Other.Name} when {drawn[i].Name} is touched").Distinct());
                Finger(1, FingerPhase.Ended, place);
                Tick(25);
                if (TimeStateManager.Instance is not { TimeState: TimeState.Night } time)
                    continue;
                // Whoever sleeps lies elsewhere than he stood.
                time.SetTime(TimeState.Day);
                Tick(150);
            }
        }
        // Without a lower bound on the tries, a sweep that touched nothing would leave both lists
        // empty and pass.
        Assert.True(tried.Count > 150);
        Assert.True(deaf.Count == 0, string.Join('\n', deaf));
        Assert.True(torn.Count == 0, string.Join('\n', torn));
    }

    /// <summary>A place where a part of a drawing lies on another one, as each of them sees it.</summary>
    readonly record struct Seam(MeshFilter One, Vector3 Place, MeshFilter Other, Vector3 OtherPlace)
    {
        /// <summary>
        /// Both local points stood for the same scene point when the seam was found, so the width
        /// began at about 0. If one part then moves 0.15 aside and the other stays, it is 0.15.
        /// Depth doesn't count.
        /// </summary>
        public float Width => Vector2.Distance(One.Transform.ToScenePoint(Place).AsVector2(), Other.Transform.ToScenePoint(OtherPlace).AsVector2());
    }

    /// <summary>Finds where parts of one thing lie on each other. Their names begin with the same word.</summary>
    Seam[] FindSeams(MeshFilter[] drawn)
    {
        const int Step = 5;
        List<Seam> seams = [];
        // In the layers before the ground and behind it, each thing is one piece. Sails turn, and drops fall.
        foreach (IGrouping<string, MeshFilter> thing in drawn.Where(part => part.FindAbove<ParallaxTransform>() == Projector.Find<ParallaxTransform>()
            && part.FindAbove<Piece>() is null && part.FindAbove<Spinner>() is null && part.FindAbove<Raindrop>() is null).GroupBy(static part => part.Name.Split('-')[0]))
        {
            // Each pair comes in both orders, because just the corners of the first are looked up
            // on the second. A small part within a large one may cover none of the large one's
            // corners, but its own lie on it.
            foreach ((MeshFilter one, MeshFilter other) in thing.SelectMany(one => thing.Where(other => other != one).Select(other => (one, other))))
            {
                ReadOnlySpan<Vector3> corners = one.SharedMesh!.Vertices;
                for (int i = 0; i < corners.Length; i += Step)
                {
                    Vector3 place = one.Transform.ToScenePoint(corners[i]);
                    // The corner is kept in the local space of both parts, so that each carries
                    // its own copy along when it moves.
                    if (Covers(other, place.AsVector2()))
                        seams.Add(new(one, corners[i], other, other.Transform.ToLocalPoint(place)));
                }
            }
        }
        return [.. seams];
    }

    /// <summary>Whoever rides moves anyway, and hides that the vehicle is deaf.</summary>
    [Fact]
    public void Vehicles_give_way_wherever_they_are_touched()
    {
        const float Step = 0.4f;
        int tried = 0;
        List<string> deaf = [];
        foreach (VehicleDriver vehicle in Projector.FindAllBelow<VehicleDriver>())
        {
            // Positions count from the middle of the view, so adding View gives the place in the
            // meadow. Something at 1.5 while the view is at 3 is centred by 4.5, unless the end at
            // 12.8 comes first.
            Projector.ParallaxPosition = new(Math.Clamp(vehicle.Transform.Position.X + View, -12.8f, 12.8f), 0);
            Rest();
            MeshFilter[] drawn = [.. Projector.FindAllBelow<MeshFilter>().Where(IsSeen).OrderBy(static thing => -thing.Transform.Position.Z)];
            MeshFilter[] firm = [.. drawn.Where(static thing => thing.FindAbove<Piece>() is null)];
            for (float x = -1.8f; x < 1.9f; x += Step)
            {
                for (float y = 0.3f; y < 1.6f; y += Step)
                {
                    Vector2 place = vehicle.Transform.Position.AsVector2() + new Vector2(x, y);
                    // The last thing in the order that covers the place is the one in front.
                    // Places are left out where that is a piece, belongs to something other than
                    // this vehicle, or doesn't exist.
                    if (Array.FindLast(drawn, thing => Covers(thing, place)) is not { } touched || !firm.Contains(touched) || touched.FindAbove<VehicleDriver>() != vehicle)
                        continue;
                    tried++;
                    // Where a finger finds somebody or something on the vehicle, that answers.
                    bool gives = Answers([.. firm.Where(thing => IsNear(thing, place))], () => Finger(1, FingerPhase.Began, place));
                    if (!Pieces.Values.Any(static piece => piece.Grabbable!.IsGrabbed))
                    {
                        if (!gives)
                            deaf.Add($"{touched.Name} keeps still at {new Vector2(x, y)}.");
                        // Between what sticks out above, fingers find what is behind.
                        if ((y < 1.4f || touched.Name == "raft-sail") && !vehicle.Find<Grabbable>()!.IsGrabbed)
                            deaf.Add($"{touched.Name} can't be pulled at {new Vector2(x, y)}.");
                    }
                    // The finger is lifted and 25 frames pass before the next point, so that one
                    // touch doesn't run into another.
                    Finger(1, FingerPhase.Ended, place);
                    Tick(25);
                }
            }
        }
        Assert.True(tried > 30);
        Assert.True(deaf.Count == 0, string.Join('\n', deaf));
    }

    /// <summary>Whether they are open or shut, and also what is beside them.</summary>
    [Fact]
    public void Doors_and_shutters_can_be_taken_wherever_they_are_seen()
    {
        const float Step = 0.12f;
        // With all pieces stashed, none of them can stand before a door or be grabbed in its
        // stead.
        foreach (Piece piece in Pieces.Values)
            PieceManager.Instance!.StashPiece(piece);
        PanelLeaf[] leaves = Scene.FindAllAnywhere<PanelLeaf>();
        Grabbable sails = Scene.FindAnywhere<Spinner>()!.Find<Grabbable>()!;
        int tried = 0;
        HashSet<string> deaf = [];
        // Doors are tapped after every round, the other leaves after rounds 1 and 3 only. Counting
        // a tapped state as 1, doors and shutters go through 0 0, 1 0, 0 1 and 1 1, and the last
        // taps bring both back to 0 0.
        for (int round = 0; round < 4; round++)
        {
            // The grid for each leaf is laid out once, but every touch may move a panel. These
            // places are restored after each one, with the velocity cleared, or the next points
            // would miss the picture.
            Vector2[] places = [.. leaves.Select(static leaf => leaf.Panel!.Moveable!.LocalPosition)];
            foreach (PanelLeaf leaf in leaves)
            {
                Projector.ParallaxPosition = new(Math.Clamp(View + leaf.Transform.Position.X, -12.8f, 12.8f), 0);
                Tick(60);
                MeshFilter[] drawn = [.. Projector.FindAllBelow<MeshFilter>().Where(IsSeen).OrderBy(static thing => -thing.Transform.Position.Z)];
                MeshFilter picture = leaf.Find<MeshFilter>()!;
                Bounds box = picture.SharedMesh!.Bounds.Transformed(picture.Transform.LocalToScene);
                for (float x = box.Min.X + Step / 2; x < box.Max.X; x += Step)
                {
                    for (float y = box.Min.Y + Step / 2; y < box.Max.Y; y += Step)
                    {
                        // The box is larger than what can be seen of the leaf, so points count
                        // just where its own picture is in front.
                        if (Array.FindLast(drawn, thing => Covers(thing, new(x, y))) != picture)
                            continue;
                        tried++;
                        Finger(1, FingerPhase.Began, new(x, y));
                        Tick();
                        // Two shutters go together, and a finger between the sails means them.
                        if (!sails.IsGrabbed && !leaves.Any(other => other.Panel!.Grabbable!.IsGrabbed && GroupOf(other) == GroupOf(leaf)))
                            deaf.Add($"{GroupOf(leaf)} {(leaf.Panel!.Progress > 0.5f ? "right" : "left")}: {new Vector2(x, y) - box.Center.AsVector2()}");
                        Finger(1, FingerPhase.Ended, new(x, y));
                        Tick();
                        // The tap has sent it away.
                        foreach ((PanelLeaf moved, Vector2 place) in leaves.Zip(places))
                            (moved.Panel!.Moveable!.Velocity, moved.Panel.Moveable.LocalPosition) = (default, place);
                        Tick(10);
                    }
                }
            }
            // Until each has been open and shut beside the others.
            foreach (PanelLeaf leaf in leaves.Where(leaf => round % 2 == 1 || GroupOf(leaf).EndsWith("door", StringComparison.Ordinal)))
                leaf.Panel!.ApplyTap();
            // The tapped panels get 120 frames to slide before their new places are noted.
            Tick(120);
        }
        Assert.True(tried > 300);
        Assert.True(deaf.Count == 0, string.Join('\n', deaf));

        // All are as they were. Between the shutters, nobody looks out.
        MeshRenderer window = Scene.FindAllAnywhere<MeshRenderer>().Single(static drawn => drawn.Name == "hut-window-room");
        Projector.ParallaxPosition = new(-12.8f, 0);
        Tick(60);
        Finger(1, FingerPhase.Began, window.Bounds.Center.AsVector2());
        Tick();
        Assert.True(leaves.Single(static leaf => leaf.SceneObject.Parent!.Name == "hut-shutter-left").Panel!.Grabbable!.IsGrabbed);

        // "hut-shutter-left" and "hut-shutter-right" both become "hut-shutter", so grabbing either
        // one counts for both.
        static string GroupOf(PanelLeaf leaf) => leaf.SceneObject.Parent!.Name.Replace("-left", "").Replace("-right", "");
    }

    /// <summary>Whatever stands before it, and however large the boxes are in which fingers find things.</summary>
    [Fact]
    public void A_finger_takes_what_it_sees()
    {
        // A point is tried if the places 0.13 to its left, right, top and bottom show the same
        // thing, which leaves out outlines where a neighbour may rightly be taken.
        const float Step = 0.1f, Edge = 0.13f;
        Rest();
        int tried = 0;
        Dictionary<string, int> wrong = [];
        for (float view = -12.8f; view <= 12.8f; view += 3.2f)
        {
            Projector.ParallaxPosition = new(view, 0);
            Tick(60);
            // Here the nearest comes first, the reverse of the other sweeps, so Seen takes the
            // first match and not the last.
            MeshRenderer[] drawn = [.. Projector.FindAllBelow<MeshRenderer>()
                .Where(static part => part.IsVisible && !part.Name.EndsWith("-shadow", StringComparison.Ordinal)).OrderBy(static part => part.Transform.Position.Z)];
            // No finger is put down in this test. The areas keep the order of the bindings, and
            // the first one hit counts as the one that takes the finger, so that order matters.
            TouchArea[] areas = [.. TouchDispatcher.Instance!.SingleTouchHandler.Bindings
                .Select(static binding => binding.Observer).OfType<TouchArea>().Where(static area => area.Find<TouchAreaGrabber>() is not null)];
            for (float x = -1.6f; x < 1.6f; x += Step)
            {
                for (float y = -3.4f; y < 1; y += Step)
                {
                    Vector2 place = new(x, y);
                    if (Seen(place) is not { } expected || ((Vector2[])[new(Edge, 0), new(-Edge, 0), new(0, Edge), new(0, -Edge)]).Any(aside => Seen(place + aside) != expected))
                        continue;
                    tried++;
                    // HitTest is given a point on the screen, while the grid is laid out in the
                    // scene.
                    Vector3 finger = Camera.Main!.SceneToScreen(place.AsVector3());
                    Grabbable? taken = areas.FirstOrDefault(area => area.HitTest(finger))?.Find<TouchAreaGrabber>()!.Grabbable;
                    // Equal mistakes are counted under one key, so a thing that is wrong at many
                    // points gives one line in the report.
                    if (taken != expected)
                        wrong[$"{expected.Name}: {taken?.Name}"] = wrong.GetValueOrDefault($"{expected.Name}: {taken?.Name}") + 1;
                }
            }

            // Just the nearest part is asked, so a thing that can't be grabbed hides what is
            // behind it and gives null. A Grabbable with the projector below it holds the whole
            // scenery, and gives null too.
            Grabbable? Seen(Vector2 place) => drawn.FirstOrDefault(part => Covers(part, place))?.FindAbove<Grabbable>() is { } thing && thing.FindBelow<ParallaxProjector>() is null ? thing : null;
        }
        Assert.True(tried > 1000, $"{tried}");
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>Whether any of them changes its way within a twentieth of a second, or something flies up. What sways by itself just goes on.</summary>
    bool Answers(MeshFilter[] things, Action touch)
    {
        // Two frames before the touch show how far each corner moves per frame, and later frames
        // are measured against that. A corner at 1.00 and then 1.01 is expected at 1.02; at 1.025
        // it is off by 0.005, more than the allowed 0.002, and counts as an answer. The pair then
        // moves on by one frame, so slow changes in a sway are followed.
        Vector2[] first = Corners(things);
        Tick();
        Vector2[] second = Corners(things);
        int flying = CountParticles();
        touch();
        for (int frame = 0; frame < 3; frame++)
        {
            Tick();
            Vector2[] third = Corners(things);
            if (CountParticles() > flying || third.Where((corner, at) => Vector2.Distance(corner - second[at], second[at] - first[at]) > 0.002f).Any())
                return true;
            (first, second) = (second, third);
        }
        return false;
    }

    static int CountParticles() => Scene.FindAllAnywhere<ParticleSystem>().Sum(static system => system.Count);

    /// <summary>
    /// Two opposite corners per thing are enough to notice shifting and stretching. A thing without
    /// a mesh still yields two points, so the indices stay the same from frame to frame.
    /// </summary>
    static Vector2[] Corners(MeshFilter[] things) => [.. things.SelectMany(static thing => (IEnumerable<Vector3>)[thing.SharedMesh?.Bounds.Min ?? default, thing.SharedMesh?.Bounds.Max ?? default],
        static (thing, corner) => thing.Transform.ToScenePoint(corner).AsVector2())];

    static bool IsSeen(MeshFilter thing)
    {
        // A tint with an alpha of 0 anywhere above hides the thing as well, so the whole chain of
        // parents is searched.
        for (Transform? at = thing.Transform; at is not null; at = at.Parent)
        {
            if (at.Find<Tint>() is { Color.A: 0 })
                return false;
        }
        // A determinant of 0 means that some scale has flattened the thing to nothing.
        return thing.SharedMesh is not null && thing.Transform.LocalToScene.GetDeterminant() != 0 && !thing.Name.EndsWith("-shadow", StringComparison.Ordinal);
    }

    /// <summary>
    /// The box is checked first, as it is cheaper than the mesh: Clamp returns the place unchanged
    /// if it lies inside or on the edge. Then a ray from Z -1000 to 1000 has to hit the mesh
    /// itself, so holes and empty corners don't count.
    /// </summary>
    static bool Covers(MeshFilter thing, Vector2 place) =>
        thing.SharedMesh is { } mesh && mesh.Bounds.Transformed(thing.Transform.LocalToScene) is var box && Vector2.Clamp(place, box.Min.AsVector2(), box.Max.AsVector2()) == place
        && mesh.IsHitBy(new Ray(new(place, -1000), Vector3.UnitZ), thing.Transform.LocalToScene, 2000, out _);

    /// <summary>A finger that misses something by a little means it.</summary>
    static bool IsNear(MeshFilter thing, Vector2 place) =>
        thing.SharedMesh?.Bounds.Transformed(thing.Transform.LocalToScene) is { } box && Vector2.Distance(place, Vector2.Clamp(place, box.Min.AsVector2(), box.Max.AsVector2())) < 0.6f;

    /// <summary>A place in the picture where the thing is seen.</summary>
    static Vector2? FindOpenPlace(MeshFilter thing, MeshFilter[] before)
    {
        const int Tries = 25;
        if (thing.SharedMesh is not { } mesh)
            return null;
        int triangles = mesh.Indices.Length / 3;
        for (int i = 0; i < Tries && i < triangles; i++)
        {
            // The tries are spread evenly over the mesh. Of 100 triangles, try 3 takes triangle
            // 12, whose indices begin at 36; with 25 or fewer, each triangle gets its turn. The
            // middle of a triangle lies on the mesh, which the middle of its box may not.
            int at = i * triangles / Math.Min(Tries, triangles) * 3;
            Vector3 middle = (mesh.Vertices[mesh.Indices[at]] + mesh.Vertices[mesh.Indices[at + 1]] + mesh.Vertices[mesh.Indices[at + 2]]) / 3;
            Vector2 place = thing.Transform.ToScenePoint(middle).AsVector2();
            // The place must also lie a little inside the screen, where a finger can reach it.
            if (Math.Abs(place.X) < HalfWidth - 0.2f && Math.Abs(place.Y) < 3.8f && !before.Any(other => Covers(other, place)))
                return place;
        }
        return null;
    }
}
