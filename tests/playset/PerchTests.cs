using Content.Playset;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Rigs.Bird;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;
using DezoPlayset.Spots.Ground;
using DezoPlayset.Stagings;

namespace Tests.Playset;

/// <summary>A character that shows what it thinks of the places to which it comes.</summary>
public sealed class PerchTests : Playground
{
    sealed class Mind : Component, IRigBehaviourMessageReceiver
    {
        public int Faces { get; private set; }

        public void ReceiveMessage(RigBehaviourMessage message)
        {
            if (message is TriggerFaceReactionMessage reaction)
                (reaction.Success, Faces) = (true, Faces + 1);
        }
    }

    private protected override void Furnish(PlaysetStage stage)
    {
        Piece bird = MakeToy("bird");
        bird.SceneObject.Add<Mind>();
        bird.SceneObject.Add<RigBehaviourDriver>();
        TriggerRigReaction trigger = bird.SceneObject.Add<TriggerRigReaction>();
        trigger.Face = bird.SceneObject.Add<Face>();
        FaceReactionOnAttach face = bird.SceneObject.Add<FaceReactionOnAttach>();
        face.TriggerRigReaction = trigger;
        FlapWhileAttached flap = bird.SceneObject.Add<FlapWhileAttached>();
        flap.Flappers = [bird.SceneObject.Add<BirdWingFlapper>()];
        (ISpotMessageReceiver, Type)[] heard = [(face, typeof(AttachedMessage)), (flap, typeof(AttachedMessage)), (flap, typeof(DetachedMessage))];
        foreach ((ISpotMessageReceiver receiver, Type message) in heard)
        {
            SpotMessageRouting row = bird.SceneObject.Add<SpotMessageRouting>();
            row.SpotTypeName = typeof(GroundSpot).FullName!;
            row.MessageTypeName = message.FullName!;
            row.Receiver = receiver;
        }
        bird.SpotMessageRouter = bird.SceneObject.Add<SpotMessageRouter>();
        stage.Supply.Add(bird);
        stage.Supply.Place("bird", stage.Ground!, default);
        stage.Supply.View.FindBelow<PieceSocketMapping>()!.SceneObject.Add<StagedPieceFaceReactor>().Delay = 0.5f;
    }

    [Fact]
    public void It_greets_whoever_opens_the_playset_and_beats_its_wings_on_its_perch()
    {
        Piece bird = (Piece)Floor.Contents.Single();
        Mind mind = bird.Find<Mind>()!;
        Tick(25);
        Assert.Equal(0, mind.Faces);
        Tick(10);
        Assert.Equal(1, mind.Faces);

        SceneObject perch = SceneObject.OffStage("perch");
        perch.Add<GroundSpot>().NotifyAttachedDetached = true;
        Socket top = perch.Add<Socket>();
        Stagehand.Scene.Active.Add(perch);
        top.Attach(bird);
        Assert.Equal((2, 1), (mind.Faces, bird.Find<BirdWingFlapper>()!.TargetAmount));
        Air.Attach(bird);
        Assert.Equal((2, 0), (mind.Faces, bird.Find<BirdWingFlapper>()!.TargetAmount));
    }
}
