namespace DezoBiz;

/// <summary>Makes a texture of a file in the background, so that no frame waits for it.</summary>
sealed class PictureReading(byte[] file, int longestSide) : IWaitable
{
    readonly BackgroundWork<Texture?> m_Work = new(_ => Task.FromResult(ImageFile.Read(file, "promotion", longestSide)));

    public bool KeepWaiting => m_Work.KeepWaiting;
    public Texture? Picture => m_Work.Result;
    public string Error => m_Work.Error?.Message ?? $"It is no picture, or one with more than {longestSide} pixels on a side.";
}
