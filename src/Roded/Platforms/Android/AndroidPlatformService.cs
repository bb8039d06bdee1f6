/*
 * Joins the game to the Android system: facts about the device, native dialogs and spinners, and
 * calls to static methods of the plug-in's AndroidPlatform class. Creating it has effects beyond
 * the object itself, as the constructor adds the pen to the hardware service and subscribes to
 * cancelled touches.
 */
using System;
using Engine;
using Engine.Device;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Platforms.Plugins;
using Roded.Services;

namespace Roded.Platforms.Android;

public sealed class AndroidPlatformService : IPlatformService
{
    private const string ClassName = "com.roded.platforms.android.AndroidPlatform";

    private readonly EngineUriHandler _uriHandler = new();

    public AndroidPlatformService()
    {
        // Without a hardware service the pen isn't even created, so its reading per frame isn't
        // hooked in either.
        CoreServices.Get<IHardwareService>()?.AddDevice<IStylus>(new AndroidStylus());
        // Subscribing also installs the touch proxy on PlayerActivity.Current, so that activity
        // must exist before this constructor runs.
        ActivityTouchEventProxy.TouchCancelled += static () => EngineLog.Current.Write(LogType.Log, nameof(AndroidPlatformService), "OnTouchCancelled", null);
    }

    public OperatingSystemFamily Family => DeviceFacts.Family;

    public string Name => DeviceFacts.OperatingSystem;

    public RuntimePlatform Type => RuntimePlatform.Android;

    public IUriHandler UriHandler => _uriHandler;

    /// <summary>
    /// Null when the release text doesn't parse as a version, so callers must check; "8.1.0" gives
    /// 8.1.0.
    /// </summary>
    public Version Version
        => Version.TryParse(Plugin.GetStatic<string>("android.os.Build$VERSION", "RELEASE"), out var version) ? version : null;

    public INativeDialog CreateNativeDialog() => new AndroidNativeDialog();

    public INativeSpinner CreateNativeSpinner() => new AndroidNativeSpinner();

    public bool IsInstalled(string id)
    {
        // A missing id fails here, under its parameter's name, and not somewhere inside the
        // plug-in call.
        ArgumentNullException.ThrowIfNull(id);
        return Plugin.CallStatic<bool>(ClassName, "isInstalled", id);
    }

    public void LogNative(string tag, string message)
    {
        ArgumentNullException.ThrowIfNull(tag);
        ArgumentNullException.ThrowIfNull(message);
        Plugin.CallStatic(ClassName, "logNative", tag, message);
    }

    /// <summary>Forgets everything the game has stored. The system ends it for that.</summary>
    public void ClearData() => Plugin.CallStatic(ClassName, "clearData", App.Options.Identifier);

    public string GetExternalStorageDirectory() => Plugin.CallStatic<string>(ClassName, "GetExternalStorageDirectory");
}
