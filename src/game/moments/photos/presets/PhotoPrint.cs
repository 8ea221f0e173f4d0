namespace DezoPhoto.Presets;

/// <summary>What the presets have in common.</summary>
static class PhotoPrint
{
    public static void CheckSize(RenderTexture photo, int width, int height)
    {
        if (photo.Width != width || photo.Height != height)
            Log.Warning("Render textures width or height does not match the preset.");
    }

    /// <summary>The middle of a mesh that lies in a corner, at an edge or in the middle of a photo; all in pixels from the lower left.</summary>
    public static Vector2 Align(TextAlignment alignment, Vector2 photo, Vector2 size, Vector2 padding)
    {
        if (!Enum.IsDefined(alignment))
            return default;
        (int row, int column) = Math.DivRem((int)alignment, 3);
        Vector2 near = size / 2 + padding, far = photo - near;
        return new(
            column switch { 0 => near.X, 1 => photo.X / 2, _ => far.X },
            row switch { 0 => far.Y, 1 => photo.Y / 2, _ => near.Y });
    }

    /// <summary>Draws a mesh on a photo, with its middle and scale in pixels of the photo, whatever the camera sees.</summary>
    public static void Draw(RenderTexture photo, Mesh mesh, Material material, Vector2 center, float scale)
    {
        RenderTexture? outer = RenderTexture.Active;
        RenderTexture.Active = photo;
        Pen.Mesh(mesh, Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(new(center, 0)), material, Pen.PixelsToClip);
        RenderTexture.Active = outer;
    }
}
