using Engine.Objects;
using Roded.Types;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Plays the background sounds of a place while the pup is in it.</summary>
public class AmbientSFXBehaviour : WorldObjectBehavior
{
    [Authored, TypeSafeEnum(typeof(AmbientSFXType))]
    protected string m_AmbientSfxType = "NONE";

    [Authored]
    protected bool m_StopAmbientSFXOnActivate;

    [Authored]
    private bool _playAmbientSFXOnDeactivate;

    [Authored]
    private bool _playAmbientSFXOnZoneEntered = true;

    private bool _isHeard;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_StopAmbientSFXOnActivate)
        {
            ZARQAudioManager.Instance?.StopAmbientSFX(m_AmbientSfxType);
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (_playAmbientSFXOnDeactivate)
        {
            ZARQAudioManager.Existing?.StopAllAmbientSFX();
            ZARQAudioManager.Existing?.PlayAmbientSFX(m_AmbientSfxType);
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        // The player may have gone over to another pup, and this one stays here, or come back to it.
        if (_isHeard == IsPlayedPupInZone)
        {
            return;
        }
        if (_isHeard)
        {
            GiveBackAir();
        }
        else if (_playAmbientSFXOnZoneEntered && m_AmbientSfxType != "NONE")
        {
            Begin();
        }
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        if (_playAmbientSFXOnZoneEntered && IsMeant(caster))
        {
            Begin();
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        if (IsMeant(caster))
        {
            GiveBackAir();
        }
    }

    public override void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
        base.OnZoneCancelled(caster);
        if (IsMeant(caster))
        {
            OnOutsideZone(caster);
        }
    }

    private void Begin()
    {
        _isHeard = true;
        ZARQAudioManager.Instance?.PlayAmbientSFX(m_AmbientSfxType);
    }

    private void GiveBackAir()
    {
        _isHeard = false;
        if (ZARQAudioManager.Existing is { } audio && audio.IsAmbientSFXPlaying(m_AmbientSfxType))
        {
            audio.StopAmbientSFX(m_AmbientSfxType);
            audio.PlayCurrentWorldAmbientSFX();
        }
    }

    private bool IsMeant(ZoneDetectionCasterController caster) => m_AmbientSfxType != "NONE" && IfAlive(caster)?.Character is { IsCurrentCharacter: true };
}
