namespace DezoUtils;

/// <summary>The colours of a sky, and how far the day has gone through them.</summary>
public sealed partial class SkyGradient : AbstractColorRamp;
