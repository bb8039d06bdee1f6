using Engine.Numbers;
using Roded.Debugging;
using ZARQ.Services;

namespace ZARQ.Characters;

/// <summary>The pup holds a stream of water on a target for as long as an activity wants it.</summary>
public sealed class CharacterWaterCanonStreamState : WaterCanonState
{
    private Vector3 m_TargetPosition;
    private bool m_Stopped;

    public Vector3 TargetPosition => m_TargetPosition;

    protected override string CloseSound => "ZARQ_Spec_RigboxOut";

    public override void OnBegin()
    {
        base.OnBegin();
        m_Stopped = false;
    }

    public void Shoot(Vector3 targetPosition)
    {
        m_TargetPosition = targetPosition;
        if (GetController<CharacterAnimationController>() is null)
        {
            Devorni.LogError("CharacterAnimationController is null so DeployBackpackEndProgression callback is not possible. Potential prog block", this);
        }
        Deploy();
        if (Locator.Get<CharacterService>()?.GetCharacterVOData(CurrentCharacter.CharacterName) is { } lines && !string.IsNullOrEmpty(lines.m_DeployToolShootingVO))
        {
            VOController.PlayVoiceOver(lines.m_DeployToolShootingVO);
        }
    }

    public override void Stop()
    {
        m_Stopped = true;
        base.Stop();
    }

    protected override void DeployBackpackEndProgression()
    {
        if (!m_Stopped)
        {
            base.DeployBackpackEndProgression();
            GetController<WaterCanonStreamController>()?.Shoot(m_TargetPosition);
        }
    }

    protected override void CleanUp()
    {
        if (m_Stopped)
        {
            GetController<LocalTransformController>()?.IsEnabled = true;
            GetController<WaterCanonStreamController>()?.Stop();
        }
        else
        {
            base.CleanUp();
        }
    }
}
