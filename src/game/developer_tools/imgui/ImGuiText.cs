using System.Text;
using ImGuiNET;

namespace DezoDebug;

/// <summary>Measures and writes texts as they are, whatever marks for ImGui they seem to have in them, and without a new string for each.</summary>
sealed unsafe class ImGuiText
{
    byte[] m_Bytes = new byte[1024];

    /// <param name="wrap">How wide a line may be; 0 is any.</param>
    public Vector2 Measure(string text, float wrap)
    {
        int length = Encode(text);
        Vector2 size;
        fixed (byte* first = m_Bytes)
            ImGuiNative.igCalcTextSize(&size, first, first + length, 0, wrap > 0 ? wrap : -1);
        return size;
    }

    public void Write(ImDrawListPtr list, string text, Vector2 at, uint color, float wrap)
    {
        int length = Encode(text);
        fixed (byte* first = m_Bytes)
            ImGuiNative.ImDrawList_AddText_FontPtr(list, ImGui.GetFont(), ImGui.GetFontSize(), at, color, first, first + length, wrap, null);
    }

    int Encode(string text)
    {
        int most = Encoding.UTF8.GetMaxByteCount(text.Length);
        if (m_Bytes.Length < most)
            m_Bytes = new byte[most * 2];
        return Encoding.UTF8.GetBytes(text, m_Bytes);
    }
}
