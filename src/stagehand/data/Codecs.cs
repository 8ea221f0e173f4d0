namespace Stagehand;

/// <summary>
/// Every kind of value that scene data can hold. The generator finds the codec of a field's type in this list; a new kind
/// is one more line. Lists, arrays, enums, marked records and references need none.
/// </summary>
public static class Codecs
{
    public static readonly Codec<bool> Bool = new BoolCodec();
    public static readonly Codec<byte> Byte = new WholeNumberCodec<byte>();
    public static readonly Codec<sbyte> SByte = new WholeNumberCodec<sbyte>();
    public static readonly Codec<short> Int16 = new WholeNumberCodec<short>();
    public static readonly Codec<ushort> UInt16 = new WholeNumberCodec<ushort>();
    public static readonly Codec<int> Int32 = new WholeNumberCodec<int>();
    public static readonly Codec<uint> UInt32 = new WholeNumberCodec<uint>();
    public static readonly Codec<long> Int64 = new WholeNumberCodec<long>();
    public static readonly Codec<float> Single = new SingleCodec();
    public static readonly Codec<double> Double = new DoubleCodec();
    public static readonly Codec<string?> Text = new TextCodec();
    public static readonly Codec<Vector2> Vector2 = new FloatsCodec<Vector2>();
    public static readonly Codec<Vector3> Vector3 = new FloatsCodec<Vector3>();
    public static readonly Codec<Vector4> Vector4 = new FloatsCodec<Vector4>();
    public static readonly Codec<Quaternion> Quaternion = new FloatsCodec<Quaternion>();
    public static readonly Codec<Color> Color = new FloatsCodec<Color>();
    public static readonly Codec<Color32> Color32 = new Color32Codec();
    public static readonly Codec<Rect> Rect = new FloatsCodec<Rect>();
    public static readonly Codec<Bounds> Bounds = new FloatsCodec<Bounds>();

    public static Codec<T> Enum<T>() where T : struct, Enum => new EnumCodec<T>();

    /// <summary>Stores objects, components and assets by reference, and marked classes as part of their holder.</summary>
    public static Codec<T?> Object<T>() where T : class => new ObjectCodec<T>();

    public static Codec<T> Struct<T>() where T : struct, ISceneValue<T> => new StructCodec<T>();
    public static Codec<T?> Optional<T>(Codec<T> value) where T : struct => new OptionalCodec<T>(value);
    public static Codec<T[]?> Array<T>(Codec<T> item) => new ArrayCodec<T>(item);
    public static Codec<List<T>?> List<T>(Codec<T> item) => new ListCodec<T>(item);
}
