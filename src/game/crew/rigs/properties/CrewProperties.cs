namespace DezoCrew.Rigs;

/// <summary>Something of a character that its definition names and a child can choose, such as a colour.</summary>
public interface ICrewProperty
{
    /// <summary>Takes its value from the map, if the map has one for it. Answers exactly once: at once, or when the value has been loaded.</summary>
    void ApplyProperties(Dictionary<string, string?>? properties, Action<ICrewProperty>? onApplyCompleted);

    string? PropertyName { get; }
    string? PropertyValue { get; }
    event Action<ICrewProperty>? ValueDidChange;
}

public interface ICrewProperty<T> : ICrewProperty
{
    T? TypedValue { get; }
    event Action<ICrewProperty<T>>? TypedValueDidChange;
}

/// <summary>A property whose value is in the map of the whole character.</summary>
public interface ICrewCharacterProperty : ICrewProperty;
public interface ICrewCharacterProperty<T> : ICrewCharacterProperty, ICrewProperty<T>;

/// <summary>A property whose value is in the map of its part.</summary>
public interface ICrewPartProperty : ICrewProperty;
public interface ICrewPartProperty<T> : ICrewPartProperty, ICrewProperty<T>;
