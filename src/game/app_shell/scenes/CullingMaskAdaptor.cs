namespace DezoApp.Utils;

/// <summary>The base of components that bring the layers of a camera in line with something else.</summary>
public abstract class CullingMaskAdaptor<T> : Component;
