using Content.App;
using Content.Sky.Places;
using DezoApp;
using Quillory.Triggers;

namespace Content.Sky;

/// <summary>Those who only live in the land, and answer whoever touches them.</summary>
static class Faces
{
    /// <summary>How the names of their parts end, and what each says.</summary>
    static readonly (string Part, string Sound)[] s_Faces =
        [
            ("-sail", "kite"), ("-sheep", "cloud-squish"), ("-mouse", "voice-squeaky-hello"), ("snail-body", "voice-soft-hello"), ("-hare", "voice-rabbit-hello"),
            ("-rider", "voice-squeaky-giggle"), ("-bird", "voice-bird-hello"), ("-bird-1", "voice-bird-hello"), ("-bird-2", "voice-bird-giggle"),
            ("caterpillar-1", "voice-soft-hello"), ("caterpillar-2", "voice-soft-hello"),
            ("-bee-1", "voice-hummed-hello"), ("-bee-2", "voice-hummed-giggle"), ("-bee-3", "voice-hummed-hello"),
            ("-chick-1", "voice-bird-hello"), ("-chick-2", "voice-bird-giggle"), ("-chick-3", "voice-bird-hello"),
        ];

    /// <summary>Lets all who are drawn into a thing on stage answer.</summary>
    public static void Greet(SceneObject drawn)
    {
        foreach (Transform part in drawn.FindAllBelow<Transform>())
        {
            foreach ((string face, string sound) in s_Faces)
            {
                if (part.Name.EndsWith(face, StringComparison.Ordinal))
                    Greet(part.SceneObject, sound);
            }
        }
    }

    /// <summary>Lets somebody bounce and say something when a finger touches him. It isn't for the flyer then, which would come and hide him.</summary>
    public static void Greet(SceneObject face, string sound) => Greet(face, sound, touched: face);

    /// <summary>Does the same for somebody who plays when the flyer comes or a finger calls, and takes no notice of fingers while the flyer is still there.</summary>
    public static void GreetBetweenPlays(Site site, string sound) => Greet(site.Places, sound, touched: Author.Object("Face", site.Root.Parent));

    static void Greet(SceneObject face, string sound, SceneObject touched) => Listen(face.Bounces(20).Says(sound), touched);

    /// <summary>Lets somebody who has an answer give it when a finger touches him.</summary>
    /// <param name="touched">What notices the finger. Colliders below it would count, too.</param>
    public static void Listen(SceneObject face, SceneObject touched)
    {
        Author.Add<TouchTrigger>(touched).Drawing = face.Transform;
        Author.Add<TouchReply>(touched).Answer = face.Find<TouchAnswer>();
    }
}
