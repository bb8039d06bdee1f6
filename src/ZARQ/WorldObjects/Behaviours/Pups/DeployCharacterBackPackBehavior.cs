using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>The pup opens its back pack; once it is open, others have their turn.</summary>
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
