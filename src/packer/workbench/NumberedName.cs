namespace Packer;

/// <summary>Things of one kind differ by a number at the end of their names: "cloud-1", "cloud-2".</summary>
public static class NumberedName
{
    /// <summary>The name that they share: "cloud".</summary>
    public static string WithoutNumber(string name) => name.TrimEnd("0123456789".ToCharArray()).TrimEnd('-');
}
