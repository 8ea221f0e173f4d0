/*
 * Opens a scene with a grid of random characters and checks rules that have to hold for whatever
 * chance has put together. The constructor waits for the whole crowd and keeps it for the test,
 * and xUnit runs it anew for each one. Some tests look at the crowd as it stands, others let time
 * pass, recolour one stranger or drive its behaviour. Because the choice is random, several checks
 * count how many strangers differ instead of naming one.
 */
using Desktop.Scenes;
using DezoCrew.Content;
using DezoCrew.Creator;
using DezoCrew.Rigs;
using DezoPlayset.Rigs;

namespace Tests.Crew;

/// <summary>Characters made by chance of everything that children can choose.</summary>
public sealed class StrangersTests : TestSession
{
    /// <summary>
    /// Thirty strangers in all; the bounds on how often something is worn are taken from this
    /// number.
    /// </summary>
    const int Columns = 6, Rows = 5;

    readonly CrewCharacter[] m_Strangers;

    public StrangersTests()
    {
        CrewScene.Open(Columns, Rows);
        // The characters don't stand there at once, so the test waits until each place has its
        // behaviour catalogue. Collecting them earlier could miss some.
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
            // A dye without a value fails here as well, since reading its colours throws.
            Assert.All(stranger.FindAllBelow<ColorSwatchApplier>(), static dye => Assert.NotEmpty(dye.ColorSwatchProperty!.TypedValue!.Colors));
        });
    }

    [Fact]
    public void Clothes_stay_on_the_limbs_that_they_cover()
    {
        // Lets the characters move first, so that clothes are measured in motion and not just in
        // the pose they were put on in.
        Tick(200);
        Assert.All(m_Strangers.SelectMany(static stranger => stranger.FindAllBelow<CrewPart>()).SelectMany(static part => part.MoveableAnchors), static anchor =>
        {
            Transform joint = anchor!.Dock!.Transform;
            // The dot product of two unit quaternions is 1 or -1 when they mean the same rotation,
            // hence the absolute value. A bound of 0.9999 allows a turn of about 1.6 degrees.
            float turned = Quaternion.Dot(anchor.Transform.Rotation, joint.Rotation);
            Assert.InRange(Math.Abs(turned), 0.9999f, 1.0001f);
            // The anchor point is given in the joint's space and brought into the scene before it
            // is compared. Depth is left out, so a garment may lie before or behind its limb.
            Assert.InRange(Vector2.Distance(anchor.Transform.Position.AsVector2(), joint.ToScenePoint(anchor.AnchorPoint.AsVector3()).AsVector2()), 0, 0.01f);
        });
    }

    [Fact]
    public void In_a_crowd_there_is_everybody()
    {
        foreach (string property in (string[])["skin", "hair", "voice"])
            Assert.True(m_Strangers.Select(stranger => stranger.Properties![property]).Distinct().Count() > 5, property);
        // What stands before the first hyphen is taken as the kind of a part: "hat-a" counts as
        // "hat". Inactive parts count too.
        string[][] worn = [.. m_Strangers.Select(static stranger => stranger.FindAllBelow<CrewPart>(includeInactive: true).Select(static part => part.Identifier!.Split('-')[0]).ToArray())];
        // Each of these kinds must be worn by 3 to 24 of the 30, so at least six go without it.
        foreach (string sometimes in (string[])["skin", "glasses", "cover", "hat"])
            Assert.InRange(worn.Count(parts => parts.Contains(sometimes)), 3, Columns * Rows - 6);
        Assert.Equal(3, m_Strangers.Select(static stranger => stranger.FindBelow<CrewBehaviourCatalog>()!.Find<CrewPart>()!.Identifier).Distinct().Count());
    }

    /// <summary>What is drawn for the left side serves for the right one as well.</summary>
    [Fact]
    public void Both_sides_of_clothes_are_cut_for_their_own_side()
    {
        // Counts the comparisons made, so that the test can't pass merely because nobody wore a
        // pair.
        int pairs = 0;
        foreach (CrewSlot left in m_Strangers.SelectMany(static stranger => stranger.FindAllBelow<CrewSlot>()).Where(static slot => slot.Identifier!.EndsWith("-left", StringComparison.Ordinal)))
        {
            CrewPart? own = left.ChildPart, other = left.ParentPart!.SlotLookup[left.Identifier!.Replace("-left", "-right")].ChildPart;
            // Only the same part on both sides can be compared; an empty slot or two different
            // parts say nothing.
            if (own is null || own.Identifier != other?.Identifier)
                continue;
            // SideOf turns the x axis by the rotation of the part's first child and takes the sign
            // of x. An unturned left part gives 1, and its right twin, turned by half round y,
            // gives -1.
            Assert.Equal((1, -1), (SideOf(own), SideOf(other!)));
            pairs++;
        }
        Assert.True(pairs > 0);

        // Seen from the limb, which may point anywhere.
        static int SideOf(CrewPart part) => Math.Sign(Vector3.Transform(Vector3.UnitX, part.Transform.Children[0].LocalRotation).X);
    }

    /// <summary>They have the colour of the hair, and would vanish where the skin is as dark.</summary>
    [Fact]
    public void Brows_are_seen_on_every_skin()
    {
        // One stranger is enough, since it is given each pair of hair and skin colours in turn.
        CrewCharacter stranger = m_Strangers[0];
        ColorSwatchApplier brows = stranger.FindAllBelow<ColorSwatchApplier>().First(static dye => dye.ColorSwatchPropertyIdentifier!.Identifier == "brows");
        PropertyBlock look = new();
        foreach (ColorSwatchInfo? hair in Assets.Load<ColorPaletteInfo>("content/crew/colours/hair.asset")!.Swatches!)
        {
            foreach (ColorSwatchInfo? skin in Assets.Load<ColorPaletteInfo>("content/crew/colours/skin.asset")!.Swatches!)
            {
                foreach (ICrewCharacterProperty property in stranger.FindAll<ICrewCharacterProperty>())
                    property.ApplyProperties(new() { ["hair"] = hair!.Identifier, ["skin"] = skin!.Identifier }, null);
                // The renderers are read only after the new properties have had time to reach
                // them.
                Tick(2);
                brows.Renderers[0]!.GetProperties(look);
                // Each swap takes two vectors in the array, and the second is the colour shown:
                // offset 3 gives index 7.
                Color shown = (Color)look.GetVectors(ShaderProperty.Id("_Colors"))[2 * brows.MeshColorSwapOffset + 1];
                Assert.True(Math.Abs(LightOf(shown) - LightOf(skin!.Colors[0])) > 0.08f, $"Brows of {hair!.Name} vanish on {skin.Name}.");
            }
        }

        // The weights add up to 1, so light runs from 0 for black to 1 for white, with green
        // counting the most. Brows at 0.50 on skin at 0.55 would fail, being only 0.05 apart.
        static float LightOf(Color color) => 0.3f * color.R + 0.59f * color.G + 0.11f * color.B;
    }

    [Fact]
    public void Who_gets_another_body_finds_all_clothes_in_its_size()
    {
        ResourceEquivalenceInfo equivalents = Assets.Load<ResourceEquivalenceInfo>("content/crew/choices/equivalents.asset")!;
        // Parts without moveable anchors aren't fastened to limbs in this way and are passed over.
        foreach (CrewPart part in m_Strangers.SelectMany(static stranger => stranger.FindAllBelow<CrewPart>()).Where(static part => part.MoveableAnchors.Count > 0))
        {
            Assert.All(equivalents.RigPartIdentifiers, body =>
            {
                Assert.True(equivalents.TryGetResourceForRig(part.Identifier, body, out string? same), $"There is no '{part.Identifier}' for '{body}'.");
                // A name in the table isn't enough; the part it leads to must also load.
                Assert.NotNull(CrewAssetCatalog.LoadSync<SceneObject>(same!));
            });
        }
    }

    [Fact]
    public void A_raised_arm_comes_before_the_head_and_goes_back()
    {
        CrewBehaviourCatalog moods = m_Strangers[1].FindBelow<CrewBehaviourCatalog>()!;
        // The scene's own component is switched off, so the behaviours set below are the test's
        // alone.
        Scene.FindAnywhere<CrewScene>()!.IsEnabled = false;
        RaisedArm arm = moods.FindAllBelow<RaisedArm>().Last();
        moods.RigBehaviourDriver!.Behaviour = moods.PositiveFaceReaction;
        Until("the arm is up", () => arm.IsRaised, limit: 1);
        // A smaller z is nearer to the viewer. Both comparisons wait for the arm's own flag, as
        // depth is only settled once the movement is over.
        Assert.True(arm.Transform.Position.Z < moods.FindBelow<Face>()!.Transform.Position.Z);
        moods.RigBehaviourDriver.Behaviour = moods.Idle;
        Until("the arm is down", () => !arm.IsRaised, limit: 1);
        Assert.True(arm.Transform.Position.Z > moods.FindBelow<Face>()!.Transform.Position.Z);
    }
}
