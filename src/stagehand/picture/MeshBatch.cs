using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Stagehand;

/// <summary>
/// Takes meshes in the order in which they cover each other and gives them to the card in as few pieces as possible. The
/// processor puts the vertices into the scene: that costs about a nanosecond for each, and a whole crowd with different
/// colours and places becomes one draw.
/// </summary>
sealed unsafe class MeshBatch(GraphicsDevice device)
{
    static readonly Matrix4x4 s_Identity = Matrix4x4.Identity;

    DrawCall[] m_Calls = new DrawCall[64];
    int m_CallCount;
    Color32[] m_Tinted = [];
    GeometryRoom m_Room;
    int m_Vertices, m_Indices;
    Matrix4x4 m_SceneToClip;

    /// <summary>The height of the target in pixels, as far as it is drawn into.</summary>
    public int TargetHeight { get; set; }

    /// <summary>The part of the target in which the meshes that follow are seen; null is all of it.</summary>
    public PixelRect? Clip { get; set; }

    /// <summary>Sets the matrix through which the meshes that follow are seen.</summary>
    public void LookThrough(in Matrix4x4 sceneToClip)
    {
        if (sceneToClip == m_SceneToClip)
            return;
        Flush();
        m_SceneToClip = sceneToClip;
    }

    /// <param name="tint">Multiplied with the colour that the material or the values give.</param>
    public void Add(Mesh mesh, in Matrix4x4 localToScene, Material material, PropertyBlock? values, Vector4 tint)
    {
        int vertices = mesh.Vertices.Length, indices = mesh.Indices.Length / 3 * 3;
        if (indices == 0 || !mesh.HasValidIndices)
            return;
        if (m_Vertices + vertices > m_Room.VertexCount || m_Indices + indices > m_Room.IndexCount)
        {
            Flush();
            m_Room = device.TakeRoom(vertices, indices);
        }

        Shader shader = material.Shader;
        tint *= VectorOf(ShaderProperty.Color, material, values);
        if (!JoinsLast(shader, material, values, tint))
            Begin(shader, material, values, localToScene, tint);
        m_Calls[m_CallCount - 1].IndexCount += indices;

        if (shader.Program.Recolors)
            tint = Vector4.One;
        ref readonly Matrix4x4 toWritten = ref shader.Program.MovesVertices ? ref s_Identity : ref localToScene;
        if (mesh.Edges.Length < vertices)
            WriteVertices(mesh.Vertices, ColorsOf(mesh, shader, tint), toWritten);
        else
            WriteVertices(mesh.Vertices, ColorsOf(mesh, shader, tint), toWritten, mesh.Edges, shader.Stencil == StencilUse.Write ? default : PixelIn(localToScene));
        if (shader.Program.ReadsUv)
            WriteUvs(mesh);
        WriteIndices(mesh.Indices[..indices]);
        m_Vertices += vertices;
        m_Indices += indices;
    }

    /// <summary>Draws what has been added, into the target that is set.</summary>
    public void Flush()
    {
        if (m_CallCount > 0)
            device.Draw(m_Calls.AsSpan(0, m_CallCount), m_Vertices, m_Indices, m_SceneToClip);
        Forget();
    }

    /// <summary>Lets go of what has been added without drawing it.</summary>
    public void Forget()
    {
        // Nothing here may keep a material alive that the game has dropped.
        Array.Clear(m_Calls, 0, m_CallCount);
        m_CallCount = 0;
        m_Vertices = 0;
        m_Indices = 0;
        m_Room = default;
    }

    bool JoinsLast(Shader shader, Material material, PropertyBlock? values, Vector4 tint)
    {
        if (m_CallCount == 0)
            return false;
        ref DrawCall last = ref m_Calls[m_CallCount - 1];
        if (last.Program != shader.Program || last.Clip != Clip || shader.Program.MovesVertices || (shader.Program.Recolors && last.Tint != tint))
            return false;
        if (last.Material == material && (last.Values is null || values is null ? last.Values == values : last.Values.Matches(values)))
            return true;
        // "_Color" lies in the vertices, so programs without properties of their own don't care whose mesh it is.
        return shader.Program is { Uniforms.Length: 0, Recolors: false } && last.Stencil == shader.Stencil
            && (shader.Stencil == StencilUse.None || StencilOf(shader, material, values) == (last.StencilReference, last.StencilMask));
    }

    void Begin(Shader shader, Material material, PropertyBlock? values, in Matrix4x4 localToScene, Vector4 tint)
    {
        if (m_CallCount == m_Calls.Length)
            Array.Resize(ref m_Calls, m_CallCount * 2);
        ref DrawCall call = ref m_Calls[m_CallCount++];
        call = new() { Program = shader.Program, Material = material, Values = values, Stencil = shader.Stencil, Clip = Clip, FirstIndex = m_Indices };
        if (shader.Stencil != StencilUse.None)
            (call.StencilReference, call.StencilMask) = StencilOf(shader, material, values);
        if (shader.Program.MovesVertices)
            call.LocalToScene = localToScene;
        if (shader.Program.Recolors)
            call.Tint = tint;
    }

    static (int Reference, int Mask) StencilOf(Shader shader, Material material, PropertyBlock? values) =>
        ((int)VectorOf(ShaderProperty.StencilReference, material, values).X, (int)VectorOf(shader.StencilMask, material, values).X);

    static Vector4 VectorOf(int property, Material material, PropertyBlock? values) =>
        values is not null && values.TryGetVector(property, out Vector4 value) ? value : material.GetVector(property);

    /// <summary>The colours of the mesh with the tint in them, one for each vertex. A mesh that has fewer counts as white.</summary>
    ReadOnlySpan<Color32> ColorsOf(Mesh mesh, Shader shader, Vector4 tint)
    {
        int count = mesh.Vertices.Length;
        ReadOnlySpan<Color32> colors = shader.IsOneColor || mesh.Colors.Length < count ? [] : mesh.Colors;
        if (tint == Vector4.One && !shader.IsOpaque && !colors.IsEmpty)
            return colors;
        if (m_Tinted.Length < count)
            m_Tinted = new Color32[Math.Max(count, m_Tinted.Length * 2)];
        Span<Color32> tinted = m_Tinted.AsSpan(0, count);
        if (colors.IsEmpty)
            tinted.Fill((Color32)(Color)(shader.IsOpaque ? tint with { W = 1 } : tint));
        else
            Tint(colors[..count], tinted, tint, shader.IsOpaque);
        return tinted;
    }

    /// <summary>Multiplies each colour with the tint.</summary>
    static void Tint(ReadOnlySpan<Color32> colors, Span<Color32> tinted, Vector4 tint, bool isOpaque)
    {
        // In 256ths, so that a factor of 1 leaves every colour as it is.
        Vector4 scaled = Vector4.Clamp(tint, Vector4.Zero, Vector4.One) * 256 + new Vector4(0.5f);
        uint r = (uint)scaled.X;
        uint g = (uint)scaled.Y;
        uint b = (uint)scaled.Z;
        uint a = (uint)scaled.W;
        uint solid = isOpaque ? 255u : 0;
        // At night and in the rain, nearly everything is tinted: four colours at a time take a quarter off the whole frame.
        Vector128<ushort> factors = Vector128.Create((ulong)a << 48 | (ulong)b << 32 | g << 16 | r).AsUInt16();
        Vector128<byte> opaque = Vector128.Create(solid << 24).AsByte();
        ReadOnlySpan<Vector128<byte>> fours = MemoryMarshal.Cast<Color32, Vector128<byte>>(colors);
        Span<Vector128<byte>> tintedFours = MemoryMarshal.Cast<Color32, Vector128<byte>>(tinted);
        for (int i = 0; i < fours.Length; i++)
        {
            (Vector128<ushort> first, Vector128<ushort> last) = Vector128.Widen(fours[i]);
            tintedFours[i] = Vector128.Narrow(first * factors >> 8, last * factors >> 8) | opaque;
        }
        for (int i = fours.Length * 4; i < colors.Length; i++)
        {
            Color32 c = colors[i];
            tinted[i] = new((byte)(c.R * r >> 8), (byte)(c.G * g >> 8), (byte)(c.B * b >> 8), (byte)(c.A * a >> 8 | solid));
        }
    }

    void WriteVertices(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<Color32> colors, in Matrix4x4 matrix)
    {
        Vector128<float> x = matrix.X.AsVector128(), y = matrix.Y.AsVector128(), z = matrix.Z.AsVector128(), origin = matrix.W.AsVector128();
        fixed (Vector3* from = vertices)
        fixed (Color32* color = colors)
        {
            float* at = (float*)from, to = (float*)(m_Room.Vertices + m_Vertices);
            for (int i = 0; i < vertices.Length; i++, at += 3, to += 4)
            {
                Vector128<float> place = Vector128.MultiplyAddEstimate(x, Vector128.Create(at[0]),
                    Vector128.MultiplyAddEstimate(y, Vector128.Create(at[1]), Vector128.MultiplyAddEstimate(z, Vector128.Create(at[2]), origin)));
                // The colour takes the fourth place as it is, bit by bit.
                place.WithElement(3, ((float*)color)[i]).Store(to);
            }
        }
    }

    /// <summary>Writes the vertices of a mesh with smooth borders. The size of a pixel is given in the mesh's own units.</summary>
    void WriteVertices(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<Color32> colors, in Matrix4x4 matrix, ReadOnlySpan<MeshEdge> edges, Vector2 pixel)
    {
        Vector128<float> x = matrix.X.AsVector128(), y = matrix.Y.AsVector128(), z = matrix.Z.AsVector128(), origin = matrix.W.AsVector128();
        Vector128<float> pixels = (pixel * MeshEdge.Unit).AsVector128();
        fixed (Vector3* from = vertices)
        fixed (MeshEdge* edge = edges)
        fixed (Color32* color = colors)
        {
            float* to = (float*)(m_Room.Vertices + m_Vertices);
            for (int i = 0; i < vertices.Length; i++, to += 4)
            {
                // One by one, the numbers of a step take longer to become floats than all the rest.
                Vector128<sbyte> step = Vector128.CreateScalarUnsafe((int)*(short*)(edge + i)).AsSByte();
                Vector128<float> at = Vector128.MultiplyAddEstimate(Vector128.ConvertToSingle(Vector128.WidenLower(Vector128.WidenLower(step))), pixels, from[i].AsVector128());
                Vector128<float> place = Vector128.MultiplyAddEstimate(x, Vector128.Create(at[0]),
                    Vector128.MultiplyAddEstimate(y, Vector128.Create(at[1]), Vector128.MultiplyAddEstimate(z, Vector128.Create(at[2]), origin)));
                // An outer vertex gets no alpha. Inner and outer ones take turns, and a processor that has to guess which comes next loses more time than all the rest takes.
                uint seen = ((uint*)color)[i] & uint.MaxValue >> (Unsafe.BitCast<bool, byte>(edge[i].IsOutside) << 3);
                place.WithElement(3, BitConverter.UInt32BitsToSingle(seen)).Store(to);
            }
        }
    }

    /// <summary>How long a pixel is along the mesh's x and y, where the mesh stands.</summary>
    Vector2 PixelIn(in Matrix4x4 localToScene)
    {
        float depth = Vector4.Dot(localToScene.W, new(m_SceneToClip.M14, m_SceneToClip.M24, m_SceneToClip.M34, m_SceneToClip.M44));
        float pixelsPerUnit = new Vector3(m_SceneToClip.M12, m_SceneToClip.M22, m_SceneToClip.M32).Length() * TargetHeight / (2 * depth);
        Vector2 pixels = new Vector2(localToScene.X.Length(), localToScene.Y.Length()) * pixelsPerUnit;
        // Behind the camera, or without any size, there is no border to see.
        return pixels.X > 0 && pixels.Y > 0 ? Vector2.One / pixels : default;
    }

    void WriteUvs(Mesh mesh)
    {
        Span<Vector2> to = new(m_Room.Uvs + m_Vertices, mesh.Vertices.Length);
        if (mesh.Uvs.Length >= to.Length)
        {
            mesh.Uvs[..to.Length].CopyTo(to);
            return;
        }
        // Art that was drawn without a thought of textures still takes gradients and pictures: across its box.
        Vector3 min = mesh.Bounds.Min, size = mesh.Bounds.Size;
        Vector2 scale = new(size.X > 0 ? 1 / size.X : 0, size.Y > 0 ? 1 / size.Y : 0);
        for (int i = 0; i < to.Length; i++)
            to[i] = new Vector2(mesh.Vertices[i].X - min.X, mesh.Vertices[i].Y - min.Y) * scale;
    }

    void WriteIndices(MeshIndices indices)
    {
        uint* to = m_Room.Indices + m_Indices;
        uint first = (uint)m_Vertices;
        fixed (ushort* from = indices.Short)
        {
            int i = 0;
            for (; i <= indices.Short.Length - Vector256<ushort>.Count; i += Vector256<ushort>.Count)
            {
                (Vector256<uint> lower, Vector256<uint> upper) = Vector256.Widen(Vector256.Load(from + i));
                (lower + Vector256.Create(first)).Store(to + i);
                (upper + Vector256.Create(first)).Store(to + i + Vector256<uint>.Count);
            }
            for (; i < indices.Short.Length; i++)
                to[i] = from[i] + first;
        }
        for (int i = 0; i < indices.Long.Length; i++)
            to[i] = (uint)indices.Long[i] + first;
    }
}
