using System;
using Engine.Motion;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;

namespace ZARQ.Minigames.GRIQ;

/// <summary>The cannon is out, from the first whale to the last. When water comes out of it is up to the player.</summary>
public sealed class CharacterGRIQWaterCanonState : CharacterState
{
    private const string FIRE_BACKPACK_RATIO = "FireBackpackRatio";
    private const int BACKPACK_LAYER = 2;

    /// <summary>Shows how hard the cannon works, if it can.</summary>
    [Authored]
    private Animator m_Animator;

    private Action m_OnDeployAnimationDone;
    private Action m_OnCloseAnimationDone;

    public event Action OnDeployAnimationDone
    {
        add => Handlers.AddOnce(ref m_OnDeployAnimationDone, value);
        remove => m_OnDeployAnimationDone -= value;
    }

    public event Action OnCloseAnimationDone
    {
        add => Handlers.AddOnce(ref m_OnCloseAnimationDone, value);
        remove => m_OnCloseAnimationDone -= value;
    }

    public bool IsBackpackDeployed { get; private set; }

    public override void OnBegin()
    {
        base.OnBegin();
        GetController<VehicleSFXController>()?.StopAllSFX(true);
        GetController<LocalTransformController>()?.IsEnabled = false;
    }

    public override void OnEnd()
    {
        base.OnEnd();
        CleanUp();
    }

    public override void OnCancel()
    {
        base.OnCancel();
        CleanUp();
    }

    public override void Dispose()
    {
        base.Dispose();
        (m_OnDeployAnimationDone, m_OnCloseAnimationDone) = (null, null);
    }

    public void DeployBackpack()
    {
        IsBackpackDeployed = true;
        GetController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.DEPLOY_BACKPACK, null, OnDeployed);
        IfAlive(m_Animator)?.SetLayerWeight(BACKPACK_LAYER, 1);
        AudioManager.Existing?.PlaySFX("ZARQ_Spec_WaterCanonOut");
    }

    public void Stop()
    {
        SetFireBackpackRatio(0);
        GetController<WaterCanonStreamController>()?.Stop();
        IsBackpackDeployed = false;
        GetController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.CLOSE_BACKPACK, OnClosed);
        AudioManager.Existing?.PlaySFX("ZARQ_Spec_GearpodOut");
    }

    public void SetFireBackpackRatio(float ratio) => IfAlive(m_Animator)?.SetFloat(FIRE_BACKPACK_RATIO, ratio);

    private void OnDeployed()
    {
        Guard.Raise(m_OnDeployAnimationDone);
        GetController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.FIRE_BACKPACK);
    }

    private void OnClosed()
    {
        IfAlive(m_Animator)?.SetLayerWeight(BACKPACK_LAYER, 0);
        Guard.Raise(m_OnCloseAnimationDone);
    }

    private void CleanUp()
    {
        GetController<LocalTransformController>()?.IsEnabled = true;
        Stop();
    }
}
