using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Roded.Audio;
using Roded.Extensions;

namespace ZARQ.Characters.Animation;

/// <summary>Lets a state be heard at one moment of each round.</summary>
public class AnimationPlaySFXOnThreshold : LoopableStateBehaviour
{
    [Authored]
    private List<string> m_RandomSFX = [];

    [Authored]
    private bool m_PlayRandomSFXEveryLoop;

    /// <summary>0 to 1 within a round.</summary>
    [Authored]
    private float m_RandomSFXPlayOnAnimationTreshhold;

    [Authored]
    private float m_Volume = 1;

    [Authored]
    private bool _skipIfVehicleMoving;

    [Authored]
    private bool _skipIfVehicleBusyState;

    /// <summary>Not while a ride or a trampoline moves the pup, whose paws may hang in the air.</summary>
    [Authored]
    private bool _skipIfCarried;

    /// <summary>Empty for all pups.</summary>
    [Authored]
    private List<CharacterName> _charactersToPlayFor = [];

    private bool m_PlayedThisLoop;
    private float m_PreviousTime;

    protected override void Update(Animator animator, AnimatorStateInfo state)
    {
        base.Update(animator, state);
        var time = state.NormalizedTime - m_LoopCount;
        if (!m_PlayedThisLoop && time >= m_RandomSFXPlayOnAnimationTreshhold)
        {
            TryPlay(animator);
        }
        m_PreviousTime = time;
    }

    protected override void OnLoopReached(Animator animator)
    {
        // The round ended before its moment was seen.
        if (!m_PlayedThisLoop && m_RandomSFXPlayOnAnimationTreshhold > m_PreviousTime)
        {
            TryPlay(animator);
        }
        m_PlayedThisLoop &= !m_PlayRandomSFXEveryLoop;
    }

    protected override void Exit(Animator animator, AnimatorStateInfo state)
    {
        base.Exit(animator, state);
        m_PlayedThisLoop = false;
    }

    private void TryPlay(Animator animator)
    {
        var pup = animator.GetComponentInParent<Character>(includeInactive: true);
        if (m_RandomSFX.Count == 0
            || (_skipIfVehicleMoving && Alive(pup) && pup.GetCharacterController<VehicleSFXController>() is { IsNotPlayingMoveSFX: false })
            || (_skipIfVehicleBusyState && Alive(pup) && eCharacterStateID.IsBusy(pup.CurrentStateID))
            || (_skipIfCarried && Alive(pup) && pup.Carried.IsHeld)
            || (_charactersToPlayFor.Count > 0 && (!Alive(pup) || !_charactersToPlayFor.Contains(pup.CharacterName))))
        {
            return;
        }
        m_PlayedThisLoop = true;
        AudioManager.Existing?.PlaySFX(m_RandomSFX.GetRandom(), false, 0, m_Volume);
    }
}
