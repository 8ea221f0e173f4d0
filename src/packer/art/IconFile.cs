/*
 * Draws a mesh once for each size, encodes the pictures as PNG and joins them behind a header and
 * a table of entries. The pictures come first, because the table needs their lengths to say where
 * each one starts.
 */
using SkiaSharp;

namespace Packer.Art;

/// <summary>Makes a program's icon file out of a drawing: the same picture in all sizes that systems show.</summary>
static class IconFile
{
    const int HeaderBytes = 6, EntryBytes = 16;

    /// <summary>How many times wider and higher than its icon each picture is drawn at first. Shrinking it makes the borders smooth.</summary>
    const int Fineness = 8;

    static readonly int[] s_Sizes = [256, 128, 64, 48, 32, 24, 16];

    public static byte[] Make(Mesh drawing)
    {
        byte[][] pictures = Array.ConvertAll(s_Sizes, size => Draw(drawing, size));
        using MemoryStream file = new();
        using BinaryWriter writer = new(file);
        // The header: a reserved 0, type 1 for an icon, and the number of pictures.
        WriteShorts(0, 1, pictures.Length);
        // With seven sizes the first picture starts at 6 + 16 * 7 = 118, and each later one where
        // the one before it ends.
        int start = HeaderBytes + EntryBytes * pictures.Length;
        for (int i = 0; i < pictures.Length; i++)
        {
            // One byte for a side; 0 stands for 256.
            byte side = (byte)s_Sizes[i];
            writer.Write([side, side, 0, 0]);
            // One colour plane, and 32 bits for a pixel.
            WriteShorts(1, 32);
            writer.Write(pictures[i].Length);
            writer.Write(start);
            start += pictures[i].Length;
        }
        foreach (byte[] picture in pictures)
            writer.Write(picture);
        return file.ToArray();

        void WriteShorts(params ReadOnlySpan<int> values)
        {
            foreach (int value in values)
                writer.Write((ushort)value);
        }
    }

    static byte[] Draw(Mesh drawing, int size)
    {
        int fineSize = size * Fineness;
        Vector3 middle = drawing.Bounds.Center;
        // The longer side fills the picture: at size 16, a drawing of 4 x 2 units is scaled by 128
        // / 4 = 32 and covers 128 x 64 fine pixels, centred.
        float scale = fineSize / Math.Max(drawing.Bounds.Size.X, drawing.Bounds.Size.Y);
        // The vertices are drawn without indices, so each corner of a triangle needs its own place
        // and colour.
        int[] corners = drawing.Indices.ToArray();
        SKPoint[] places = new SKPoint[corners.Length];
        SKColor[] colors = new SKColor[corners.Length];
        for (int i = 0; i < corners.Length; i++)
        {
            // Relative to the middle, with y up; rows of pixels count downwards, so y is
            // subtracted below.
            Vector3 place = (drawing.Vertices[corners[i]] - middle) * scale;
            Color32 color = drawing.Colors[corners[i]];
            (places[i], colors[i]) = (new(fineSize / 2f + place.X, fineSize / 2f - place.Y), new(color.R, color.G, color.B, color.A));
        }

        using SKSurface fine = SKSurface.Create(new SKImageInfo(fineSize, fineSize)), exact = SKSurface.Create(new SKImageInfo(size, size));
        using SKPaint paint = new() { Color = SKColors.White };
        fine.Canvas.DrawVertices(SKVertexMode.Triangles, places, colors, paint);
        using SKImage large = fine.Snapshot();
        exact.Canvas.DrawImage(large, new SKRect(0, 0, size, size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using SKImage small = exact.Snapshot();
        using SKData data = small.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
