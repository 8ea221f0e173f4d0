using System.Runtime.CompilerServices;
using DezoCore.Depth;
using DezoPlayset.Sockets;

namespace DezoPlayset.Effects;

/// <summary>Gives whatever comes into the socket, or leaves it, an effect of its own, which travels with it.</summary>
public sealed partial class ParticleGiver : SocketCompanion
{
    public enum TriggerType { None = 0, Give = 1 }

    static readonly PerSession<ConditionalWeakTable<Socketable, ParallaxParticles>> s_GivenParticles = new(static () => []);

    [SceneData] public TriggerType OnAttach { get; set; }
    [SceneData] public TriggerType OnDetach { get; set; }

    /// <summary>Whether the effect lies in front of everything on the piece, instead of behind it.</summary>
    [SceneData] public bool AddToFront { get; set; }

    /// <summary>The effect whose template is given.</summary>
    [SceneData] public partial ParallaxParticles? ParallaxParticles { get; set; }

    /// <summary>The effect that each piece has got last, from whichever giver.</summary>
    public static ConditionalWeakTable<Socketable, ParallaxParticles> GivenParticles => s_GivenParticles.Value;

    /// <summary>Gives a piece the effect and plays it. One that has got the same before plays it again.</summary>
    public void GiveSocketableParticles(ISocketable? receiver)
    {
        if (ParallaxParticles is not { } gift)
        {
            Log.Error($"ParticleGiver has null ParallaxParticles: {Name}", this);
            return;
        }
        if (SocketableUtil.GetSocketable(receiver) is not { } piece)
            return;
        if (GivenParticles.TryGetValue(piece, out ParallaxParticles? given) && given.Exists())
        {
            if (given.ParticleSystem == gift.ParticleSystem)
            {
                given.Play();
                return;
            }
            given.SceneObject.Add<GoneWhenPlayed>();
        }
        ParallaxParticles made = Make(gift, piece);
        GivenParticles.AddOrUpdate(piece, made);
        made.Play();
    }

    ParallaxParticles Make(ParallaxParticles gift, Socketable piece)
    {
        SceneObject holder = SceneObject.OffStage($"{gift.ParticleSystem?.Name} particle system from: {Name}");
        Layer layer = holder.Add<Layer>();
        ParallaxParticles made = holder.Add<ParallaxParticles>();
        made.ParticleSystem = gift.ParticleSystem;
        made.DefaultParallaxSpace = gift.DefaultParallaxSpace;
        made.Socketable = piece;
        holder.Transform.SetParent(piece.Transform, keepScenePosition: false);
        if (!AddToFront)
            piece.Layer?.Insert(0, layer);
        return made;
    }

    [ListensTo(nameof(Socket), nameof(Socket.OnDidAttach))]
    void OnSocketed(Socket socket, ISocketable piece)
    {
        if (OnAttach == TriggerType.Give)
            GiveSocketableParticles(piece);
    }

    [ListensTo(nameof(Socket), nameof(Socket.OnDidDetach))]
    void OnUnsocketed(Socket socket, ISocketable piece)
    {
        if (OnDetach == TriggerType.Give)
            GiveSocketableParticles(piece);
    }

    /// <summary>Removes an effect that another one has replaced, once it has played to its end.</summary>
    sealed partial class GoneWhenPlayed : Component
    {
        [Find] partial ParallaxParticles? Effect { get; }

        protected override void Update()
        {
            if (Effect is not { CurrentSystem: not null })
                SceneObject.Destroy();
        }
    }
}
