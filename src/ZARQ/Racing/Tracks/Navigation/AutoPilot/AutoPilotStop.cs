/*
 * Sets both speed and target to zero when an object with a Player enters the trigger, as otherwise
 * the lever's target would speed it up again; OnPlayerStop follows afterwards.
 */
using System;
using Engine.Objects;
using Engine.Physics;

namespace Roded.Gameplay.Tracks.Navigation.AutoPilot;

/// <summary>Stops players wherever they touch its trigger.</summary>
public class AutoPilotStop : SceneComponent
{
    public event Action<Player> OnPlayerStop;

    protected override void OnTriggerEntered(Contact contact)
    {
        base.OnTriggerEntered(contact);
        if (IfAlive(contact.Other)?.GetComponent<Player>() is { } player)
        {
            (player.CurrentVelocity, player.TargetVelocityRatio) = (0, 0);
            OnPlayerStop?.Invoke(player);
        }
    }
}
