using System;
using System.Collections.Generic;

namespace Roded.WebViews;

/// <summary>The events of a web view.</summary>
public enum NativeWebViewCallbackKey
{
    Close = 0,
    Timeout = 1,
    PageLoad = 2,
}

/// <summary>Keeps one callback for each key.</summary>
public sealed class CallbackHandler<T>
{
    private readonly Dictionary<T, Action> _nativeCallbacks = [];

    /// <summary>A key that has one already is an error.</summary>
    public void Register(T key, Action callback) => _nativeCallbacks.Add(key, callback);

    public void Unregister(T key) => _nativeCallbacks.Remove(key);

    public void Invoke(T key) => _nativeCallbacks.GetValueOrDefault(key)?.Invoke();

    public void Clear() => _nativeCallbacks.Clear();
}

public static class CallbackHandler
{
    private static CallbackHandler<NativeWebViewCallbackKey> s_native;
    private static CallbackHandler<NativeWebViewOptionType> s_user;

    /// <summary>The game's own callbacks.</summary>
    public static CallbackHandler<NativeWebViewCallbackKey> Native => s_native ??= new();

    /// <summary>The callbacks of whoever has opened the page.</summary>
    public static CallbackHandler<NativeWebViewOptionType> User => s_user ??= new();

    [Engine.Frame.StartHook(Engine.Frame.StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => (s_native, s_user) = (null, null);
}
