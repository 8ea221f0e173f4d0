/*
 * Checks that imprecise touches do what they seem to: a toy held over a small opening goes in, a
 * finger in the corner of one touch area reaches the piece behind, and a voice doesn't repeat
 * itself at once. Furnish builds a shrunken room with one opening, and AddTallToy and PutBefore
 * bring toys to it by finger. The touch areas and voices are tested on objects of their own.
 */
using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using DezoTouch;

namespace Tests.Playset;

/// <summary>A small hand doesn't aim well, and means what it sees.</summary>
public sealed class SmallHandTests : Playground
{
    /// <summary>
    /// Set by Furnish; its socket is the room that takes the toy.
    /// </summary>
    CatchInFront m_Opening = null!;

    /// <summary>A far house, in which everybody is small.</summary>
    private protected override void Furnish(PlaysetStage stage)
    {
        SceneObject room = stage.AddLayer("room", new(0, 1));
        Stacks.AddPlace(room).Scale = 0.3f;
        m_Opening = Author.Add<CatchInFront>(room);
        m_Opening.AcceptorPriority = (int)AcceptorOrder.SmallOpening;
        // The room stands at a height of 1, so the middle of the opening comes to (0, 1.3), where
        // the tests aim.
        m_Opening.Center = new(0, 0.3f);
        m_Opening.Extents = new(0.5f);
    }

    /// <summary>Three units high, so its feet are far below whatever it covers.</summary>
    Piece AddTallToy(string name, Vector2 place)
    {
        Piece toy = AddToy(name, place);
        (toy.Find<TouchArea>()!.Center, toy.Find<TouchArea>()!.Extents) = (new(0, 1.5f), new(0.5f, 1.5f));
        // Falls to the floor first, so a drag starts from rest.
        Until("it stands", () => Floor.Contains(toy));
        return toy;
    }

    void PutBefore(Piece toy, Vector2 middle)
    {
        // The toy's origin is at its feet and it is three high, so this is the middle of its body.
        Vector2 from = toy.Moveable!.Position + new Vector2(0, 1.5f);
        Draw(1, from, middle, 30);
        Tick(60);
        // Meanwhile it hangs by its origin.
        Vector2 missing = middle - toy.Find<TouchArea>()!.Bounds.Center.AsVector2();
        // Moves the finger by what the middle of the body is off its goal. If it hangs 1.5 too
        // high, missing is (0, -1.5) and the finger goes down by as much; the toy follows and then
        // covers the goal.
        Carry(1, middle, middle + missing, 20);
        Tick(40);
        Lift(1, middle + missing);
        Tick(100);
    }

    [Fact]
    public void Whoever_covers_an_opening_goes_in()
    {
        Socket room = m_Opening.Socket!;
        Piece toy = AddTallToy("tall", new(-4, Ground)), other = AddTallToy("other", new(4, Ground));
        // Too far to the side: one wide, the toy reaches from 0.7 to 1.7 and falls back to the
        // floor. At 0.3, below, it reaches from -0.2 to 0.8 and goes in.
        PutBefore(toy, new(1.2f, 1.3f));
        Assert.True(Floor.Contains(toy));
        PutBefore(toy, new(0.3f, 1.2f));
        Assert.True(room.Contains(toy));
        // There is room for one.
        PutBefore(other, new(0, 1.3f));
        Assert.False(room.Contains(other));
    }

    [Fact]
    public void In_the_empty_corner_of_a_piece_a_finger_means_what_lies_behind()
    {
        // The tall area spans x -1 to 1 and y -2 to 2, the small one x 0.4 to 1.4 and y 1.1 to
        // 2.1, so they overlap in the tall one's upper right corner. There the small one wins; in
        // the left corner, with nothing behind, the tall one still answers. Nearer the middle, at
        // (0.6, 1.4), both do.
        PieceTouchArea tall = AddArea(new(0, 0), new(1, 2)), small = AddArea(new(0.9f, 1.6f), new(0.5f));
        Assert.Equal("small", Touched(new(0.9f, 1.7f)));
        Assert.Equal("tall", Touched(new(-0.9f, 1.7f)));
        Assert.Equal("tall small", Touched(new(0.6f, 1.4f)));
        // One that is switched off no longer takes the corner from the tall one.
        small.IsEnabled = false;
        Assert.Equal("tall", Touched(new(0.9f, 1.7f)));

        string Touched(Vector2 place)
        {
            // HitTest wants a point on the screen, so this uses the camera that AddArea gives to
            // the areas.
            Vector3 point = Camera.SceneToScreen(place.AsVector3());
            return string.Join(' ', new[] { tall.HitTest(point) ? "tall" : null, small.HitTest(point) ? "small" : null }.OfType<string>());
        }
    }

    PieceTouchArea AddArea(Vector2 center, Vector2 extents)
    {
        PieceTouchArea area = Add(Root, "piece").Add<PieceTouchArea>();
        area.Camera = Camera;
        // The object draws nothing, so the given centre and extents have to count.
        area.UseRendererBounds = false;
        area.Center = center;
        area.Extents = extents;
        return area;
    }

    [Fact]
    public void No_voice_says_the_same_twice_in_a_row()
    {
        FaceExpression face = new();
        // Without voiceovers there is an answer, but its clip is null.
        Assert.Null(face.NextAudio().AudioClip);
        face.Voiceovers = [.. Enumerable.Range(1, 3).Select(static take => new AudioClipWithVolume(SoundClip.FromSamples($"{take}", new float[10])))];
        // Sixty draws from three clips, so that each comes up and a repetition would hardly stay
        // unseen.
        string[] heard = [.. Enumerable.Range(0, 60).Select(_ => face.NextAudio().AudioClip!.Name)];
        Assert.Equal(3, heard.Distinct().Count());
        // Pairs each name with the next one, 59 pairs in all.
        Assert.DoesNotContain(heard.Zip(heard[1..]), static pair => pair.First == pair.Second);
    }
}
