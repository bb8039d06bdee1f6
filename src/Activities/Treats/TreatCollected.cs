using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using ZARQ.Characters;
using ZARQ.Ftux;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Lets a treat fly to the pup that touched it, or for which it is.</summary>
public class TreatCollected : WorldObjectBehavior
{
    [Authored]
    protected PathLerp m_PathToCharacter;

    [Authored]
    protected SoundClip m_CollectedSFX;

    /// <summary>From low to high: of several treats in a row each sounds higher than the last.</summary>
    [Authored]
    protected List<WorldToAudioClipList> m_CollectedSFXOverridesByWorld = [];

    /// <summary>Where it goes back to when this is no moment for treats.</summary>
    [Authored]
    protected WorldObjectState m_IdleState;

    private List<SoundClip> m_CollectedSFXForWorld;
    private TreatController m_TreatController;
    private bool m_CollectAfterAd;

    [AliveOrNull]
    private ItemProgressionService Progression => IfAlive(m_TreatController)?.ItemProgressionService();

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_TreatController = CurrentWorldObject?.GetController<TreatController>();
        m_CollectedSFXForWorld = WorldToAudioClipList.FindForCurrentWorld(m_CollectedSFXOverridesByWorld);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (!Alive(m_IdleState) || Progression?.IsTreatPending(m_TreatController) == true || (!ItemProgressionService.PayoffInProgress() && !IsTutorialInTheWay()))
        {
            TriggerBehavior();
        }
        else
        {
            Context.SetState(m_IdleState);
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_CollectAfterAd && !IsAdShowingOrShown)
        {
            TriggerBehavior();
        }
        if (!m_PathToCharacter.IsInitialized)
        {
            return;
        }
        m_PathToCharacter.UpdatePosition(deltaTime);
        if (m_PathToCharacter.IsDone)
        {
            OnCharacterReached();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        m_CollectAfterAd = IsAdShowingOrShown;
        if (m_CollectAfterAd)
        {
            return;
        }
        Progression?.OnTreatEnteredZone(m_TreatController);
        var treat = CurrentWorldObject.Transform;
        var pup = Locator.Get<CharacterService>()?.CurrentCharacter?.Transform;
        m_PathToCharacter.Initialize(treat.Position, Alive(pup) ? pup.Position : treat.Position, treat, pup, animateForward: false, isLocal: false);
        PlaySFX();
        IfAlive(m_TreatController)?.OnStartCollecting();
    }

    private static bool IsTutorialInTheWay()
        => FtuxService.CurrentFTUXStep(eFtuxType.SAUR_VALE) is eFtuxStep.DINO_KESTAN_CALL or eFtuxStep.DINO_GATE;

    private void OnCharacterReached()
    {
        m_PathToCharacter.Dispose();
        IfAlive(IfAlive(IfAlive(m_TreatController)?.CollectedParticlesAnchor)?.AssetObject)?.GetComponentInChildren<ParticleEmitter>()?.Play();
        if (Alive(m_TreatController) && !m_TreatController.IsSuperTreat)
        {
            Progression?.OnTreatReachedCharacter();
        }
        CurrentWorldObject?.ForceEndCurrentState();
    }

    private void PlaySFX()
    {
        var clip = m_CollectedSFXForWorld is { Count: > 0 } scale ? TreatChime.Next(scale) : m_CollectedSFX;
        if (Alive(clip) && AudioManager.Existing is { } sounds && !sounds.IsSFXPlaying(clip))
        {
            sounds.PlaySFX(clip);
        }
    }
}
