using ZARQ.Characters;
using ZARQ.Utilities;

namespace ZARQ.UI;

/// <summary>A pup was chosen in the tray, or the tray was closed.</summary>
public sealed class CharacterTrayGameEvent : BaseGameEvent
{
    public CharacterName? Chosen { get; init; }

    /// <summary>Whole seconds that it was open.</summary>
    public int? ClosedAfter { get; init; }
}
