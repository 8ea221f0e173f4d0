namespace DezoUI;

public enum MeshGraphicColorMode
{
    /// <summary>The whole mesh has the colour of the graphic.</summary>
    Color,
    /// <summary>The mesh keeps its own colours.</summary>
    VertexColor,
}

public enum MeshGraphicAlignMode
{
    /// <summary>The mesh's own origin lies in the middle of the rectangle.</summary>
    None,
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
}

public enum MeshGraphicScaleMode
{
    None,
    /// <summary>Keeps its shape and covers the rectangle.</summary>
    AspectFill,
    /// <summary>Keeps its shape and stays inside.</summary>
    AspectFit,
    Fill,
    FillHorizontal,
    FillVertical,
}
