using System;

namespace Roded.UI.Styles;

/// <summary>What of a widget takes the colours of the style.</summary>
[Flags]
public enum ZUIStyleMask
{
    Background = 1,
    SoundEffects = 2,
    Text = 4,

    /// <summary>Everything.</summary>
    Default = int.MaxValue,
}
