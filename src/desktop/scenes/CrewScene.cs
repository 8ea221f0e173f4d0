using DezoCrew;
using DezoCrew.Creator;
using DezoCrew.Rigs;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;

namespace Desktop.Scenes;

/// <summary>
/// Strangers in rows, made by chance like those in the friends' home, so that whoever draws or changes a part sees it on many of
/// them. Each shows another feeling, and some sit in a wheelchair.
/// </summary>
public sealed class CrewScene : Component
{
    const string Seat = "seat";

    static readonly string[] s_Wheelchairs = ["wheelchair-sun", "wheelchair-star", "wheelchair-motor"];

    readonly List<CrewCharacter> m_Crew = [];
    int m_Columns, m_Rows;
    CrewCharacterFactory? m_Factory;
    RandomCharacter? m_Chance;

    public static CrewScene Open(int columns, int rows)
    {
        DeveloperScenes.OpenWorkshop("Crew");
        SceneObject viewer = new("Crew");
        viewer.KeepAcrossLoads();
        CrewScene scene = viewer.Add<CrewScene>();
        (scene.m_Columns, scene.m_Rows) = (columns, rows);
        return scene;
    }

    protected override void Update()
    {
        if (m_Factory is not null || Scene.FindAnywhere<CrewCharacterFactory>() is not { } factory)
            return;
        (m_Factory, m_Chance) = (factory, Scene.FindAnywhere<RandomCharacter>());
        for (int i = 0; i < m_Columns * m_Rows; i++)
            Add(i);
    }

    void Add(int number)
    {
        CrewCharacterDefinition definition = m_Chance!.Generate();
        if (number % 5 == 4)
            CrewCharacterDefinitionUtil.MountPart(definition, definition.Parts![0].Identifier!, s_Wheelchairs[number / 5 % s_Wheelchairs.Length], Seat, null);
        m_Factory!.Assemble(definition, (_, character) => Show(character, number));
    }

    void Show(CrewCharacter character, int number)
    {
        m_Crew.Add(character);
        Vector2 step = new(12.4f / m_Columns, 7.9f / m_Rows);
        // The tallest one with the highest hair needs so much room.
        float size = Math.Min(step.X / 2.7f, step.Y / 4.9f);
        character.Transform.LocalScale = new(size, size, 1);
        character.Transform.Position = new Vector3((number % m_Columns - (m_Columns - 1) / 2f) * step.X, 3.85f - (number / m_Columns + 1) * step.Y, 0);
        character.SceneObject.IsActive = true;
        FaceExpression[] feelings = [.. character.FindAllBelow<FaceBehaviour>().SelectMany(static mood => mood.Expressions).OfType<FaceExpression>().Distinct()];
        if (feelings.Length > 0)
            character.FindBelow<Face>()?.ApplyExpression(feelings[number % feelings.Length], skipAudio: true);
    }
}
