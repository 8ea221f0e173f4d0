namespace DezoUI;

public enum FillType { None, Fill }

/// <summary>On which side of a shape's edge its outline lies.</summary>
public enum OutlineType { None, Outer, Inner }

public enum EdgeType { Top, Left, Bottom, Right }
