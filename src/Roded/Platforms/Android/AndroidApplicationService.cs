/*
 * Answers from the app's options, except for the revision, which comes from the version code in
 * the Android build's own BuildConfig class.
 */
using System;
using System.Globalization;
using Engine;
using Roded.Platforms.Plugins;

namespace Roded.Platforms.Android;

public sealed class AndroidApplicationService : IApplicationService
{
    public string Name => App.Options.Title;

    /// <summary>
    /// A negative code counts as 0, and the invariant culture keeps the text the same in any
    /// locale.
    /// </summary>
    public string Revision => Math.Max(GetVersionCode(), 0).ToString(CultureInfo.InvariantCulture);

    public IStreamingAssets StreamingAssets { get; } = new AndroidStreamingAssets();

    public string Version => App.Options.Version;

    private static int GetVersionCode() => Plugin.GetStatic<int>($"{App.Options.Identifier}.BuildConfig", "VERSION_CODE");
}
