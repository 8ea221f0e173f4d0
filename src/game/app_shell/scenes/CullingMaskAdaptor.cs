namespace DezoApp.Utils;

/// <summary>For components that bring the layers of a camera in line with something else.</summary>
public abstract class CullingMaskAdaptor<T> : Component;
