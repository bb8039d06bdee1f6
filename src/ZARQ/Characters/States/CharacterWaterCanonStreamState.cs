using System;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Audio;
using ZARQ.Characters.Animation;
using ZARQ.Services;

namespace ZARQ.Characters;

/// <summary>The pup holds a stream of water on a target for as long as an activity wants it.</summary>
public sealed class CharacterWaterCanonStreamState : CharacterState
{
    private Vector3 m_TargetPosition;
    private bool m_Stopped;
    private Action m_OnDeployAnimationDone;
    private Action m_OnCloseAnimationDone;

    /// <summary>The cannon is out and water flows.</summary>
    public event Action OnDeployAnimationDone
    {
        add => Handlers.AddOnce(ref m_OnDeployAnimationDone, value);
        remove => m_OnDeployAnimationDone -= value;
    }

    /// <summary>The cannon is back in its place.</summary>
    public event Action OnCloseAnimationDone
    {
        add => Handlers.AddOnce(ref m_OnCloseAnimationDone, value);
        remove => m_OnCloseAnimationDone -= value;
    }

    public Vector3 TargetPosition => m_TargetPosition;

    public override void OnBegin()
    {
        base.OnBegin();
        EnableLocalTransform(false);
        GetController<VehicleSFXController>()?.StopAllSFX(true);
        m_Stopped = false;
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

    public void Shoot(Vector3 targetPosition)
    {
        m_TargetPosition = targetPosition;
        if (GetController<CharacterAnimationController>() is { } animations)
        {
            animations.TriggerAnimationEvent(eAnimationEvent.DEPLOY_BACKPACK, null, DeployBackpackEndProgression);
        }
        else
        {
            Devorni.LogError("CharacterAnimationController is null so DeployBackpackEndProgression callback is not possible. Potential prog block", this);
        }
        SFX.Play("ZARQ_Spec_WaterCanonOut");
        if (Locator.Get<CharacterService>()?.GetCharacterVOData(CurrentCharacter.CharacterName) is { } lines && !string.IsNullOrEmpty(lines.m_DeployToolShootingVO))
        {
            VOController.PlayVoiceOver(lines.m_DeployToolShootingVO);
        }
    }

    /// <summary>The cannon goes back, whether water has come out of it or not.</summary>
    public void Stop()
    {
        m_Stopped = true;
        GetController<WaterCanonStreamController>()?.Stop();
        GetController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.CLOSE_BACKPACK, OnBackpackClosed);
        SFX.Play("ZARQ_Spec_RigboxOut");
    }

    // The animation tells by this name when the cannon is out.
    private void DeployBackpackEndProgression()
    {
        if (m_Stopped)
        {
            return;
        }
        Guard.Raise(m_OnDeployAnimationDone);
        GetController<WaterCanonStreamController>()?.Shoot(m_TargetPosition);
        GetController<CharacterAnimationController>().TriggerAnimationEvent(eAnimationEvent.FIRE_BACKPACK);
    }

    private void OnBackpackClosed() => Guard.Raise(m_OnCloseAnimationDone);

    private void CleanUp()
    {
        EnableLocalTransform(true);
        GetController<WaterCanonStreamController>()?.Stop();
        if (!m_Stopped)
        {
            Stop();
        }
    }

    private void EnableLocalTransform(bool isEnabled)
    {
        if (GetController<LocalTransformController>() is { } local)
        {
            local.IsEnabled = isEnabled;
        }
    }
}
