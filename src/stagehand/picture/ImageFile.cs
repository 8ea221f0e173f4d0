using System.Runtime.InteropServices;
using SkiaSharp;

namespace Stagehand;

/// <summary>Pictures as files: writes PNG, reads PNG and JPEG.</summary>
public static class ImageFile
{
    /// <summary>How a picture is made smaller: every pixel counts, so that no thin line gets lost.</summary>
    static readonly SKSamplingOptions s_Halving = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <param name="isQuick">Whether packing has to be fast, for a game that waits. The file gets larger then.</param>
    public static byte[] ToPng(int width, int height, ReadOnlySpan<Color32> pixels, bool isQuick = false)
    {
        using SKBitmap bitmap = new(Layout(width, height));
        Span<Color32> rows = MemoryMarshal.Cast<byte, Color32>(bitmap.GetPixelSpan());
        for (int y = 0; y < height; y++)
            pixels.Slice(y * width, width).CopyTo(rows[((height - 1 - y) * width)..]);
        using SKPixmap packed = bitmap.PeekPixels();
        SKPngEncoderOptions how = isQuick ? new(SKPngEncoderFilterFlags.Up, zLibLevel: 1) : SKPngEncoderOptions.Default;
        using SKData data = packed.Encode(how) ?? throw new EngineException($"A picture of {width} x {height} pixels can't be packed.");
        return data.ToArray();
    }

    public static byte[] ToPng(Texture texture, bool isQuick = false) => ToPng(texture.Width, texture.Height, texture.GetPixels(), isQuick);

    /// <summary>Reads a picture, also in the background; null for a file that isn't one, or is larger than it may be.</summary>
    /// <param name="longestSide">In pixels. A small file can hold a picture that fills the memory.</param>
    /// <param name="mustBeWhole">Whether a file that has lost its end is refused. Otherwise the picture has what is left of it.</param>
    /// <param name="halvings">How often the picture's sides are halved, for whoever shows it small.</param>
    public static Texture? Read(ReadOnlySpan<byte> file, string name = "", int longestSide = Texture.MaxSize, bool mustBeWhole = false, int halvings = 0)
    {
        using SKData data = SKData.CreateCopy(file);
        using SKCodec? codec = SKCodec.Create(data);
        if (codec is null || Math.Max(codec.Info.Width, codec.Info.Height) > longestSide)
            return null;
        using SKBitmap bitmap = new(Layout(codec.Info.Width, codec.Info.Height));
        SKCodecResult result = codec.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result != SKCodecResult.Success && (mustBeWhole || result != SKCodecResult.IncompleteInput))
            return null;
        if (halvings == 0)
            return ToTexture(bitmap, name);
        using SKBitmap small = bitmap.Resize(Layout(Math.Max(bitmap.Width >> halvings, 1), Math.Max(bitmap.Height >> halvings, 1)), s_Halving);
        return ToTexture(small, name);
    }

    static Texture ToTexture(SKBitmap bitmap, string name)
    {
        Texture texture = new(bitmap.Width, bitmap.Height, name);
        Span<Color32> rows = MemoryMarshal.Cast<byte, Color32>(bitmap.GetPixelSpan());
        for (int y = 0; y < bitmap.Height; y++)
            texture.SetPixels(0, y, bitmap.Width, 1, rows.Slice((bitmap.Height - 1 - y) * bitmap.Width, bitmap.Width));
        return texture;
    }

    static SKImageInfo Layout(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
}
