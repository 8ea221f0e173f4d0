using System.Text;

namespace Stagehand;

/// <summary>A text, or any bytes whose meaning only the game knows.</summary>
public sealed class TextAsset(ReadOnlyMemory<byte> bytes) : EngineObject
{
    public ReadOnlyMemory<byte> Bytes { get; } = bytes;

    /// <summary>The bytes read as UTF-8, without the mark that some editors put before it.</summary>
    public string Text => field ??= Encoding.UTF8.GetString(Bytes.Span).TrimStart('\uFEFF');
}
