/*
 * Pairs a kind of option with its value for NativeWebViewManager.OpenNativeWebView. The
 * constructor is private, so options come from the static methods, which see to it that kind and
 * value belong together. The manager reads settings through OptionAs and takes callbacks from
 * OptionValue.
 */
using System;
using System.Globalization;

namespace Roded.WebViews;

/// <summary>
/// The first three serve as keys for the caller's callbacks, the others are settings for the page.
/// </summary>
public enum NativeWebViewOptionType
{
    CloseCallback = 0,
    TimeoutCallback = 1,
    PageLoadedCallback = 2,
    Javascript = 3,
    IsScrollable = 4,
    IsZoomable = 5,
}

/// <summary>An option for opening a page.</summary>
public sealed class NativeWebViewOption
{
    private readonly NativeWebViewOptionType _type;
    private readonly object _value;

    private NativeWebViewOption(NativeWebViewOptionType type, object value) => (_type, _value) = (type, value);

    public NativeWebViewOptionType OptionType => _type;

    public object OptionValue => _value;

    /// <summary>
    /// Lets an option stand where its key is wanted, as when a callback is registered. A null
    /// option throws here.
    /// </summary>
    public static implicit operator NativeWebViewOptionType(NativeWebViewOption option) => option._type;

    public static NativeWebViewOption OnClose(Action callback) => new(NativeWebViewOptionType.CloseCallback, callback);

    public static NativeWebViewOption OnTimeout(Action callback) => new(NativeWebViewOptionType.TimeoutCallback, callback);

    public static NativeWebViewOption OnPageLoad(Action callback) => new(NativeWebViewOptionType.PageLoadedCallback, callback);

    /// <summary>Runs in the page once it is there.</summary>
    public static NativeWebViewOption Javascript(string source) => new(NativeWebViewOptionType.Javascript, source);

    public static NativeWebViewOption SetScrollable(bool isScrollable) => new(NativeWebViewOptionType.IsScrollable, isScrollable);

    public static NativeWebViewOption SetZoomable(bool isZoomable) => new(NativeWebViewOptionType.IsZoomable, isZoomable);

    /// <summary>
    /// A value of the wanted type is returned as it is, which covers the booleans from the methods
    /// above. Others are converted: the text "true" read as bool gives true. A null value gives
    /// null for string but throws for bool.
    /// </summary>
    public T OptionAs<T>() => _value is T value ? value : (T)Convert.ChangeType(_value, typeof(T), CultureInfo.InvariantCulture);
}
