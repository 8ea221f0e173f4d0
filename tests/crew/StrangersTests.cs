using Desktop.Scenes;
using DezoCrew.Content;
using DezoCrew.Creator;
using DezoCrew.Rigs;
using DezoPlayset.Rigs;

namespace Tests.Crew;

/// <summary>Characters made by chance of everything that children can choose.</summary>
public sealed class StrangersTests : TestSession
{
    const int Columns = 6, Rows = 5;

    readonly CrewCharacter[] m_Strangers;

    public StrangersTests()
    {
        CrewScene.Open(Columns, Rows);
        Until("everybody is there", static () => Scene.FindAllAnywhere<CrewBehaviourCatalog>().Length == Columns * Rows, limit: 60);
        m_Strangers = Scene.FindAllAnywhere<CrewCharacter>();
    }

    /// <summary>A colour that nobody has chosen would show as the sheet is drawn.</summary>
    [Fact]
    public void Everybody_has_a_face_and_a_colour_for_everything()
    {
        Assert.All(m_Strangers, static stranger =>
        {
            Assert.NotNull(stranger.FindBelow<Face>());
            Assert.All(stranger.FindAllBelow<ColorSwatchApplier>(), static dye => Assert.NotEmpty(dye.ColorSwatchProperty!.TypedValue!.Colors));
        });
    }

    [Fact]
    public void Clothes_stay_on_the_limbs_that_they_cover()
    {
        Tick(200);
        Assert.All(m_Strangers.SelectMany(static stranger => stranger.FindAllBelow<CrewPart>()).SelectMany(static part => part.MoveableAnchors), static anchor =>
        {
            Transform joint = anchor!.Dock!.Transform;
            float turned = Quaternion.Dot(anchor.Transform.Rotation, joint.Rotation);
            Assert.InRange(Math.Abs(turned), 0.9999f, 1.0001f);
            Assert.InRange(Vector2.Distance(anchor.Transform.Position.AsVector2(), joint.ToScenePoint(anchor.AnchorPoint.AsVector3()).AsVector2()), 0, 0.01f);
        });
    }

    [Fact]
    public void Who_gets_another_body_finds_all_clothes_in_its_size()
    {
        ResourceEquivalenceInfo equivalents = Assets.Load<ResourceEquivalenceInfo>("content/crew/choices/equivalents.asset")!;
        foreach (CrewPart part in m_Strangers.SelectMany(static stranger => stranger.FindAllBelow<CrewPart>()).Where(static part => part.MoveableAnchors.Count > 0))
        {
            Assert.All(equivalents.RigPartIdentifiers, body =>
            {
                Assert.True(equivalents.TryGetResourceForRig(part.Identifier, body, out string? same), $"There is no '{part.Identifier}' for '{body}'.");
                Assert.NotNull(CrewAssetCatalog.LoadSync<SceneObject>(same!));
            });
        }
    }

    [Fact]
    public void A_raised_arm_comes_before_the_head_and_goes_back()
    {
        CrewBehaviourCatalog moods = m_Strangers[1].FindBelow<CrewBehaviourCatalog>()!;
        Scene.FindAnywhere<CrewScene>()!.IsEnabled = false;
        RaisedArm arm = moods.FindAllBelow<RaisedArm>().Last();
        moods.RigBehaviourDriver!.Behaviour = moods.PositiveFaceReaction;
        Until("the arm is up", () => arm.IsRaised, limit: 1);
        Assert.True(arm.Transform.Position.Z < moods.FindBelow<Face>()!.Transform.Position.Z);
        moods.RigBehaviourDriver.Behaviour = moods.Idle;
        Until("the arm is down", () => !arm.IsRaised, limit: 1);
        Assert.True(arm.Transform.Position.Z > moods.FindBelow<Face>()!.Transform.Position.Z);
    }
}
