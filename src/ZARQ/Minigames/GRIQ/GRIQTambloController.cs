using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Tamblo on his boat with the water cannon.</summary>
public sealed class GRIQTambloController : SceneComponent, IDisposable
{
    private readonly ManualUpdateTimer m_ShootStreamTimer = new(0) { IsHandlingPauseManager = true };

    [Authored]
    private ParticleEmitter m_DrippingParticles;

    [Authored]
    private ParticleEmitter m_DrippingShakeOffParticles;

    /// <summary>Where he drips from: the name of a bone, or a part of it.</summary>
    [Authored]
    private string m_CharacterBoneDrippingParent = "HatSeat";

    private Action m_OnBackpackDeployed;
    private Action m_OnBackpackClosed;

    [AliveOrNull]
    public Character Character => Locator.Get<CharacterService>()?.CurrentCharacter;

    public bool IsBackpackDeployed => Backpack is { IsBackpackDeployed: true };

    [AliveOrNull]
    private WaterCanonStreamController Stream => Character?.GetCharacterController<WaterCanonStreamController>();

    [AliveOrNull]
    private CharacterGRIQWaterCanonState Backpack => IfAlive(Character?.CharacterContext?.GetState(eCharacterStateID.WATER_CANON_STREAM)) as CharacterGRIQWaterCanonState;

    public void Initialize() => m_ShootStreamTimer.OnDone = StopShooting;

    public void ManualUpdate(float deltaTime) => m_ShootStreamTimer.UpdateTimer(deltaTime);

    public void DeployBackpack(Action onDone)
    {
        m_OnBackpackDeployed = onDone;
        DripFromHat();
        Character?.CharacterContext?.SetState(eCharacterStateID.WATER_CANON_STREAM);
        if (Backpack is { } backpack)
        {
            backpack.OnDeployAnimationDone += OnBackpackDeployed;
            backpack.DeployBackpack();
        }
    }

    public void CloseBackpack()
    {
        if (Backpack is { } backpack)
        {
            backpack.OnCloseAnimationDone += OnBackpackClosed;
            backpack.Stop();
        }
    }

    /// <param name="duration">In seconds; 0 shoots until the cannon is stopped.</param>
    public void Shoot(Vector3 target, float duration)
    {
        Backpack?.SetFireBackpackRatio(1);
        Stream?.Shoot(target);
        Stream?.SetRatio(1);
        m_ShootStreamTimer.Stop();
        if (duration > 0)
        {
            m_ShootStreamTimer.Start(duration);
        }
    }

    public void StopShooting()
    {
        Backpack?.SetFireBackpackRatio(0);
        Stream?.Stop();
    }

    // Called by the films.
    public void PlayCelebrateAnim() => Act(eAnimationEvent.CELEBRATE);

    public void PlayLaughterAnim() => Act(eAnimationEvent.LAUGHTER);

    public void PlayOutroSplashAnim()
    {
        PlayDrippingParticles();
        Act(eAnimationEvent.DOUBLE_BARK_HAPPY);
        VOController.PlayVoiceOver("GRIQ_TAMBLO_OUTRO_SEQUENCE");
    }

    /// <summary>Tamblo shakes the water off and stops dripping.</summary>
    public void PlayDripplingShakeOffParticles()
    {
        IfAlive(m_DrippingParticles)?.Stop();
        IfAlive(m_DrippingShakeOffParticles)?.Play();
    }

    public void PlayDrippingParticles() => IfAlive(m_DrippingParticles)?.Play();

    public void Dispose()
    {
        (m_OnBackpackDeployed, m_OnBackpackClosed) = (null, null);
        m_ShootStreamTimer.Stop();
        m_ShootStreamTimer.OnDone = null;
    }

    protected override void OnDestroyed() => Dispose();

    private void Act(string animationEvent) => Character?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(animationEvent);

    private void DripFromHat()
    {
        if (Character?.GetComponentsInChildren<Transform>(includeInactive: true).Find(bone => bone.SceneObject.Name.Contains(m_CharacterBoneDrippingParent, StringComparison.Ordinal)) is { } hat && Alive(hat))
        {
            IfAlive(m_DrippingParticles)?.Transform.SetParent(hat, keepWorldPose: false);
            IfAlive(m_DrippingShakeOffParticles)?.Transform.SetParent(hat, keepWorldPose: false);
        }
    }

    private void OnBackpackDeployed()
    {
        Backpack?.OnDeployAnimationDone -= OnBackpackDeployed;
        RaiseOnce(ref m_OnBackpackDeployed);
    }

    private void OnBackpackClosed()
    {
        Backpack?.OnCloseAnimationDone -= OnBackpackClosed;
        RaiseOnce(ref m_OnBackpackClosed);
    }

    private static void RaiseOnce(ref Action callback)
    {
        var done = callback;
        callback = null;
        Guard.Raise(done);
    }
}
