/*
 * Turns shader sources into linked OpenGL programs and gives them what each draw call needs.
 * PrepareTextures goes over all calls of a batch first, as resolving a texture binds other
 * framebuffers. Use then runs before each draw: it fetches the program through Take, which
 * compiles a missing one, and sets matrices, tint, textures and properties. OpenGL sends uniform
 * values to the program in use, so the setters of GlProgram count on Use having selected it.
 */
using Silk.NET.OpenGL;

namespace Stagehand;

/// <summary>Compiles programs when they are first needed and sets their properties before each draw.</summary>
sealed class GlPrograms(GL gl, GlSurfaces surfaces, GraphicsDevice device) : IDisposable
{
    /// <summary>What every program begins with. OpenGL ES wants to be told how exact numbers are: as exact as elsewhere.</summary>
    readonly string m_Dialect = device.Version.StartsWith("OpenGL ES", StringComparison.Ordinal)
        ? "#version 300 es\nprecision highp float; precision highp int; precision highp sampler2D;"
        : "#version 330 core";
    readonly List<GlProgram?> m_Compiled = [];
    readonly Texture m_White = Texture.Filled(1, 1, Color32.White);
    GlProgram? m_Current;

    /// <summary>Brings every texture that will be seen up to date. Returns whether that has bound other buffers.</summary>
    public bool PrepareTextures(ReadOnlySpan<DrawCall> calls)
    {
        bool hasBound = false;
        foreach (ref readonly DrawCall call in calls)
        {
            foreach (ShaderUniform uniform in call.Program.Uniforms)
            {
                // Resolve has to run for each texture, so the results are joined with |=; a
                // short-circuiting || would skip the rest after the first true.
                if (uniform.Kind == UniformKind.Sampler2D)
                    hasBound |= surfaces[TextureOf(call, uniform).SurfaceOn(device)].Resolve();
            }
        }
        return hasBound;
    }

    public void Use(in DrawCall call, in Matrix4x4 sceneToClip)
    {
        GlProgram program = Take(call.Program);
        if (program != m_Current)
            gl.UseProgram(program.Id);
        m_Current = program;
        program.SetSceneToClip(sceneToClip);
        if (call.Program.MovesVertices)
            program.SetLocalToScene(call.LocalToScene);
        if (call.Program.Recolors)
            program.SetTint(call.Tint);

        // Only samplers take a unit: a float followed by two samplers gives those units 0 and 1.
        int unit = 0;
        // Locations has the order and length of the wanted shader's uniforms, even when the
        // fallback was compiled. OpenGL ignores values for location -1.
        for (int i = 0; i < program.Locations.Length; i++)
        {
            ShaderUniform uniform = call.Program.Uniforms[i];
            if (uniform.Kind == UniformKind.Sampler2D)
                BindTexture(program.Locations[i], unit++, surfaces[TextureOf(call, uniform).SurfaceOn(device)].Texture);
            else
                program.Set(program.Locations[i], uniform, call);
        }
    }

    /// <summary>The program on the card, compiled when it is first wanted.</summary>
    public GlProgram Take(ShaderProgram program)
    {
        // With two entries and an index of 5, four nulls are added, so that slot 5 exists.
        while (m_Compiled.Count <= program.Index)
            m_Compiled.Add(null);
        // A fallback is stored here too, so a shader that fails is compiled and logged once.
        return m_Compiled[program.Index] ??= Compile(program);
    }

    public void Dispose()
    {
        foreach (GlProgram? program in m_Compiled)
            program?.Dispose();
    }

    /// <summary>
    /// If the vertex colour program itself fails, there is nothing to fall back to and the
    /// exception goes on to the caller.
    /// </summary>
    GlProgram Compile(ShaderProgram program)
    {
        try
        {
            return GlProgram.Compile(gl, m_Dialect, program, program);
        }
        catch (EngineException failure) when (program != Shaders.VertexColor.Program)
        {
            // A driver that refuses one shader still shows the meshes.
            Log.Exception(failure);
            return GlProgram.Compile(gl, m_Dialect, Shaders.VertexColor.Program, program);
        }
    }

    /// <summary>
    /// The call's own values win over the material's; white gives a sampler something to read when
    /// neither has a texture.
    /// </summary>
    Texture TextureOf(in DrawCall call, in ShaderUniform uniform) =>
        call.Values?.GetTexture(uniform.Property) ?? call.Material.GetTexture(uniform.Property) ?? m_White;

    void BindTexture(int location, int unit, uint texture)
    {
        // Binding goes to the active unit, so that is chosen first. The uniform gets the unit's
        // number, not the texture's.
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.Uniform1(location, unit);
    }
}

sealed unsafe class GlProgram : IDisposable
{
    readonly GL m_Gl;
    readonly int m_SceneToClip, m_LocalToScene, m_Tint;
    /// <summary>
    /// A program keeps its uniforms while others are in use, so each remembers its own last matrix.
    /// Linking sets uniforms to zero, as this field is at first, so the comparison holds from the
    /// start.
    /// </summary>
    Matrix4x4 m_LastSceneToClip;

    GlProgram(GL gl, uint id, ShaderProgram source)
    {
        (m_Gl, Id) = (gl, id);
        m_SceneToClip = gl.GetUniformLocation(id, "u_SceneToClip");
        m_LocalToScene = gl.GetUniformLocation(id, "u_LocalToScene");
        m_Tint = gl.GetUniformLocation(id, "u_Tint");
        Locations = [.. source.Uniforms.Select(uniform => gl.GetUniformLocation(id, uniform.Name))];
    }

    public uint Id { get; }

    /// <summary>Where the card keeps each of the properties; -1 for one that the program makes no use of.</summary>
    public int[] Locations { get; }

    /// <summary>Compiles a program on the card. Its properties are those of the program that was wanted, which can be another one.</summary>
    public static GlProgram Compile(GL gl, string dialect, ShaderProgram source, ShaderProgram wanted)
    {
        // The vertices have no use for what a pixel shows, and some of it isn't allowed there.
        string forVertices = source.Source[..source.Source.IndexOf("vec4 paint()", StringComparison.Ordinal)];
        // The vertex stage gets only the source before paint(), so the source must contain that
        // text word for word, and place or recolor must be defined by then. Vertices that the
        // shader doesn't move are in scene coordinates already and skip the local matrix.
        string place = source.MovesVertices ? "place(a_Vertex)" : "a_Vertex";
        string vertexColor = source.Recolors ? "recolor(a_Color) * u_Tint" : "a_Color";
        string scene = source.MovesVertices ? "(u_LocalToScene * vec4(vertex, 1.0)).xyz" : "vertex";
        uint id = gl.CreateProgram();
        // The #line makes the driver's messages count from the start of the shader's own source.
        uint vertex = CompileStage(gl, source, ShaderType.VertexShader, $$"""
            {{dialect}}
            {{ShaderProgram.Read("vertex.glsl")}}
            #line 1
            {{forVertices}}
            void main()
            {
                vec3 vertex = {{place}};
                vertexColor = premultiplied({{vertexColor}});
                uv = a_Uv;
                scenePosition = {{scene}};
                gl_Position = u_SceneToClip * vec4(scenePosition, 1.0);
            }
            """);
        // An alpha of 1.25 with a red of 1 becomes alpha 1 and red 0.8; up to an alpha of 1 the
        // divisor stays 1.
        uint pixel = CompileStage(gl, source, ShaderType.FragmentShader, $$"""
            {{dialect}}
            {{ShaderProgram.Read("pixel.glsl")}}
            #line 1
            {{source.Source}}
            void main()
            {
                // At the edge of a triangle the middle of a pixel can lie outside, where a border that fades would shine.
                color = max(vertexColor, 0.0) / max(vertexColor.a, 1.0);
                o_Pixel = paint();
            }
            """);
        gl.AttachShader(id, vertex);
        gl.AttachShader(id, pixel);
        gl.LinkProgram(id);
        if (gl.GetProgram(id, ProgramPropertyARB.LinkStatus) == 0)
            throw new EngineException($"The shader {source.File} doesn't fit together: {gl.GetProgramInfoLog(id)}");
        // An attached shader is only marked here; it goes when the program is deleted.
        gl.DeleteShader(vertex);
        gl.DeleteShader(pixel);
        return new GlProgram(gl, id, wanted);
    }

    public void SetSceneToClip(in Matrix4x4 matrix)
    {
        if (matrix == m_LastSceneToClip)
            return;
        m_LastSceneToClip = matrix;
        SetMatrix(m_SceneToClip, matrix);
    }

    public void SetTint(Vector4 tint) => m_Gl.Uniform4(m_Tint, tint.X, tint.Y, tint.Z, tint.W);

    public void SetLocalToScene(in Matrix4x4 matrix) => SetMatrix(m_LocalToScene, matrix);

    public void Set(int location, in ShaderUniform uniform, in DrawCall call)
    {
        // A block that has the property hides the material's list. An empty list means a single
        // value, looked up below in the same order.
        ReadOnlySpan<Vector4> list = call.Values is { } values && values.Has(uniform.Property)
            ? values.GetVectors(uniform.Property)
            : call.Material.GetVectors(uniform.Property);
        if (!list.IsEmpty)
        {
            fixed (Vector4* first = list)
                m_Gl.Uniform4(location, (uint)list.Length, (float*)first);
            return;
        }
        if (call.Values is null || !call.Values.TryGetVector(uniform.Property, out Vector4 value))
            value = call.Material.GetVector(uniform.Property);
        // Single numbers travel in X; for an int the fraction is cut off, so 2.9 becomes 2.
        switch (uniform.Kind)
        {
            case UniformKind.Float: m_Gl.Uniform1(location, value.X); break;
            case UniformKind.Int: m_Gl.Uniform1(location, (int)value.X); break;
            default: m_Gl.Uniform4(location, value.X, value.Y, value.Z, value.W); break;
        }
    }

    public void Dispose() => m_Gl.DeleteProgram(Id);

    // Matrices here multiply from the right and lie in rows; the card reads the same sixteen numbers as columns.
    void SetMatrix(int location, Matrix4x4 matrix) => m_Gl.UniformMatrix4(location, 1, false, (float*)&matrix);

    /// <summary>
    /// A failure carries the driver's log in an EngineException, the type that GlPrograms.Compile
    /// catches to fall back.
    /// </summary>
    static uint CompileStage(GL gl, ShaderProgram source, ShaderType stage, string text)
    {
        uint id = gl.CreateShader(stage);
        gl.ShaderSource(id, text);
        gl.CompileShader(id);
        return gl.GetShader(id, ShaderParameterName.CompileStatus) != 0
            ? id
            : throw new EngineException($"The shader {source.File} isn't right: {gl.GetShaderInfoLog(id)}");
    }
}
