namespace DezoCrew.Utils;

public static class CrewDeviceSupportUtil
{
    /// <summary>Every device that the game runs on can recolour meshes.</summary>
    public static bool IsDeviceSupported => true;
}
