using DezoCrew;
using DezoCrew.Content;
using DezoCrew.Creator;
using DezoCrew.Rigs;
using DezoPlayset.Core;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Walking;

namespace Desktop.Scenes;

/// <summary>
/// Strangers in rows, made by chance like those in the friends' home, so that whoever draws or changes a part sees it on many of
/// them. Everybody goes from one mood to the next, and some sit in a wheelchair.
/// </summary>
public sealed class CrewScene : Component
{
    const string Seat = "seat";
    const float SecondsForMood = 3;

    static readonly string[] s_Wheelchairs = ["wheelchair-sun", "wheelchair-star", "wheelchair-motor"];

    static readonly string[] s_Colors = ["cloth-sun", "cloth-orange", "cloth-brick", "cloth-sea", "cloth-leaf"];

    readonly List<(CrewBehaviourCatalog Moods, int Number)> m_Crew = [];
    int m_Columns, m_Rows;
    CrewCharacterFactory? m_Factory;
    RandomCharacter? m_Chance;

    public static CrewScene Open(int columns, int rows)
    {
        DeveloperScenes.OpenScene("workshop", "Crew");
        SceneObject viewer = new("Crew");
        viewer.KeepAcrossLoads();
        CrewScene scene = viewer.Add<CrewScene>();
        (scene.m_Columns, scene.m_Rows) = (columns, rows);
        return scene;
    }

    protected override void Update()
    {
        if (m_Factory is null && Scene.FindAnywhere<CrewCharacterFactory>() is { } factory)
            Begin(factory);
        foreach ((CrewBehaviourCatalog moods, int number) in m_Crew)
        {
            if (number % m_Columns == 0)
            {
                Stroll(moods);
                continue;
            }
            IRigBehaviour?[] all = [moods.PositiveFaceReaction, moods.Idle, moods.FaceReaction, moods.EatReaction, moods.Look, moods.Sleep];
            moods.RigBehaviourDriver?.SetBehaviour(all[(int)(Clock.Now / SecondsForMood + number * 0.3f) % all.Length], force: false);
        }
    }

    /// <summary>Lets a character walk to and fro about its place, and stand still in between.</summary>
    static void Stroll(CrewBehaviourCatalog moods)
    {
        Moveable body = moods.FindAbove<CrewCharacter>()!.FindBelow<Moveable>()!;
        float way = 0.4f * Math.Clamp(MathF.Sin(Clock.Now * 2) * 1.5f, -1, 1) - body.LocalPosition.X;
        body.LocalVelocity = new(Math.Clamp(way, -0.025f, 0.025f), 0);
        body.ApplyVelocity();
        moods.FindBelow<MotionBasedBlendDriver>()?.IsBlendInForced = Math.Abs(way) > 0.001f;
    }

    void Begin(CrewCharacterFactory factory)
    {
        (m_Factory, m_Chance) = (factory, Scene.FindAnywhere<RandomCharacter>());
        CrewAssetCatalog.IsResourceCacheEnabled = true;
        for (int i = 0; i < m_Columns * m_Rows; i++)
            Add(i);
    }

    void Add(int number)
    {
        CrewCharacterDefinition definition = m_Chance!.Generate();
        if (number % 5 == 4)
            CrewCharacterDefinitionUtil.MountPart(definition, definition.Parts![0].Identifier!, s_Wheelchairs[number / 5 % s_Wheelchairs.Length], Seat, new() { ["cloth"] = Chance.Pick(s_Colors) });
        m_Factory!.Assemble(definition, (_, character) => Show(character, number));
    }

    void Show(CrewCharacter character, int number)
    {
        Vector2 step = new(12.6f / m_Columns, 7.9f / m_Rows);
        // The tallest one with the highest hair needs so much room.
        float size = Math.Min(step.X / 2.5f, step.Y / 4.7f);
        // The last one in each row looks the other way, and has to be no less whole.
        character.Transform.LocalScale = new(number % m_Columns == m_Columns - 1 ? -size : size, size, 1);
        character.Transform.Position = new Vector3((number % m_Columns - (m_Columns - 1) / 2f) * step.X, 3.95f - (number / m_Columns + 1) * step.Y, 0);
        character.SceneObject.IsActive = true;
        if (character.FindBelow<CrewBehaviourCatalog>() is { } moods)
            m_Crew.Add((moods, number));
    }
}
