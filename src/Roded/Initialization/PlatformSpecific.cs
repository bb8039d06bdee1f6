using System;
using Engine.Objects;

namespace Roded.Initialization;

/// <summary>A value for each store that the game is sold in.</summary>
[Serializable]
public abstract class PlatformSpecific<T>
{
    [Authored]
    private T _amazon;

    [Authored]
    private T _apple;

    [Authored]
    private T _googlePlay;

    [Authored]
    private T _standalone;

    protected PlatformSpecific()
    {
    }

    /// <summary>The same value for all stores.</summary>
    protected PlatformSpecific(T value) => _amazon = _apple = _googlePlay = _standalone = value;

    public T Amazon => _amazon;
    public T Apple => _apple;
    public T GooglePlay => _googlePlay;
    public T Standalone => _standalone;

    /// <summary>The value for the store for which this game is built.</summary>
    public T Value
    {
        get => GetValue();
        set => SetValue(value);
    }

    private T GetValue() => _googlePlay;

    private void SetValue(T value) => _googlePlay = value;
}

[Serializable]
public sealed class PlatformSpecificString : PlatformSpecific<string>
{
    public PlatformSpecificString()
    {
    }

    public PlatformSpecificString(string value) : base(value)
    {
    }
}
