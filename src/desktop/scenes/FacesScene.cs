using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Scene;

namespace Desktop.Scenes;

/// <summary>The animals stand still and make every face that they know, a new one every second.</summary>
public sealed class FacesScene : Component
{
    readonly List<(FaceExpressionPreviewer Previewer, FaceExpression[] Expressions)> m_Faces = [];
    float m_Begin;

    public static FacesScene Open()
    {
        DeveloperScenes.OpenScene("workshop", "Animals");
        SceneObject viewer = new("Faces");
        viewer.KeepAcrossLoads();
        return viewer.Add<FacesScene>();
    }

    protected override void Update()
    {
        // By then everybody sits.
        if (m_Faces.Count == 0 && Clock.Now > 1)
            Begin();
        foreach ((FaceExpressionPreviewer previewer, FaceExpression[] expressions) in m_Faces)
        {
            previewer.Expression = expressions[(int)(Clock.Now - m_Begin) % expressions.Length];
            previewer.Show();
        }
    }

    void Begin()
    {
        FaceBehaviour[] moods = Scene.FindAllAnywhere<FaceBehaviour>();
        foreach (IGrouping<Face, FaceBehaviour> face in moods.Where(static mood => mood.Face is not null).GroupBy(static mood => mood.Face!))
        {
            FaceExpression[] expressions = [.. face.SelectMany(static mood => mood.Expressions).OfType<FaceExpression>().Distinct()];
            if (expressions.Length > 0)
                m_Faces.Add((face.Key.SceneObject.Add<FaceExpressionPreviewer>(), expressions));
        }
        // Nobody makes a face of his own meanwhile.
        if (m_Faces.Count > 0)
            Scene.FindAnywhere<PlaysetSceneController>()!.IsPaused = true;
        m_Begin = Clock.Now;
    }
}
