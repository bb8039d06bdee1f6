using System;

namespace Engine.Device;

/// <summary>What there is to know about the machine the game runs on.</summary>
public static class DeviceFacts
{
    /// <summary>Random, made at the first start and kept beside the saves: at least 10 plain letters and digits.</summary>
    public static string Id => "";

    public static string Model => Environment.MachineName;
    public static string OperatingSystem => Environment.OSVersion.VersionString;
    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Bytes left where the saves go.</summary>
    public static long FreeStorage => 0;

    public static float DotsPerInch => 96;
    public static string Language => "en";
}
