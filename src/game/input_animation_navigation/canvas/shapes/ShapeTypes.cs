namespace DezoUI;

public enum FillType { None, Fill }

/// <summary>On which side of the shape's edge the band lies.</summary>
public enum OutlineType { None, Outer, Inner }

public enum EdgeType { Top, Left, Bottom, Right }
