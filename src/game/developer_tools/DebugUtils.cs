using System.Globalization;

namespace DezoDebug;

public static class DebugUtils
{
    static readonly string[] s_Units = ["B", "KB", "MB", "GB", "TB", "PB", "EB"];

    /// <summary>A number of bytes in words, such as 1.5 KB.</summary>
    public static string ByteFormat(long numBytes)
    {
        double value = Math.Abs((double)numBytes);
        int unit = 0;
        for (; value >= 1024; value /= 1024)
            unit++;
        value = Math.CopySign(Math.Round(value, 1, MidpointRounding.ToEven), numBytes);
        return string.Create(CultureInfo.InvariantCulture, $"{value:0.##} {s_Units[unit]}");
    }

    /// <summary>Puts arguments into a text. One that they don't fit into stays as it is: nobody fails for what he wanted to say.</summary>
    public static string Format(string format, params object?[] args)
    {
        try
        {
            return string.Format(CultureInfo.InvariantCulture, format, args);
        }
        catch (FormatException)
        {
            return format;
        }
    }
}
