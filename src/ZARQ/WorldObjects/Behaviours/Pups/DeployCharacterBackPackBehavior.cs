using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup open its backpack, and triggers others once it is open.</summary>
public sealed class DeployCharacterBackPackBehavior : WorldObjectBehavior
{
    [Authored]
    private WorldObjectBehavior[] m_BehavioursToTriggerOnDeployed = [];

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CharacterShootingState.FindLauncher(Pup)?.ActivateShootingVisuals(DeployBackpackEndProgression);
    }

    private void DeployBackpackEndProgression() => TriggerAll([.. m_BehavioursToTriggerOnDeployed]);
}
