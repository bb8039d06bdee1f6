using Engine.Objects;
using Roded.Audio.Voiceovers.Assets;

namespace ZARQ.Utilities;

/// <summary>A random line, but for one that must be heard early, and then once.</summary>
public sealed class PriorityRandomVoiceover : RandomVoiceover
{
    /// <summary>Its name.</summary>
    [Authored]
    public string PriorityVoiceover { get; set; } = "";
}
