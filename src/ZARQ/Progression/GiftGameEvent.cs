using ZARQ.Characters;
using ZARQ.Utilities;
using eActivityType = ZARQ.WorldObjects.WorldObjectData.eActivityType;

namespace ZARQ.Progression;

/// <summary>What is known of a gift by now. What isn't said stays as it was.</summary>
public sealed class GiftGameEvent : BaseGameEvent
{
    /// <summary>Whose it is; none while nobody is played.</summary>
    public CharacterName? Pup { get; init; }

    /// <summary>Where it stands in its pup's list.</summary>
    public int? Position { get; init; }

    public int? TreatRequirement { get; init; }

    public string Name { get; init; }

    public eActivityType? Type { get; init; }

    /// <summary>The gift is on its way to the pup.</summary>
    public bool Begins { get; init; }

    /// <summary>It is open, and everybody has seen it.</summary>
    public bool IsOver { get; init; }
}
