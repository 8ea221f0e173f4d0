using System.Runtime.InteropServices;
using ImGuiNET;

namespace DezoDebug;

/// <summary>The letters in every size that the panel shows, each drawn for the pixels that it gets.</summary>
sealed unsafe class ImGuiFonts : IDisposable
{
    /// <summary>Latin, Greek and Cyrillic, and the marks between them. Others are shown as a question mark.</summary>
    static readonly ushort[] s_Characters = [0x20, 0x24F, 0x2B0, 0x2FF, 0x370, 0x52F, 0x1E00, 0x1EFF, 0x2000, 0x206F, 0x20A0, 0x20BF, 0x2190, 0x2199, 0];

    readonly GCHandle m_Letters = GCHandle.Alloc(ReadLetters(), GCHandleType.Pinned);
    readonly GCHandle m_Characters = GCHandle.Alloc(s_Characters, GCHandleType.Pinned);
    readonly SortedDictionary<int, ImFontPtr> m_Fonts = new() { [16] = default };
    float m_Scale;
    bool m_IsComplete;

    public Texture Texture { get; private set; } = new(1, 1);

    /// <summary>Keeps letters of one size in use until it is disposed.</summary>
    public readonly ref struct Use
    {
        public void Dispose() => ImGui.PopFont();
    }

    public Use Take(GuiStyle style)
    {
        int size = Math.Clamp((int)MathF.Round(style.FontSize), 4, 100);
        if (!m_Fonts.TryGetValue(size, out ImFontPtr font) || font.NativePtr is null)
        {
            // The size is there in the next frame. Until then the nearest one has to do.
            m_Fonts[size] = default;
            m_IsComplete = false;
            font = m_Fonts.Where(static found => found.Value.NativePtr is not null).MinBy(found => Math.Abs(found.Key - size)).Value;
        }
        ImGui.PushFont(font);
        return default;
    }

    /// <summary>Makes the letters that are still missing. To be called between frames only.</summary>
    public void Prepare(float scale)
    {
        if (m_IsComplete && scale == m_Scale)
            return;
        (m_Scale, m_IsComplete) = (scale, true);
        ImFontAtlasPtr atlas = ImGui.GetIO().Fonts;
        atlas.Clear();
        atlas.Flags |= ImFontAtlasFlags.NoMouseCursors;
        ImFontConfig* config = ImGuiNative.ImFontConfig_ImFontConfig();
        config->FontDataOwnedByAtlas = 0;
        config->OversampleH = 1;
        config->PixelSnapH = 1;
        foreach (int size in m_Fonts.Keys.ToArray())
        {
            ImFontPtr font = atlas.AddFontFromMemoryTTF(m_Letters.AddrOfPinnedObject(), ((byte[])m_Letters.Target!).Length,
                MathF.Max(MathF.Round(size * scale), 1), config, m_Characters.AddrOfPinnedObject());
            font.Scale = 1 / scale;
            m_Fonts[size] = font;
        }
        ImGuiNative.ImFontConfig_destroy(config);
        atlas.GetTexDataAsRGBA32(out byte* pixels, out int width, out int height);
        Texture.Destroy();
        Texture = new Texture(width, height, "panel letters");
        // The first row is the upper one, and the places of the letters are counted from there, too.
        Texture.SetPixels(new ReadOnlySpan<Color32>(pixels, width * height));
        atlas.ClearTexData();
    }

    public void Dispose()
    {
        ImGui.GetIO().Fonts.Clear();
        m_Letters.Free();
        m_Characters.Free();
        Texture.Destroy();
    }

    static byte[] ReadLetters()
    {
        using Stream stream = typeof(Font).Assembly.GetManifestResourceStream("fonts/Nunito-SemiBold.ttf")
            ?? throw new EngineException("The engine comes without its own letters; the panel has none to show.");
        byte[] bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }
}
