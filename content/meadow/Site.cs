using Content.Playset;
using DezoPlayset.Sockets;
using Packer.Art;

namespace Content.Meadow;

/// <summary>
/// One place of the meadow, such as the house. It is filled from the back to the front: paper, a socket for whoever goes in, more
/// paper. All places are told in units of the drawing "meadow", from its upper left corner.
/// </summary>
sealed class Site
{
    readonly MeadowKit m_Kit;
    readonly SceneObject m_Layer;

    public Site(MeadowKit kit, string name)
    {
        m_Kit = kit;
        m_Layer = kit.Stage.AddLayer($"{name} site");
    }

    /// <summary>Draws a part of the drawing "meadow" where it lies there. <see cref="MeadowScenery"/> says how it moves.</summary>
    public SceneObject Draw(string part)
    {
        SceneObject drawn = Draw(m_Layer, m_Kit.Standing(part));
        drawn.Transform.LocalPosition += new Vector3(Meadow.Place(0, 0), 0);
        return drawn;
    }

    /// <summary>Draws a part of the drawing "meadow-life", with its origin at that place.</summary>
    public SceneObject Draw(string part, float x, float y) => Draw(m_Layer, m_Kit.Life(part), Meadow.Place(x, y));

    /// <summary>Draws a part on a paper of its own, in front of what lies on the object already.</summary>
    public SceneObject Draw(SceneObject on, ArtPart part) => m_Kit.Scenery.Add(part, PlaysetStage.AddLayer($"{part.Name} paper", on));

    /// <param name="place">Where the origin of the part lies, in scene units, seen from the object.</param>
    public SceneObject Draw(SceneObject on, ArtPart part, Vector2 place)
    {
        SceneObject drawn = Draw(on, part);
        drawn.Transform.LocalPosition = new(place, 0);
        return drawn;
    }

    /// <summary>Draws some parts of a whole on the object, each in its place there.</summary>
    public void Draw(SceneObject on, ArtPart whole, params ReadOnlySpan<string> parts)
    {
        foreach (string name in parts)
            Draw(on, whole[name]);
    }

    /// <summary>Adds a layer for whatever goes in there, or is drawn in several papers: it lies in front of what has been drawn so far.</summary>
    public SceneObject AddLayer(string name, float x, float y)
    {
        SceneObject layer = PlaysetStage.AddLayer(name, m_Layer, Meadow.Place(x, y));
        return layer;
    }

    /// <summary>Adds something to stand on. What falls past it lands on the path.</summary>
    /// <param name="points">From left to right.</param>
    public Socket AddFloor(string name, params ReadOnlySpan<(float X, float Y)> points)
    {
        Vector2[] places = new Vector2[points.Length];
        for (int i = 0; i < places.Length; i++)
            places[i] = Meadow.Place(points[i].X, points[i].Y);
        return m_Kit.Stage.AddFloor(name, m_Layer, places);
    }
}
