using System;
using System.Collections;
using Roded.Extensions;

namespace Roded.PromoVideos.Configurations;

public enum TapActionType
{
    None = 0,
    ShowClose = 1,
    Close = 2,
}

/// <summary>What a touch does.</summary>
/// <param name="overrideKey">Where it stands when several stand side by side.</param>
public sealed class TappedAction(string overrideKey = null) : IParser
{
    public string TapAction { get; private set; }

    public TapActionType ActionType => Enum.TryParse<TapActionType>(TapAction, out var type) && Enum.IsDefined(type) ? type : TapActionType.Close;

    public void Parse(Hashtable values) => TapAction = values.GetValue(string.IsNullOrEmpty(overrideKey) ? "TapAction" : overrideKey, "Close");
}
