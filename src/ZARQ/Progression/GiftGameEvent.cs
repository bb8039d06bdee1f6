using ZARQ.Characters;
using ZARQ.Utilities;
using eActivityType = ZARQ.WorldObjects.WorldObjectData.eActivityType;

namespace ZARQ.Progression;

/// <summary>Tells the telemetry about a gift, in several events. Null leaves a value as an earlier event set it.</summary>
public sealed class GiftGameEvent : BaseGameEvent
{
    /// <summary>The pup that gets the gift; NONE while no pup is played.</summary>
    public CharacterName? Pup { get; init; }

    /// <summary>The position of the prize in the pup's list.</summary>
    public int? Position { get; init; }

    public int? TreatRequirement { get; init; }

    public string Name { get; init; }

    public eActivityType? Type { get; init; }

    /// <summary>The gift is on its way to the pup.</summary>
    public bool Begins { get; init; }

    /// <summary>The gift is open and the celebration is over.</summary>
    public bool IsOver { get; init; }
}
