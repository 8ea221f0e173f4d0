using System.Globalization;
using DezoPlatform;

// Reports contain these records as they are declared: the server knows their members by name.
namespace DezoDebug.Json;

public sealed record DevUI(ProductInfo productInfo, string dateTime, SystemInfo systemInfo, ConsoleMessage[] consoleMessages)
{
    public static DevUI Create(IEnumerable<LogMessage> messages) => new(
        ProductInfo.Default,
        Clock.UtcNow.ToString("u", CultureInfo.InvariantCulture),
        SystemInfo.Default,
        [.. messages.Select(ConsoleMessage.From)]);
}

public sealed record ProductInfo(string productName, string platform, string bundleIdentifier, string applicationVersion)
{
    public static ProductInfo Default
    {
        get
        {
            DezoPlatform.ProductInfo? product = PlatformUtil.GetSettings<DezoPlatform.ProductInfo>();
            return new(product?.DisplayName ?? "", DeviceProfile.Current.Host.Name, product?.Identifier ?? "", product?.Version ?? "");
        }
    }
}

public sealed record ConsoleMessage(string message, string logType)
{
    /// <summary>Makes a record of a log message, without the name of the user's own folder, which is often that of the user.</summary>
    public static ConsoleMessage From(LogMessage message)
    {
        string home = System.Environment.GetFolderPath(System.Environment.SpecialFolder.UserProfile, System.Environment.SpecialFolderOption.DoNotVerify);
        string text = home.Length > 1 ? message.Text.Replace(home, "~", StringComparison.OrdinalIgnoreCase) : message.Text;
        return new(text, message.Level == LogLevel.Info ? "Log" : message.Level.ToString());
    }
}
