namespace DezoCore.ConditionalCompilation;

/// <summary>Says that a part of the code is built only when a package is there, in that version or a later one.</summary>
[AttributeUsage(AttributeTargets.Assembly, AllowMultiple = true)]
public sealed class OptionalPackageDependencyAttribute(string define, string dependentPackage, string dependentPackageVersion) : Attribute
{
    public string Define { get; } = define;
    public string DependentPackage { get; } = dependentPackage;
    public Version DependentPackageVersion { get; } = Version.Parse(dependentPackageVersion);
}
