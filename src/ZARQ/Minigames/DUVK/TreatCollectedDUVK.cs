using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.DUVK;

/// <summary>Lets a treat of the river leap into the boat.</summary>
public sealed class TreatCollectedDUVK : WorldObjectBehavior
{
    [Authored, Needed]
    private PathLerp m_PathToCharacter;

    [Authored]
    private SoundClip m_CollectedSFX;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        TriggerBehavior();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var treat = CurrentWorldObject.Transform;
        var boat = Locator.Get<CharacterService>()?.CurrentCharacter?.Transform;
        m_PathToCharacter.Initialize(treat.Position, Alive(boat) ? boat.Position : treat.Position, treat, boat, animateForward: false, isLocal: false);
        if (Alive(m_CollectedSFX) && AudioManager.Existing is { } sounds)
        {
            sounds.StopSFX(m_CollectedSFX);
            sounds.PlaySFX(m_CollectedSFX);
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (!m_PathToCharacter.IsInitialized)
        {
            return;
        }
        m_PathToCharacter.UpdatePosition(deltaTime);
        if (m_PathToCharacter.IsDone)
        {
            m_PathToCharacter.Dispose();
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
