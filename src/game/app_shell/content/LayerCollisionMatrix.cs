namespace DezoApp.Content;

/// <summary>
/// Which layers meet. The pair of layers a and b is bit max(a, b) of row min(a, b); one that is set collides. So a matrix that
/// nobody has filled lets nothing collide.
/// </summary>
static class LayerCollisionMatrix
{
    public const int Layers = 32;

    public static int[] Empty() => new int[Layers];

    /// <summary>Makes a matrix in which everything meets everything.</summary>
    public static int[] Full()
    {
        int[] matrix = Empty();
        Array.Fill(matrix, -1);
        return matrix;
    }

    public static bool Ignores(int[] matrix, int layer1, int layer2) => (matrix[Math.Min(layer1, layer2)] & Bit(layer1, layer2)) == 0;

    public static void Ignore(int[] matrix, int layer1, int layer2, bool ignore)
    {
        ref int row = ref matrix[Math.Min(layer1, layer2)];
        row = ignore ? row & ~Bit(layer1, layer2) : row | Bit(layer1, layer2);
    }

    public static void ForEachPair(Action<int, int> action)
    {
        for (int a = 0; a < Layers; a++)
        {
            for (int b = a; b < Layers; b++)
                action(a, b);
        }
    }

    static int Bit(int layer1, int layer2) => 1 << Math.Max(layer1, layer2);
}
