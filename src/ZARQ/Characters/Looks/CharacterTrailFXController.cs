using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The glitter behind a pup that has had a treat.</summary>
public class CharacterTrailFXController : BaseCharacterController, ICharacterNotification
{
    [Authored]
    protected TrailVFXDictionary m_TrailVFXs = new();

    /// <summary>The trail stays as high as this.</summary>
    [Authored]
    protected Transform m_MimicHeightTransform;

    public eTrailVFXType CurrentTrailVFXType => eTrailVFXType.None;

    /// <param name="duration">Seconds.</param>
    public void TriggerTrailVFX(eTrailVFXType trailVFXType, float duration)
    {
    }

    /// <summary>Hides the trail; its time stands still.</summary>
    public void PauseBoostVFX()
    {
    }

    public void ResumeBoostVFX()
    {
    }

    public void OnCurrentCharacterChanged(Character newCharacter)
    {
    }
}
