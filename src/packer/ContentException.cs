namespace Packer;

/// <summary>
/// A source that can't be packed. The message begins with file and line in the form that editors and build tools turn
/// into a link.
/// </summary>
public sealed class ContentException(string file, int line, string message, Exception? inner = null)
    : Exception(line > 0 ? $"{file}({line}): error: {message}" : $"{file}: error: {message}", inner);
