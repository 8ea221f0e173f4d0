using Content.Playset;
using DezoPlayset.Sockets;
using Packer;

namespace Content.Meadow;

/// <summary>What the places of the meadow are built with.</summary>
sealed record Materials(Workbench Bench, PlaysetStage Stage, Sounds Sounds, Toys Toys, MeadowScenery Scenery);

/// <summary>
/// One place of the meadow, such as the house. It is filled from the back to the front: paper, a socket for whoever goes in, more
/// paper. All places are told in units of the drawing "meadow", from its upper left corner.
/// </summary>
sealed class Site
{
    readonly Materials m_Materials;
    readonly SceneObject m_Layer;

    public Site(Materials materials, string name)
    {
        m_Materials = materials;
        m_Layer = materials.Stage.AddLayer($"{name} site");
    }

    /// <summary>A part of the drawing "meadow", where it is drawn; it lives as <see cref="MeadowScenery"/> says.</summary>
    public SceneObject Draw(string part)
    {
        SceneObject paper = AddPaper(part);
        paper.Transform.LocalPosition += new Vector3(Meadow.Place(0, 0), 0);
        return m_Materials.Scenery.Add(m_Materials.Bench.Drawing("meadow")["layer-ground"].Parts.Single(drawn => drawn.Name == part), paper);
    }

    /// <summary>A part of the drawing "meadow-life", with its origin at that place.</summary>
    public SceneObject Draw(string part, float x, float y) => Put(m_Materials.Scenery.Add(m_Materials.Bench.Drawing("meadow-life")[part], AddPaper(part)), x, y);

    /// <summary>Something to stand on. What falls past it lands on the path.</summary>
    /// <param name="points">From left to right.</param>
    public Socket AddFloor(string name, params ReadOnlySpan<(float X, float Y)> points)
    {
        Vector2[] places = new Vector2[points.Length];
        for (int i = 0; i < places.Length; i++)
            places[i] = Meadow.Place(points[i].X, points[i].Y);
        return m_Materials.Stage.AddFloor(name, m_Layer, places);
    }

    SceneObject AddPaper(string name) => PlaysetStage.AddLayer($"{name} paper", m_Layer);

    static SceneObject Put(SceneObject drawn, float x, float y)
    {
        drawn.Transform.LocalPosition = new(Meadow.Place(x, y), 0);
        return drawn;
    }
}
