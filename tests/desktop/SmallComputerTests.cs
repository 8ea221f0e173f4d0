using Desktop.Scenes;
using GL = Silk.NET.OpenGL.GL;
using GLEnum = Silk.NET.OpenGL.GLEnum;

namespace Tests.Desktop;

/// <summary>A small computer has no OpenGL 3.3, but that of tablets, which can do less and forgives less.</summary>
public sealed class SmallComputerTests : TestSession
{
    [Fact]
    public void Every_shader_looks_as_on_others() => AssertLooksTheSame(static () =>
    {
        const int Size = 20;
        Shader[] all = [.. typeof(Shaders).GetFields().Select(static field => (Shader)field.GetValue(null)!)];
        Texture colors = new(2, 2);
        colors.SetPixels([Color32.White, new(255, 0, 0, 255), new(0, 255, 0, 255), new(0, 0, 255, 128)]);
        RenderTexture sheet = new(all.Length * Size, Size, samples: 4);
        RenderTexture.Active = sheet;
        for (int i = 0; i < all.Length; i++)
        {
            Material material = new(all[i]) { Color = new(0.2f, 0.4f, 0.6f), MainTexture = colors };
            foreach (ShaderUniform uniform in all[i].Program.Uniforms.Where(static uniform => uniform.Kind != UniformKind.Sampler2D))
                material.SetVector(uniform.Property, new(0.5f));
            Matrix4x4 place = Matrix4x4.CreateScale(Size / 2) * Matrix4x4.CreateTranslation((i + 0.5f) * Size, Size / 2, 0);
            Pen.Mesh(Primitives.Create(Primitive.Quad), place, material);
        }
        RenderTexture.Active = null;
        return sheet;
    });

    [Fact]
    public void The_dressing_room_looks_as_on_others() => AssertLooksTheSame(static () =>
    {
        DeviceProfile.Current.Screen.Resize(640, 400);
        Session.Current.Picture.DrawsScreen = false;
        DressingScene.Open();
        for (int frame = 0; frame < 60; frame++)
            Session.Current.Tick();
        return Session.Current.Picture.Capture();
    });

    void AssertLooksTheSame(Func<Texture> draw)
    {
        Color32[] usual = Draw(GlKind.Desktop, draw);
        // What no driver has.
        Color32[] small = Draw(GlKind.Desktop with { MajorVersion = 9 }, draw);
        Assert.Equal(0, usual.Zip(small).Count(static pixels => pixels.First != pixels.Second));
    }

    Color32[] Draw(GlKind first, Func<Texture> draw)
    {
        Session.Dispose();
        using SdlWindow window = SdlWindow.Open(new("small", 64, 64, Offscreen: true), first, GlKind.Tablet);
        using GlGraphicsDevice device = new(SdlWindow.GetProcAddress);
        Assert.True(first == GlKind.Desktop || device.Version.StartsWith("OpenGL ES", StringComparison.Ordinal));
        using GL gl = GL.GetApi(SdlWindow.GetProcAddress);
        using Session session = new(new() { Graphics = device, Time = new SteppedTimeSource() });
        Color32[] seen = draw().GetPixels();
        Assert.Equal(GLEnum.NoError, gl.GetError());
        return seen;
    }
}
