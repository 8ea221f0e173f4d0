namespace DezoStore;

/// <summary>Marks a static property that makes a stand-in in a certain state, so that developers can choose it.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class DefaultValueAttribute(string displayLabel, bool isPreselected = false) : Attribute
{
    public string DisplayLabel { get; } = displayLabel;

    /// <summary>Whether this state is the one that counts unless a developer chooses another.</summary>
    public bool IsPreselected { get; } = isPreselected;
}
