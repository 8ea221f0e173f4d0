/*
 * Takes a snapshot of the device and its graphics for bug reports. Default builds a new object at
 * each read from the current device profile and session settings, and DevUI.Create puts it into
 * the report's app section, where it is written as JSON. GetFields turns the same public fields
 * into plain text by reflection, so the field names serve as labels there.
 */
using System.Reflection;
using System.Text;

namespace DezoDebug.Json;

/// <summary>What a report says of the device. The engine doesn't ask a graphics card for what it never uses, so that stays empty.</summary>
public sealed class SystemInfo
{
    /// <summary>
    /// Strings start as "" so that one Default leaves unset is written as empty text, not null.
    /// Renaming a field changes its label in GetFields, and a new public instance field appears
    /// there by itself; a property would not.
    /// </summary>
    public string deviceType = "", deviceName = "", deviceModel = "", deviceUniqueIdentifier = "", operatingSystem = "", deviceSystemVersion = "", deviceGeneration = "";
    public string graphicsDeviceName = "";
    public int graphicsDeviceID;
    public string graphicsDeviceType = "", graphicsDeviceVendor = "";
    public int graphicsDeviceVendorID;
    public string graphicsDeviceVersion = "";
    public int graphicsMemorySize;
    public bool graphicsMultiThreaded;
    public int graphicsShaderLevel;
    public int supportedRenderTargetCount;
    public bool supports2DArrayTextures, supports3DTextures, supportsAccelerometer, supportsAudio, supportsComputeShaders, supportsGyroscope, supportsImageEffects, supportsInstancing;
    public bool supportsLocationService, supportsMotionVectors, supportsRawShadowDepthSampling, supportsRenderToCubemap, supportsSparseTextures, supportsVibration;

    public static SystemInfo Default
    {
        get
        {
            DeviceProfile device = DeviceProfile.Current;
            // May be null: the graphics texts are then "" and graphicsDeviceType is "Null", while
            // the device's own values are still filled in.
            GraphicsDevice? graphics = Session.Current.Settings.Graphics;
            return new()
            {
                deviceType = device.Host.DeviceType,
                deviceName = device.Name,
                deviceModel = device.Model,
                deviceUniqueIdentifier = device.Identifier,
                operatingSystem = $"{device.Host.Name} {device.Host.Version}",
                graphicsDeviceName = graphics?.Name ?? "",
                graphicsDeviceType = graphics is null ? "Null" : "OpenGL",
                graphicsDeviceVendor = graphics?.Vendor ?? "",
                graphicsDeviceVersion = graphics?.Version ?? "",
                supportedRenderTargetCount = 1,
                supportsAccelerometer = device.HasAccelerometer,
                supportsAudio = true,
                supportsGyroscope = device.HasGyroscope,
                supportsImageEffects = true,
                supportsLocationService = device.HasLocation,
                supportsRenderToCubemap = true,
                supportsVibration = device.HasVibration,
            };
        }
    }

    /// <summary>All that is known of the device, as a text for people to read.</summary>
    public string GetFields()
    {
        StringBuilder text = new("System Info:");
        // Reflection promises no particular order of fields, so don't rely on it. A count of 1
        // gives "supportedRenderTargetCount:", then a new line with a tab and 1.
        foreach (FieldInfo field in typeof(SystemInfo).GetFields(BindingFlags.Instance | BindingFlags.Public))
            text.Append('\n').Append(field.Name).Append(":\n\t").Append(field.GetValue(this));
        return text.ToString();
    }
}
