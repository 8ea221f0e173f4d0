namespace DezoDrawing;

/// <param name="Weight">Half the width of the line there.</param>
public record struct LinePoint(Color Color, Vector2 Position, float Weight)
{
    public readonly Color Transparent => Color.WithAlpha(0);
}
