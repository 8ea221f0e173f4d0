/*
 * Turns a finished ImGui frame into draws by the game's pen. The public Draw walks the draw lists
 * and hands each command to the private one, which copies the vertices in use into arrays, turns
 * them over to a y that grows upwards, and draws them with the command's clip. One mesh, one
 * material and one set of arrays serve all commands and are filled anew for each.
 */
using ImGuiNET;

namespace DezoDebug;

/// <summary>Gives ImGui's triangles to the game's own pen.</summary>
sealed unsafe class ImGuiPicture : IDisposable
{
    readonly Mesh m_Mesh = new("panel");
    readonly Material m_Material = new(Shaders.Textured, "panel");
    Vector3[] m_Places = [];
    Vector2[] m_Uvs = [];
    Color32[] m_Colors = [];
    int[] m_Indices = [];

    public void Draw(ImDrawDataPtr data, Texture letters, in GuiFrame frame)
    {
        if (!data.Valid)
            return;
        m_Material.MainTexture = letters;
        for (int i = 0; i < data.CmdListsCount; i++)
        {
            ImDrawListPtr list = data.CmdListsRange[i];
            for (int command = 0; command < list.CmdBuffer.Size; command++)
                Draw(list, list.CmdBuffer[command], frame);
        }
        Pen.Clip(null);
    }

    public void Dispose()
    {
        m_Mesh.Destroy();
        m_Material.Destroy();
    }

    void Draw(ImDrawListPtr list, ImDrawCmdPtr command, in GuiFrame frame)
    {
        int count = (int)command.ElemCount;
        if (count == 0)
            return;
        ushort* indices = (ushort*)list.IdxBuffer.Data + command.IdxOffset;
        ImDrawVert* vertices = (ImDrawVert*)list.VtxBuffer.Data + command.VtxOffset;
        // A list shares its vertices among all its commands, mostly one after the other.
        (int first, int last) = (int.MaxValue, 0);
        for (int i = 0; i < count; i++)
            (first, last) = (Math.Min(first, indices[i]), Math.Max(last, indices[i]));
        // Indices 40, 41 and 43 give first 40 and last 43, so 4 vertices are copied and the
        // indices become 0, 1 and 3.
        int used = last - first + 1;
        MakeRoom(used, count);
        for (int i = 0; i < count; i++)
            m_Indices[i] = indices[i] - first;
        for (int i = 0; i < used; i++)
        {
            ref ImDrawVert vertex = ref vertices[first + i];
            // ImGui counts y from the top: at height 1080 and scale 2, y 100 becomes 880.
            m_Places[i] = new(vertex.pos.X * frame.Scale, frame.Screen.Y - vertex.pos.Y * frame.Scale, 0);
            (m_Uvs[i], m_Colors[i]) = (vertex.uv, *(Color32*)&((ImDrawVert*)System.Runtime.CompilerServices.Unsafe.AsPointer(ref vertex))->col);
        }
        m_Mesh.SetVertices(m_Places.AsSpan(0, used));
        m_Mesh.SetUvs(m_Uvs.AsSpan(0, used));
        m_Mesh.SetColors(m_Colors.AsSpan(0, used));
        m_Mesh.SetIndices(m_Indices.AsSpan(0, count));
        Vector4 clip = command.ClipRect * frame.Scale;
        // Turning y over swaps the edges, so W, the lower one, gives the minimum: 10 to 50 becomes
        // 980 to 1060 at that same height and scale.
        Pen.Clip(Rect.FromMinMax(new(clip.X, frame.Screen.Y - clip.W), new(clip.Z, frame.Screen.Y - clip.Y)));
        Pen.Mesh(m_Mesh, Matrix4x4.Identity, m_Material, Pen.PixelsToClip);
    }

    void MakeRoom(int vertices, int indices)
    {
        // The three vertex arrays always grow together, so one length speaks for all. Old contents
        // are dropped, so this has to come before filling.
        if (m_Places.Length < vertices)
        {
            m_Places = new Vector3[vertices * 2];
            m_Uvs = new Vector2[vertices * 2];
            m_Colors = new Color32[vertices * 2];
        }
        if (m_Indices.Length < indices)
            m_Indices = new int[indices * 2];
    }
}
