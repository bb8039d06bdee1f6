using Engine.Objects;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Shoots as fast as the player taps.</summary>
public class MultiShootCharacterAction : ShootCharacterAction
{
    // Asks a controller for its own setting.
    private const float OWN = -1;

    [Authored]
    private float m_Cooldown = 0.2f;

    /// <summary>How long a shot flies.</summary>
    [Authored]
    private float m_Duration = 0.3f;

    /// <summary>How high it flies above the straight line.</summary>
    [Authored]
    private float m_HeightStrength = 1;

    private readonly ManualUpdateTimer m_CooldownTimer = new(0);
    private bool m_SetCustomParams;

    public override bool CanTriggerAction(Character character, WorldObject worldObject)
        => base.CanTriggerAction(character, worldObject) && !m_CooldownTimer.IsStarted;

    public override void TriggerAction(Character character)
    {
        if (Alive(m_ShootingObjectController))
        {
            // It was about to shoot, and perhaps another launcher does so now.
            OnShootingStarted();
        }
        m_ShootingObjectController = CharacterShootingState.FindLauncher(character) is ShootingObjectController { CanMultiShoot: true } launcher ? launcher : null;
        if (Alive(m_ShootingObjectController))
        {
            var (duration, height) = (m_Duration, m_HeightStrength);
            if (character.CharacterBehaviourHandler?.CurrentBehaviour is ShootableBehavior { OverrideMultiShootParams: true } target
                && target.TryGetMultiShootOverrides(character.CharacterName, out var overrides))
            {
                (duration, height) = (overrides.m_Duration, overrides.m_HeightStrength);
                m_SetCustomParams = true;
            }
            m_ShootingObjectController.SetDuration(duration);
            m_ShootingObjectController.SetHeightStrength(height);
            m_ShootingObjectController.SetShootDelay(0);
            m_ShootingObjectController.OnShootingStarted += OnShootingStarted;
        }
        base.TriggerAction(character);
        m_CooldownTimer.Start(m_Cooldown);
    }

    public override void UpdateAction(float deltaTime) => m_CooldownTimer.UpdateTimer(deltaTime);

    public override void Dispose()
    {
        if (Alive(m_ShootingObjectController))
        {
            m_ShootingObjectController.OnShootingStarted -= OnShootingStarted;
        }
        base.Dispose();
    }

    private void OnShootingStarted()
    {
        m_ShootingObjectController.OnShootingStarted -= OnShootingStarted;
        m_ShootingObjectController.SetShootDelay(OWN);
        if (!m_SetCustomParams)
        {
            m_ShootingObjectController.SetDuration(OWN);
            m_ShootingObjectController.SetHeightStrength(OWN);
        }
        m_ShootingObjectController = null;
        m_SetCustomParams = false;
    }
}
