using System;
using Engine;
using Roded.Platforms.Plugins;

namespace Roded.Platforms.Android;

/// <summary>Asks the plug-in, since on a phone these files are packed into the game.</summary>
public sealed class AndroidStreamingAssets : IStreamingAssets
{
    public bool FileExists(string uri)
    {
        ArgumentNullException.ThrowIfNull(uri);
        try
        {
            return Plugin.CallStatic<bool>("com.roded.platforms.android.AndroidStreamingAssets", "fileExists", uri);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
            return false;
        }
    }
}
