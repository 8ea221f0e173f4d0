using System.Collections;
using DezoPhoto;

namespace PaperTheatre.Painting;

/// <summary>
/// Puts photos among the user's pictures. Those for which the disk has no room wait for another try, also when the child has left the table.
/// </summary>
sealed partial class Album : Component
{
    /// <summary>How many photos wait at most. More would fill the memory while a disk stays full.</summary>
    const int MostWaiting = 50;

    /// <summary>What saves the photos that couldn't be written.</summary>
    readonly Queue<Func<BackgroundWork<string?>>> m_Waiting = [];

    /// <summary>How many photos are being written.</summary>
    int m_UnderWay;

    public static Album? Instance => Persistent<Album>.Instance;

    /// <summary>Whether a photo isn't on the disk yet.</summary>
    public bool IsBusy => m_UnderWay + m_Waiting.Count > 0;

    /// <summary>Keeps the photo as it is now, and returns the name of its file.</summary>
    public string Add(Texture photo)
    {
        string name = CameraRoll.DefaultName;
        // Not a frame later: by then the game may be closed.
        StartRoutine(Save(CameraRoll.PrepareSaving(photo, name)));
        return name;
    }

    /// <summary>Tries again to write the photos that wait, since the disk may have room by now.</summary>
    public void SaveWaiting()
    {
        for (int count = m_Waiting.Count; count > 0; count--)
            StartRoutine(Save(m_Waiting.Dequeue()));
    }

    protected override void Quitting()
    {
        if (m_Waiting.Count > 0)
            Log.Warning($"The game ends, and photos wait for room on the disk. They are lost unless there is some now: {m_Waiting.Count}", this);
        while (m_Waiting.TryDequeue(out Func<BackgroundWork<string?>>? save))
            save();
    }

    IEnumerator Save(Func<BackgroundWork<string?>> save)
    {
        m_UnderWay++;
        BackgroundWork<string?> saving = save();
        yield return saving;
        m_UnderWay--;
        if (saving.Error is null)
            yield break;
        m_Waiting.Enqueue(save);
        if (m_Waiting.Count > MostWaiting)
            m_Waiting.Dequeue();
    }
}
