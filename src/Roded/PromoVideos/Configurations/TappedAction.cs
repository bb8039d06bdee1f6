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

/// <summary>What happens when the film is touched.</summary>
/// <param name="overrideKey">The key of this action, where a document has several.</param>
public sealed class TappedAction(string overrideKey = null) : IParser
{
    public string TapAction { get; private set; }

    public TapActionType ActionType => Enum.TryParse<TapActionType>(TapAction, out var type) && Enum.IsDefined(type) ? type : TapActionType.Close;

    public void Parse(Hashtable values) => TapAction = values.GetValue(string.IsNullOrEmpty(overrideKey) ? "TapAction" : overrideKey, "Close");
}
