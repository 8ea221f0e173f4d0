using Content.App;
using DezoCrew.Playset;
using DezoCrew.Rigs;
using DezoPlayset.Pieces;
using DezoPlayset.Scene.Restoring;
using DezoPlayset.Sockets;
using DezoPlayset.Stagings;
using Packer;

namespace Content.Playset;

/// <summary>
/// Lets the friends that a child has made live in a playset. Whoever hasn't made any doesn't notice.
/// </summary>
sealed class Guests
{
    readonly Workbench m_Bench;
    readonly PlaysetStage m_Stage;
    readonly Sounds m_Sounds;
    readonly CrewPlaysetSceneCoordinator m_Coordinator;

    /// <param name="places">
    /// Where the friends are when the playset begins, with the x in the scene for a place on a floor. Whoever comes alone has the first place,
    /// so it is one that a child sees at once.
    /// </param>
    public Guests(Workbench bench, PlaysetStage stage, Sounds sounds, params ReadOnlySpan<(Socket Home, float X)> places)
    {
        m_Bench = bench;
        m_Stage = stage;
        m_Sounds = sounds;
        SceneObject crew = Author.Object("crew", stage.Root);
        CrewCharacterFactory factory = Author.Add<CrewCharacterFactory>(Author.Object("factory", crew));
        factory.BaseCharacterTemplate = MakeRoot(crew);
        PlaysetCrewRoster roster = Author.Add<PlaysetCrewRoster>(Author.Object("roster", crew));
        (roster.Factory, roster.Members) = (factory, Kinds.AddList(roster.SceneObject, CrewPieces.Members));
        m_Coordinator = Author.Add<CrewPlaysetSceneCoordinator>(crew);
        m_Coordinator.Roster = roster;
        m_Coordinator.StagingController = stage.Supply.Stagings;
        m_Coordinator.CrewStaging = AddStaging(places);
        m_Coordinator.CrewButton = CrewButton.AddTo(bench, stage.Root);
    }

    /// <summary>Adds the way in for guests, once the playset is complete. Who waits to come in isn't a part of what it remembers.</summary>
    public void Finish()
    {
        m_Coordinator.SceneRestorer = m_Stage.Root.Find<PlaysetSceneRestorer>();
        SceneObject entrance = Author.Object("entrance", m_Coordinator.SceneObject);
        PlaysetCrewPresenter presenter = m_Coordinator.Presenter = Author.Add<PlaysetCrewPresenter>(entrance);
        presenter.HoldingSocket = Author.Add<Socket>(PlaysetStage.AddLayer("waiting", m_Stage.Scenery));
        // New friends fall down to the others.
        presenter.PresentingSocket = m_Stage.Scenery.Part("air").Find<Socket>();
        presenter.HoldDuration = 0.8f;
        presenter.StaggerDuration = 0.7f;
        presenter.SpacingDistance = 1.6f;
        ParticlesOnPresentCrewMember burst = Author.Add<ParticlesOnPresentCrewMember>(entrance);
        burst.Presenter = presenter;
        burst.ParticleSystem = Bursts.TemplateOf(m_Bench, m_Stage, "Welcome");
        burst.Audio = m_Sounds.Takes("presented");
    }

    /// <summary>
    /// Makes the template that every friend is built on here, and the pieces into which its parts go, all of them asleep. Hats are kinds of
    /// the playset as well, so that it can take one for a while and hand it out again.
    /// </summary>
    SceneObject MakeRoot(SceneObject crew)
    {
        SceneObject templates = Author.Object("templates", crew), root = Crew.Crew.BuildRoot();
        templates.IsActive = false;
        root.Transform.SetParent(templates.Transform, keepScenePosition: false);
        CrewPieceMaker maker = Author.Add<CrewPieceMaker>(root);
        foreach (CrewPieceFrame frame in new CrewPieces(m_Bench, m_Stage, m_Sounds).MakeAll())
        {
            if (CrewPieces.IsHat(frame.PartIdentifier))
                m_Stage.Supply.Add(frame.Find<Piece>()!);
            else
                frame.Transform.SetParent(templates.Transform, keepScenePosition: false);
            maker.Frames.Add(frame);
        }
        return root;
    }

    Staging AddStaging(ReadOnlySpan<(Socket Home, float X)> places)
    {
        SceneObject staging = Author.Object("crew staging", m_Stage.Supply.Stagings.SceneObject);
        Staging view = Author.Add<Staging>(staging);
        view.ProjectorX = m_Stage.Supply.View.ProjectorX;
        Author.Add<PieceAttacher>(staging);
        for (int i = 0; i < CrewPieces.Members.Length; i++)
        {
            PieceSocketMapping place = Author.Add<PieceSocketMapping>(Author.Object($"place {i + 1}", staging));
            place.Transform.Position = new(places[i].X, 0, 0);
            place.Socket = places[i].Home;
        }
        return view;
    }
}
