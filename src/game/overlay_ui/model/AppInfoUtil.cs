using DezoPlatform;

namespace DezoStore;

/// <summary>Which app this is, and which version of it.</summary>
public static class AppInfoUtil
{
    /// <summary>The identifier by which stores know the app.</summary>
    public static string Identifier => PlatformUtil.GetSettings<ProductInfo>()?.Identifier ?? "";

    /// <summary>The version of the app: major and minor as the product states them, and its build. What is missing counts as 0.</summary>
    public static Version Version => PlatformUtil.GetSettings<ProductInfo>() is not { } product ? new(0, 0, 0)
        : Version.TryParse(product.Version, out Version? stated) ? new(stated.Major, stated.Minor, product.Build)
        : new(0, 0, product.Build);

    public static string VersionString => Version.ToString(3);
}
