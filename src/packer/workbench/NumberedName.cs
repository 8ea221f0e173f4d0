namespace Packer;

/// <summary>Names of things of one kind, which differ by a number at the end: "cloud-1", "cloud-2".</summary>
public static class NumberedName
{
    /// <summary>The name that things of one kind share: "cloud".</summary>
    public static string WithoutNumber(string name) => name.TrimEnd("0123456789".ToCharArray()).TrimEnd('-');
}
