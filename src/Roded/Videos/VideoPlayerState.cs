namespace Roded.Videos;

/// <summary>What a player was prepared for.</summary>
public enum VideoPlayerState
{
    Idle = 0,
    Prepare = 1,
    Play = 2,
}

public enum VideoPlayerErrorType
{
    None = 0,
    Unknown = 1,
}
