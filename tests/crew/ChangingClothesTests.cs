/*
 * Builds friends from the packed content and checks how they look and sit. The constructor opens
 * the bundles, loads the crew scene and takes the factory and the random generator out of it. Make
 * then turns a definition into a woken character and waits until the factory hands it over. LookOf
 * reduces a character to names, places and colours, so that a changed friend can be compared with
 * a new one, while Covers tells whether a point lies within a flat mesh, which the wheelchair and
 * underwear tests ask corner by corner.
 */
using DezoCrew;
using DezoCrew.Creator;
using DezoCrew.Creator.Outfits;
using DezoCrew.Rigs;
using DezoPlayset.Rigs.Behaviours;

namespace Tests.Crew;

/// <summary>The friends as they are packed.</summary>
public sealed class ChangingClothesTests : TestSession
{
    /// <summary>How far below the knee a thigh may be as wide as the shin, in scene units.</summary>
    const float BelowKnee = 0.02f;

    readonly CrewCharacterFactory m_Factory;
    readonly RandomCharacter m_Chance;

    public ChangingClothesTests()
    {
        // The bundles are added before the scene is loaded, and the load is finished before the
        // search below, which would otherwise find neither factory nor generator.
        foreach (string bundle in (string[])["app", "workshop", "workshop-scenes"])
            Assets.Add(Bundle.Open(Path.Combine(AppContext.BaseDirectory, "content", bundle)));
        Scene.Load("content/workshop/Crew.scene").Finish();
        (m_Factory, m_Chance) = (Scene.FindAnywhere<CrewCharacterFactory>()!, Scene.FindAnywhere<RandomCharacter>()!);
    }

    /// <summary>
    /// The callback can come within Assemble or some frames later, and Until covers both. It must
    /// not let a frame pass if the friend is there already, or the test that compares frame numbers
    /// would fail. The character is handed over asleep, so the callback wakes it.
    /// </summary>
    CrewCharacter Make(CrewCharacterDefinition definition)
    {
        CrewCharacter? made = null;
        m_Factory.Assemble(definition, (_, character) => (made = character).SceneObject.IsActive = true);
        Until("the friend is there", () => made is not null);
        return made!;
    }

    /// <summary>Everything that shows something, from the back to the front.</summary>
    static (string Name, Vector3 Place, string Colors)[] LookOf(CrewCharacter character)
    {
        PropertyBlock block = new();
        // Places are in the character's own space, so two friends can be compared wherever they
        // stand. Depth is rounded to three decimals before sorting: parts at 0.1001 and 0.1004
        // count as equally deep and are ordered by their path, so a tiny difference can't swap
        // them.
        return [.. character.FindAllBelow<MeshRenderer>().Where(static renderer => renderer.VisibleMesh is not null).Select(renderer =>
        {
            // The one block is filled anew for each renderer, so its colours become text before
            // the next renderer overwrites them.
            renderer.GetProperties(block);
            string colors = string.Join(' ', block.GetVectors(ShaderProperty.Id("_Colors")).ToArray());
            return (PathOf(renderer.Transform, character.Transform), character.Transform.ToLocalPoint(renderer.Bounds.Center), colors);
        }).OrderByDescending(static part => MathF.Round(part.Item2.Z, 3)).ThenBy(static part => part.Item1)];
    }

    /// <summary>
    /// Climbs from a transform to the root and leaves out the root's own name, so a hat on a body
    /// gives "/body/hat" for any character. The transform has to be the root or lie below it, else
    /// the climb runs out of parents.
    /// </summary>
    static string PathOf(Transform at, Transform root) => at == root ? "" : $"{PathOf(at.Parent!, root)}/{at.Name}";

    /// <summary>
    /// The first friend may take some frames to load. The second has the same definition, so it
    /// must be complete in the very frame in which it is asked for.
    /// </summary>
    [Fact]
    public void Whose_parts_are_there_already_comes_without_waiting()
    {
        CrewCharacterDefinition clothes = m_Chance.Generate();
        Make(clothes);
        int frame = Clock.Frame;
        Make(clothes);
        Assert.Equal(frame, Clock.Frame);
    }

    [Fact]
    public void A_friend_who_stands_about_costs_no_memory()
    {
        Make(m_Chance.Generate());
        // What is only allocated in the first frames is over by the time memory is measured.
        Tick(600);
        AssertCostsNoMemory(() => Tick());
    }

    [Fact]
    public void Whoever_sits_in_a_wheelchair_has_both_feet_on_its_board_and_no_thigh_beside_the_shins()
    {
        // Pairs each of three builds with each of three chairs, nine friends in all.
        foreach ((string build, string chair) in ((string[])["round", "tall", "small"]).SelectMany(static build => ((string[])["sun", "star", "motor"]).Select(chair => (build, chair))))
        {
            CrewCharacter friend = Make(GuestTests.Make(build, wheelchair: $"wheelchair-{chair}"));
            // Until the knees have come to rest.
            Tick(120);
            float board = BottomOf("-footrest");
            foreach (string side in (string[])["left", "right"])
            {
                // Both heights are lower edges in the scene: with the board's at 1, the shin has
                // to end between 1.05 and 1.15.
                Assert.InRange(BottomOf($"-shin-{side}") - board, 0.05f, 0.15f);
                MeshFilter shin = friend.FindAllBelow<MeshFilter>().Single(look => look.Name == $"build-{build}-shin-{side}");
                MeshFilter thigh = shin.Transform.Parent!.FindBelow<MeshFilter>()!;
                foreach (Vector3 corner in thigh.SharedMesh!.Vertices)
                {
                    // Each corner of the thigh goes through the scene into the space of the shin.
                    // At a height of -0.01 it may lie anywhere, at -0.3 it has to lie within a
                    // triangle of the shin.
                    Vector2 place = shin.Transform.ToLocalPoint(thigh.Transform.ToScenePoint(corner)).AsVector2();
                    Assert.True(place.Y > -BelowKnee || Covers(shin.SharedMesh!, place), $"The {side} thigh of {build} looks out in {chair} at {place}.");
                }
            }
            friend.SceneObject.Destroy();

            float BottomOf(string part) => friend.FindAllBelow<MeshRenderer>().First(look => look.Name.EndsWith(part, StringComparison.Ordinal)).Bounds.Min.Y;
        }
    }

    /// <summary>Trousers end right below it, and it is white on all clothes.</summary>
    [Fact]
    public void Nobody_shows_underwear_below_any_clothes()
    {
        foreach (string build in (string[])["round", "tall", "small"])
        {
            foreach (IOutfitCollection? outfit in Assets.Load<ColoredPartOutfitCollectionSetInfo>($"content/crew/choices/clothes-{build}.asset")!.ColoredPartOutfitCollections!)
            {
                CrewCharacterDefinition definition = GuestTests.Make(build);
                // The outfit is laid over the plain body's definition before the friend is made,
                // so the factory builds both together.
                CrewCharacterDefinitionUtil.UpdateDefinition(definition.Parts![0], OutfitUtil.GetDefinitions(outfit!.GetOutfit(0, null)));
                CrewCharacter friend = Make(definition);
                MeshFilter body = friend.FindAllBelow<MeshFilter>().Single(look => look.Name == $"build-{build}-torso");
                MeshFilter[] clothes = friend.FindAllBelow<CrewSlot>().Single(static slot => slot.Identifier == "torso").ChildPart!.FindAllBelow<MeshFilter>();
                for (int i = 0; i < body.SharedMesh!.Vertices.Length; i++)
                {
                    // Body and clothes have transforms of their own, so a corner passes through
                    // the scene into the space of each piece. Only corners with a green above 200
                    // count as underwear, and one piece that covers such a corner is enough.
                    Vector3 place = body.Transform.ToScenePoint(body.SharedMesh.Vertices[i]);
                    Assert.True(!IsUnderwear(body.SharedMesh.Colors[i]) || Array.Exists(clothes, piece => Covers(piece.SharedMesh!, piece.Transform.ToLocalPoint(place).AsVector2())),
                        $"{clothes[0].Name} doesn't cover {body.SharedMesh.Vertices[i]}.");
                }
                friend.SceneObject.Destroy();
            }
        }

        // The skin is drawn darker.
        static bool IsUnderwear(Color32 color) => color.G > 200;
    }

    /// <summary>
    /// Looks at x and y only and takes three indices for each triangle. A point on an edge counts
    /// as covered.
    /// </summary>
    static bool Covers(Mesh mesh, Vector2 place)
    {
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            // Each product tells on which side of an edge the point lies, and equal signs mean
            // inside, whichever way round the triangle is drawn. For (0,0), (1,0), (0,1) the point
            // (0.25, 0.25) gives 0.25, 0.5 and 0.25, so it is inside; (1, 1) gives 1, -1 and 1, so
            // it is outside.
            Vector2 a = At(i), b = At(i + 1), c = At(i + 2);
            (float ab, float bc, float ca) = (Vector2.Cross(b - a, place - a), Vector2.Cross(c - b, place - b), Vector2.Cross(a - c, place - c));
            if (Math.Min(Math.Min(ab, bc), ca) >= 0 || Math.Max(Math.Max(ab, bc), ca) <= 0)
                return true;
        }
        return false;

        Vector2 At(int corner) => mesh.Vertices[mesh.Indices[corner]].AsVector2();
    }

    /// <summary>A new one can't carry anything over from before, so it shows how everybody in these clothes has to look.</summary>
    [Fact]
    public void Whoever_changes_while_moving_looks_like_one_who_was_made_that_way()
    {
        CrewCharacter changing = Make(m_Chance.Generate());
        // One friend goes through all twelve changes, so anything left over piles up. Changes 3, 7
        // and 11 put it into a wheelchair, and 4 and 8 take it out again.
        for (int change = 0; change < 12; change++)
        {
            // Pushing it to and fro for twenty frames makes the change catch its parts away from
            // their rest.
            for (int i = 0; i < 20; i++)
            {
                changing.FindBelow<DezoPlayset.Core.Moveable>()!.Accelerate(new(MathF.Sin(i) * 0.1f, 0));
                Tick();
            }
            CrewCharacterDefinition clothes = m_Chance.Generate();
            if (change % 4 == 3)
                CrewCharacterDefinitionUtil.MountPart(clothes, clothes.Parts![0].Identifier, "wheelchair-sun", "seat", null);
            bool isChanged = false;
            m_Factory.Retrofit(changing, clothes, (_, _) => isChanged = true);
            Until("the friend has changed", () => isChanged);
            CrewCharacter made = Make(clothes);
            // Whoever has something in mind moves.
            foreach (RigBehaviourDriver mind in Scene.FindAllAnywhere<RigBehaviourDriver>())
                mind.Behaviour = null;
            // Gives both friends time to come to rest, since only then can their places be
            // compared.
            Tick(400);
            (string Name, Vector3 Place, string Colors)[] expected = LookOf(made), actual = LookOf(changing);
            // Names and colours must agree exactly, in order and in number. This has to come
            // before the places, as Zip would silently drop the surplus of the longer list.
            Assert.Equal(expected.Select(static part => (part.Name, part.Colors)), actual.Select(static part => (part.Name, part.Colors)));
            // Both still breathe, each at its own time.
            Assert.All(expected.Zip(actual), static part =>
                Assert.True(Vector2.Distance(part.First.Place.AsVector2(), part.Second.Place.AsVector2()) < 0.15f, $"{part.First.Name} is at {part.Second.Place} instead of {part.First.Place}."));
            made.SceneObject.Destroy();
        }
    }
}
