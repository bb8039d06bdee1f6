/*
 * Drives the plug-in's spinner dialog and raises Shown or Hidden as soon as the call returns,
 * without waiting for word from the plug-in.
 */
using System;
using Engine.Objects;
using Roded.Platforms.Plugins;

namespace Roded.Platforms.Android;

public sealed class AndroidNativeSpinner : INativeSpinner
{
    private readonly Plugin _javaObject = Plugin.Create("com.roded.platforms.android.AndroidSpinnerDialog");

    public AndroidNativeSpinner() => _javaObject.Call("setProxy", this);

    public event Action Hidden;
    public event Action Shown;

    public bool IsOverlayVisible
    {
        set => _javaObject.Call("setOverlayVisible", value);
    }

    /// <summary>
    /// No state is kept here, so Hidden is raised even when no spinner was showing.
    /// </summary>
    public void Hide()
    {
        _javaObject.Call("dismiss");
        Guard.Raise(Hidden);
    }

    public void Show()
    {
        _javaObject.Call("run");
        Guard.Raise(Shown);
    }
}
