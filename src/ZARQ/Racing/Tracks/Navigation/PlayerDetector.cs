/*
 * Turns contacts with a trigger into events that carry a Player; AutoPilotZone uses the entering
 * one for its gates and stop lines.
 */
using System;
using Engine.Objects;
using Engine.Physics;

namespace Roded.Gameplay.Tracks.Navigation;

/// <summary>Notices players in its trigger.</summary>
public class PlayerDetector : SceneComponent
{
    public event Action<Player> OnPlayerEnter;
    public event Action<Player> OnPlayerExit;

    /// <summary>Any vehicle counts as the first player.</summary>
    public bool CanDetectOtherVehicles;

    private VehicleBase _targetVehicle;

    /// <summary>If this is set, only this vehicle is noticed.</summary>
    public VehicleBase TargetVehicle
    {
        set => _targetVehicle = value;
    }

    [AliveOrNull]
    private static Player FirstPlayer => PlayerManager.Instance?.FirstPlayer;

    protected override void OnTriggerEntered(Contact contact)
    {
        base.OnTriggerEntered(contact);
        // With a live target, the collider must belong to its hierarchy, and the first player is
        // reported for it. A destroyed target counts as none, so FindPlayer decides again.
        var who = !Alive(_targetVehicle) ? FindPlayer(contact.Other) : contact.Other.Transform.IsChildOf(_targetVehicle.Transform) ? FirstPlayer : null;
        if (Alive(who))
        {
            OnPlayerEnter?.Invoke(who);
        }
    }

    protected override void OnTriggerLeft(Contact contact)
    {
        base.OnTriggerLeft(contact);
        if (FindPlayer(contact.Other) is { } who)
        {
            OnPlayerExit?.Invoke(who);
        }
    }

    /// <summary>
    /// A Player on the collider's own object comes first; a vehicle found from there upwards stands
    /// for the first player only if CanDetectOtherVehicles is on.
    /// </summary>
    [AliveOrNull]
    private Player FindPlayer(Collider other)
        => !Alive(other) ? null : other.GetComponent<Player>() ?? (CanDetectOtherVehicles && other.GetComponentInParent<VehicleBase>() is not null ? FirstPlayer : null);
}
