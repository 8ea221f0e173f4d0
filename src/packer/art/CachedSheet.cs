/*
 * Writes a sheet's tree of parts to a stream, each part before those below it, and builds the tree
 * again from there. Nothing in the stream marks a field, so Write and ReadPart must keep the same
 * order and types. The path isn't stored: the caller of Read gives it, and ArtSheet hands it to
 * the parts.
 */
using System.Text;

namespace Packer.Art;

/// <summary>Stores drawings that have been read, so that only changed ones cost their time again.</summary>
static class CachedSheet
{
    public static void Write(Stream stream, ArtSheet sheet)
    {
        using BinaryWriter writer = new(stream, Encoding.UTF8, leaveOpen: true);
        Write(writer, sheet.Root);
    }

    public static ArtSheet Read(string file, Stream stream)
    {
        using BinaryReader reader = new(stream);
        return new ArtSheet(file, ReadPart(reader));
    }

    static void Write(BinaryWriter writer, ArtPart part)
    {
        writer.Write(part.Name);
        writer.Write(part.Position.X);
        writer.Write(part.Position.Y);
        writer.Write(part.Angle);
        writer.Write(part.Scale.X);
        writer.Write(part.Scale.Y);
        // Length 0 stands for a part without shapes of its own, whose mesh stays null when it is
        // read.
        byte[] mesh = part.Mesh is null ? [] : MeshFile.Write(part.Mesh);
        writer.Write(mesh.Length);
        writer.Write(mesh);
        writer.Write(part.Parts.Count);
        foreach (ArtPart inner in part.Parts)
            Write(writer, inner);
    }

    static ArtPart ReadPart(BinaryReader reader)
    {
        // The initializers run in the order in which they stand here, which has to be that of
        // Write.
        ArtPart part = new(reader.ReadString())
        {
            Position = new(reader.ReadSingle(), reader.ReadSingle()),
            Angle = reader.ReadSingle(),
            Scale = new(reader.ReadSingle(), reader.ReadSingle()),
        };
        int mesh = reader.ReadInt32();
        if (mesh > 0)
            part.Mesh = MeshFile.Read(reader.ReadBytes(mesh));
        for (int count = reader.ReadInt32(); count > 0; count--)
            part.Add(ReadPart(reader));
        return part;
    }
}
