/*
 * Measures how much of each touchable thing's drawn surface answers a touch at the place where it
 * appears on the screen. For each scene the test can reach, it checks the touch areas and then the
 * triggers; ShareOf weighs their mesh triangles by size and asks the given hit test about each.
 * Whatever falls short is collected, so one run reports it all.
 */
using DezoPlayset.Core;
using DezoTouch;
using Quillory;
using Quillory.Triggers;

namespace Tests.AppShell;

/// <summary>A small finger means what it sees, and comes down anywhere on it.</summary>
public sealed class AimTests : PackedGame
{
    /// <summary>Clouds and the like have a ball or a box inside.</summary>
    const float Most = 0.85f, MostOfRoundThings = 0.7f;

    [Theory, MemberData(nameof(Everywhere))]
    public void What_can_be_touched_answers_wherever_it_is_drawn(string[] way)
    {
        Follow(way);
        List<string> deaf = [];
        void Check(Component thing, Transform drawn, Camera? camera, float least, Func<Vector3, bool> answers)
        {
            // A part that belongs to another touch area is left out, since a touch there is meant
            // for that area. Without a camera there is no place on the screen to ask about, and
            // the thing is skipped.
            if (camera is not null && ShareOf(drawn, place => answers(camera.SceneToScreen(place)), part => part.FindAbove<TouchArea>() is { } area && area != thing) is var share && share < least)
                deaf.Add($"Of the {thing.Name} of {thing.Transform.Parent?.Name}, {share:P0} answer.");
        }
        foreach (TouchArea area in Scene.FindAllAnywhere<TouchArea>())
            Check(area, area.Transform, area.Camera, Most, area.HitTest);
        foreach (TouchTrigger trigger in Scene.FindAllAnywhere<TouchTrigger>())
        {
            Camera? camera = trigger.GameController?.CameraController?.Camera;
            // A trigger with no mesh below it is measured by what its parent draws. An answer from
            // the box, the sphere or the drawn picture is enough.
            Check(trigger, trigger.FindBelow<MeshRenderer>() is null ? trigger.Transform.Parent! : trigger.Transform, camera, MostOfRoundThings,
                place => Game.HitTest(trigger.Box, camera, place.X, place.Y) || Game.HitTest(trigger.Sphere, camera, place.X, place.Y) || trigger.IsDrawnAt(place.AsVector2()));
        }
        Assert.True(deaf.Count == 0, string.Join('\n', deaf));
    }

    /// <summary>By area. What has an answer of its own, and what is too small to be seen, isn't counted.</summary>
    static float ShareOf(Transform thing, Func<Vector3, bool> answers, Func<MeshRenderer, bool> isAnother)
    {
        const float Smallest = 0.0001f;
        float all = 0, answering = 0;
        foreach (MeshRenderer part in thing.FindAllBelow<MeshRenderer>())
        {
            if (!part.IsOn || part.SharedMaterial is null || part.Find<MeshFilter>()?.SharedMesh is not { } mesh || part.Name.EndsWith("-shadow", StringComparison.Ordinal)
                || part.FindAbove<PassiveTouchSensor>() is not null || isAnother(part))
                continue;
            for (int i = 0; i < mesh.Indices.Length; i += 3)
            {
                Vector3 a = At(0), b = At(1), c = At(2);
                // The length of the cross product is twice the triangle's area: legs of 3 and 4
                // give 12, not 6. The factor cancels out in the final quotient.
                float size = Vector3.Cross(b - a, c - a).Length();
                all += size;
                // A triangle counts wholly or not at all, by its centre alone.
                answering += answers((a + b + c) / 3) ? size : 0;

                Vector3 At(int corner) => part.Transform.ToScenePoint(mesh.Vertices[mesh.Indices[i + corner]]);
            }
        }
        // With nothing worth counting the share is 1, which passes and also avoids dividing zero
        // by zero.
        return all < Smallest ? 1 : answering / all;
    }
}
