using System;

namespace Roded.Videos.Assets;

/// <summary>The buttons that are shown while a film fills the picture.</summary>
[Flags]
public enum VideoResourceControlFlags
{
    None = 0,
    FullscreenButton = 1,
    SkipButton = 2,
    PauseButton = 4,
    Slider = 8,
}

/// <summary>Where a film comes from.</summary>
public enum VideoSource
{
    VideoClip = 0,
    Url = 1,
}
