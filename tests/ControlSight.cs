using Stagehand.UI;

namespace Tests;

/// <summary>What there is to see of a control: its shapes and colours, but not where on the page it is, since lists move what they show.</summary>
sealed class ControlSight
{
    readonly List<(Vector2 Place, Color32 Color)> m_Corners = [];

    public ControlSight(Control control)
    {
        Matrix4x4 toPage = control.Transform.Parent!.SceneToLocal;
        Vector2 place = control.Transform.LocalPosition.AsVector2();
        foreach (Graphic graphic in control.FindAllBelow<Graphic>().Where(static graphic => graphic.IsOn))
        {
            Matrix4x4 to = graphic.Transform.LocalToScene * toPage;
            foreach (ref readonly GraphicVertex vertex in graphic.Mesh.Vertices)
                m_Corners.Add((Vector3.Transform(vertex.Position, to).AsVector2() - place, (Color32)(vertex.Color * graphic.Tint)));
        }
    }

    /// <summary>Whether somebody who looks there sees no difference.</summary>
    public bool IsLike(ControlSight other) =>
        m_Corners.Count == other.m_Corners.Count
        && m_Corners.Zip(other.m_Corners).All(static pair => pair.First.Color == pair.Second.Color && Vector2.Distance(pair.First.Place, pair.Second.Place) < 0.5f);
}
