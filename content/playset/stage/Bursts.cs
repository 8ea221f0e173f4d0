using DezoPlayset.Effects;
using DezoPlayset.Sockets;
using Packer;

namespace Content.Playset;

/// <summary>What flies up for a moment when something happens: dust, splinters, stars, leaves.</summary>
static class Bursts
{
    const string Templates = "bursts";

    /// <summary>How each kind of particles is made, and how large it is beside a toy.</summary>
    static readonly Dictionary<string, (Func<Workbench, SceneObject> Make, float Size)> s_Kinds = new()
    {
        ["Dust"] = (Effects.Dust, 0.6f), ["Splinters"] = (Effects.Splinters, 0.8f), ["Stars"] = (Effects.Stars, 0.5f), ["Shower"] = (Effects.Shower, 1), ["Welcome"] = (Effects.Stars, 1.1f),
    };

    /// <summary>Adds particles of that kind, which somebody has to play.</summary>
    /// <param name="place">Seen from the object, in front of all that lies on it so far.</param>
    public static ParallaxParticles Add(Workbench bench, PlaysetStage stage, SceneObject on, string kind, Vector2 place)
    {
        SceneObject source = PlaysetStage.AddLayer(kind, on, place);
        ParallaxParticles particles = Author.Add<ParallaxParticles>(source);
        particles.ParticleSystem = TemplateOf(bench, stage, kind);
        return particles;
    }

    /// <summary>Lets a piece that comes down hard raise dust from the ground; one of wood or tin loses some splinters of paint.</summary>
    public static void OnLanding(Workbench bench, PlaysetStage stage, SceneObject piece, float hang, string landSound)
    {
        ParallaxParticles particles = Add(bench, stage, piece, landSound is "land-wood" or "land-metal" ? "Splinters" : "Dust", new(0, -hang));
        ParticlesOnLanding landing = Author.Add<ParticlesOnLanding>(particles.SceneObject);
        (landing.ParallaxParticles, landing.HardSpeed) = (particles, 0.19f);
    }

    /// <summary>Gives particles of that kind to whatever comes into the socket, which takes them along.</summary>
    public static void GiveTo(Workbench bench, PlaysetStage stage, Socket socket, string kind)
    {
        ParticleGiver giver = Author.Add<ParticleGiver>(socket.SceneObject);
        (giver.OnAttach, giver.AddToFront) = (ParticleGiver.TriggerType.Give, true);
        giver.ParallaxParticles = Author.Add<ParallaxParticles>(Author.Object($"gift of {kind}", socket.SceneObject));
        giver.ParallaxParticles.ParticleSystem = TemplateOf(bench, stage, kind);
    }

    /// <summary>The particle system of that kind, one for the whole playset. It sleeps.</summary>
    public static ParticleSystem TemplateOf(Workbench bench, PlaysetStage stage, string kind)
    {
        SceneObject templates = stage.Root.FindChild(Templates) ?? Author.Object(Templates, stage.Root);
        templates.IsActive = false;
        if (templates.FindChild(kind) is { } known)
            return known.Find<ParticleSystem>()!;
        (Func<Workbench, SceneObject> make, float size) = s_Kinds[kind];
        SceneObject made = make(bench);
        made.Transform.SetParent(templates.Transform, keepScenePosition: false);
        made.Transform.LocalScale = new(size, size, 1);
        return made.Find<ParticleSystem>()!;
    }
}
