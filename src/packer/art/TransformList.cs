/*
 * Builds one matrix from a list of steps, cutting the text at each ')' and multiplying what One
 * makes of the pieces. Null or empty text gives the identity.
 */
namespace Packer.Art;

/// <summary>Reads "translate(10 20) rotate(-5)".</summary>
static class TransformList
{
    public static Matrix3x2 Parse(string? text)
    {
        Matrix3x2 matrix = Matrix3x2.Identity;
        foreach (string step in (text ?? "").Split(')', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            // A comma between steps ends up at the front of the next piece, so it is trimmed off
            // before the name is read.
            string[] parts = step.Trim(',', ' ').Split('(');
            if (parts.Length != 2)
                throw new FormatException($"'{step}' is no transform");
            // The last step is the first that a point goes through.
            matrix = One(parts[0].Trim(), Numbers(parts[1])) * matrix;
        }
        // With "translate(10 20) scale(2)" the point (1,1) becomes (2,2), then (12,22).
        return matrix;
    }

    /// <summary>
    /// The count of numbers picks the form: translate(5) moves along x only, scale(2) grows both
    /// ways. Angles come in degrees.
    /// </summary>
    static Matrix3x2 One(string name, float[] n) => (name, n.Length) switch
    {
        ("translate", 1) => Matrix3x2.CreateTranslation(n[0], 0),
        ("translate", 2) => Matrix3x2.CreateTranslation(n[0], n[1]),
        ("scale", 1) => Matrix3x2.CreateScale(n[0]),
        ("scale", 2) => Matrix3x2.CreateScale(n[0], n[1]),
        ("rotate", 1) => Matrix3x2.CreateRotation(n[0] * Angles.ToRadians),
        ("rotate", 3) => Matrix3x2.CreateRotation(n[0] * Angles.ToRadians, new Vector2(n[1], n[2])),
        ("skewX", 1) => Matrix3x2.CreateSkew(n[0] * Angles.ToRadians, 0),
        ("skewY", 1) => Matrix3x2.CreateSkew(0, n[0] * Angles.ToRadians),
        ("matrix", 6) => new Matrix3x2(n[0], n[1], n[2], n[3], n[4], n[5]),
        _ => throw new FormatException($"'{name}' with {n.Length} numbers is no transform"),
    };

    /// <summary>
    /// Empty brackets give an empty array, which One rejects.
    /// </summary>
    static float[] Numbers(string text)
    {
        List<float> numbers = [];
        NumberReader reader = new(text);
        while (!reader.IsAtEnd)
            numbers.Add(reader.Number());
        return [.. numbers];
    }
}
