namespace DezoUtils;

/// <summary>How much room there is for files.</summary>
public static class DeviceStorageUtil
{
    static readonly PerSession<Func<bool, long>?> s_LowDiskSpaceThresholdFunc = new();

    /// <summary>Finds how many free bytes still count as little room, of the shared storage if asked with true, else of the game's own. Without it that is a tenth of all.</summary>
    public static Func<bool, long>? LowDiskSpaceThresholdFunc
    {
        get => s_LowDiskSpaceThresholdFunc.Value;
        set => s_LowDiskSpaceThresholdFunc.Value = value;
    }

    /// <summary>How many bytes are free. A device that doesn't know says the largest number.</summary>
    public static long AvailableBytes(bool externalStorage) => DeviceProfile.Current.AvailableDisk;
    public static long TotalBytes(bool externalStorage) => DeviceProfile.Current.TotalDisk;

    public static bool IsAvailableDiskSpaceLow(long requested) => Threshold >= AvailableBytes(false) - requested;

    static long Threshold => LowDiskSpaceThresholdFunc?.Invoke(false) ?? (TotalBytes(false) is < long.MaxValue and var total ? total / 10 : 0);
}
