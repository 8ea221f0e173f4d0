using Content.App;
using DezoApp;
using Packer;
using Packer.Art;

namespace Content.Spring;

/// <summary>One screen of the drawing "spring", from the sky to the flowers in front.</summary>
/// <param name="middle">Where the middle of the screen is in the drawing, in pixels from the left.</param>
sealed class Landscape(Workbench bench, Camera camera, float middle)
{
    /// <summary>How much a wide screen shows to either side of its middle, in scene units.</summary>
    const float Reach = 11;

    /// <summary>The length of the drawing, in scene units.</summary>
    const float Lap = 38.4f;

    /// <summary>How a thing moves by itself, and which sound it makes when it is touched.</summary>
    readonly record struct Life(string Voice, float Degrees = 0, float Seconds = 4, float Bounce = 8);

    static readonly Dictionary<string, Life> s_Lives = new()
    {
        ["round-tree"] = new("leaf-rustle", 0.8f, 5), ["blossom-tree"] = new("petals", 0.6f, 6, 5), ["birch"] = new("leaf-rustle", 1, 4.4f, 5),
        ["treehouse"] = new("door-open", Bounce: 3), ["hollow-a"] = new("voice-bird-giggle", Bounce: 4), ["hollow-b"] = new("voice-hedgehog-giggle", Bounce: 4),
        ["swing-tree"] = new("leaf-rustle", Bounce: 3), ["windmill"] = new("wheel-tick"), ["sheep"] = new("voice-pony-giggle", Bounce: 15),
        ["bush"] = new("voice-rabbit-giggle", Bounce: 10), ["mushroom"] = new("mushroom-bounce", Bounce: 20), ["tulip"] = new("", 3, 2.7f, 20),
        ["daisies"] = new("leaf-rustle", Bounce: 15), ["grass"] = new("leaf-rustle", 2, 3, 15),
    };

    /// <summary>What the tulips sing, from the left.</summary>
    static readonly string[] s_Tones = ["do", "mi", "so", "re", "la"];

    int m_Count, m_Tulips;

    /// <param name="fillSky">Puts things into the sky, behind the hills.</param>
    public void AddTo(SceneObject scene, Action fillSky)
    {
        foreach (ArtPart layer in bench.Drawing("spring").Root.Parts)
        {
            AddLap(layer, scene, 0);
            // It goes on to the left as it ends on the right.
            if (middle / 100 < Reach)
                AddLap(layer, scene, -Lap);
            if (layer.Name == "spring-sky")
                fillSky();
        }
    }

    void AddLap(ArtPart layer, SceneObject scene, float start)
    {
        SceneObject paper = bench.PlaceMesh(layer, scene);
        paper.Transform.LocalPosition = new(start - middle / 100, 4, 0);
        foreach (ArtPart part in layer.Parts)
        {
            // What goes from end to end has no place of its own.
            if (part.Position.X == 0 || Math.Abs(start + part.Position.X - middle / 100) < Reach)
                Add(part, paper);
        }
    }

    void Add(ArtPart part, SceneObject paper)
    {
        string name = NumberedName.WithoutNumber(part.Name)["spring-".Length..];
        if (!s_Lives.TryGetValue(name, out Life life))
        {
            bench.PlaceWhole(part, paper);
            return;
        }
        SceneObject thing = bench.Place(part, paper).Bounces(life.Bounce);
        if (life.Degrees > 0)
            thing.Sway(life.Degrees, life.Seconds + 0.3f * (m_Count % 4), phase: 0.37f * m_Count);
        m_Count++;
        thing.Answers(camera, life.Voice == "" ? "tap" : life.Voice);
        if (life.Voice == "")
            thing.Find<TouchAnswer>()!.Voices = [Author.Asset<SoundClip>($"content/sounds/option-{s_Tones[m_Tulips++ % s_Tones.Length]}.ogg")];
        Enliven(name, part.Name, thing);
    }

    void Enliven(string name, string full, SceneObject thing)
    {
        switch (name)
        {
            case "windmill":
                Swing sails = Author.Add<Swing>(thing.Part($"{full}-sails"));
                sails.Push = 500;
                sails.Stiffness = 1;
                sails.Damping = 0.4f;
                sails.Sway = 30;
                sails.SwaySeconds = 14;
                break;
            case "swing-tree":
                Swing swing = Author.Add<Swing>(thing.Part("spring-swing-swing"));
                swing.Push = 90;
                swing.Stiffness = 9;
                swing.Damping = 0.3f;
                swing.Sway = 6;
                swing.SwaySeconds = 2.6f;
                // In front of the ropes, as whoever holds them.
                bench.PlaceWhole(bench.Drawing("meadow-life")["rabbit-sitting"], thing.Part("spring-swing-seat")).At(new(0, 0.05f), 0.6f);
                break;
            case "treehouse":
                thing.Part($"{full}-pennant").Sway(8, 1.9f);
                thing.Part($"{full}-lantern").Sway(7, 2.3f);
                break;
            case "bush":
                Peep(thing);
                break;
        }
    }

    /// <summary>Lets somebody live in a bush. The eyes close now and then, and the ears come out when the bush is touched.</summary>
    static void Peep(SceneObject bush)
    {
        Transform[] parts = bush.FindAllBelow<Transform>();
        foreach (Transform eyes in parts.Where(static part => part.Name.Contains("-eyes-")))
            Author.Add<Blink>(eyes.SceneObject).Eyes = [.. eyes.Children];
        foreach (Transform ear in parts.Where(static part => part.Name.Contains("-ear-")))
            ear.SceneObject.Sway(5, 1.7f).Bounces(35);
    }
}
