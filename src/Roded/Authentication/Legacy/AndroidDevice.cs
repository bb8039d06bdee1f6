/*
 * Answers questions about the current Android device by calling static methods of a Java class
 * through the plugin. IsInternal rests on a marker file in a fixed folder, and nothing is cached,
 * so each read is a new plugin call.
 */
using System;
using Roded.Debugging;
using Roded.Platforms.Plugins;

namespace Roded.Authentication.Legacy;

/// <summary>Our own devices have a certain file. A device's name proves nothing, as anybody can choose that.</summary>
public sealed class AndroidDevice : IDevice
{
    /// <summary>
    /// NetworkFileRequest asks the internal host for a file of this same name, so renaming it
    /// changes both checks.
    /// </summary>
    internal const string MarkerFile = "internaldevice.json";

    private const string JavaClassName = "com.roded.authentication.legacy.AndroidDevice";
    private const string MarkerFolder = ".RodedGameFiles";

    public bool IsInternal
    {
        get => HasRodedGameFile(MarkerFile);
        set => throw new InvalidOperationException("Only the device itself can say whose it is.");
    }

    public string Name => GetDeviceName();

    /// <summary>
    /// Lets Device accept the internal network when the marker file is missing.
    /// </summary>
    public bool UseNetworkValidation => true;

    public static string GetDeviceName() => Plugin.CallStatic<string>(JavaClassName, "GetDeviceName") ?? "";

    public static bool HasRodedGameFile(string fileName)
    {
        ArgumentNullException.ThrowIfNull(fileName);
        return HasInternalFile(MarkerFolder, fileName);
    }

    public static bool HasInternalFile(string folder, string fileName) => Plugin.CallStatic<bool>(JavaClassName, "HasInternalFile", folder, fileName);

    public void Log(string message) => Devorni.Log(nameof(AndroidDevice), message);

    public override string ToString() => $"{nameof(AndroidDevice)} (Name=\"{Name}\", IsInternal={IsInternal}, InternalFile={HasRodedGameFile(MarkerFile)})";
}
