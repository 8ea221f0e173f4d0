namespace DezoDebug;

/// <summary>What a <see cref="IGuiBoard"/> has to know of a frame.</summary>
/// <param name="Screen">In pixels.</param>
/// <param name="Scale">Pixels for each of the panel's units.</param>
/// <param name="Pointer">Where the finger or the mouse is, in units from the upper left corner.</param>
public readonly record struct GuiFrame(Vector2 Screen, float Scale, Vector2 Pointer, bool IsPressed, GuiSkin Skin);
