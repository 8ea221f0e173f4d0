namespace DezoPlayset.Rigs.Behaviours;

/// <summary>Does several things at once, each in its turn in every step.</summary>
public partial class CompoundBehaviour : Component, ICompoundBehaviour
{
    [SceneData] public IRigBehaviour?[] Behaviours { get; set; } = [];

    public virtual void AddBehaviour(IRigBehaviour behaviour) => Behaviours = [.. Behaviours, behaviour];

    /// <summary>Takes out a behaviour. One that is there twice stays once.</summary>
    public virtual void RemoveBehaviour(IRigBehaviour behaviour) => RemoveAt(Array.IndexOf(Behaviours, behaviour));

    /// <summary>Takes out the last behaviour of that class, and returns it.</summary>
    public virtual T? RemoveBehaviour<T>() where T : class, IRigBehaviour
    {
        int index = Array.FindLastIndex(Behaviours, static behaviour => behaviour is T);
        T? removed = index < 0 ? null : (T?)Behaviours[index];
        RemoveAt(index);
        return removed;
    }

    public virtual void Activate()
    {
        foreach (IRigBehaviour? behaviour in Behaviours)
            behaviour.OrNull()?.Activate();
    }

    /// <summary>Goes on where another one is, part by part. What that one doesn't do at the same place begins anew.</summary>
    public virtual void TakeOver(IRigBehaviour other)
    {
        IRigBehaviour?[] theirs = (other as CompoundBehaviour)?.Behaviours ?? [];
        for (int i = 0; i < Behaviours.Length; i++)
        {
            if (Behaviours[i].OrNull() is not { } own)
                continue;
            if (theirs.ElementAtOrDefault(i).OrNull() is { } same && same.GetType() == own.GetType())
                own.TakeOver(same);
            else
                own.Activate();
        }
    }

    public virtual void Deactivate()
    {
        foreach (IRigBehaviour? behaviour in Behaviours)
            behaviour.OrNull()?.Deactivate();
    }

    public virtual void UpdateBehaviour()
    {
        foreach (IRigBehaviour? behaviour in Behaviours)
            behaviour.OrNull()?.UpdateBehaviour();
    }

    // Always another array: the behaviours may change while they are stepped.
    void RemoveAt(int index)
    {
        if (index >= 0)
            Behaviours = [.. Behaviours[..index], .. Behaviours[(index + 1)..]];
    }
}
